import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import "./actions";
import { badgeHtml } from "./badge";
import { openForgot, openSignIn } from "./dialogs";
import { gate } from "./gate";
import { panel } from "./panel";

/** The account's face, which every other part of the page finds on the account itself. */
const screens = { panel, openSignIn, openForgot, gate, badgeHtml };

type Screens = Partial<typeof screens>;

declare module "../../campaign/neighbours/services" {
  interface Cloud extends Screens {}
}

Object.assign(cloud, screens);

/** Settings shows how a sync gets on; under a dialog a redraw would take its place away. */
cloud.onChange(() => {
  const isSettings = location.hash.startsWith("#/settings");
  if (isSettings && !document.querySelector(".modal-back")) TW.render?.();
});
