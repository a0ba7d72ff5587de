import { portrait } from "../../art";
import { pageClick } from "../../kit/delegate";
import { edit } from "./builder";

declare module "../../campaign/neighbours/page" {
  interface Portrait {
    /** Opens the look builder; a click on `data-portrait-edit` does so for the hero at the keyboard. */
    edit?: typeof edit;
  }
}

Object.assign(portrait, { edit });

pageClick("data-portrait-edit", () => edit());
