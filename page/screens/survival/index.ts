import { pageClick } from "../../kit/delegate";
import { survival } from "../../rules/survival";
import { open } from "./supplies";

declare module "../../campaign/neighbours/rules" {
  interface Survival {
    /** Opens the supplies of the open campaign's heroes. */
    open?(): void;
  }
}

survival.open = open;

pageClick("data-survival-open", open);
