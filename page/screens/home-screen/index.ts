/*
 * Puts the guide and the notice of the move on TW, then starts both: the guide after 1.2 seconds,
 * if it is due by then, the notice only at the old address.
 */
import { TW } from "../../tw";
import { homeScreenDue, homeScreenGuide, homeScreenInstalled } from "./guide";
import { HOME, movedHome, showMoved, tellMoved } from "./moved";

declare module "../../tw" {
  interface Modules {
    homeScreenDue(): boolean;
    /** The game's new address; empty for a build that hasn't moved. */
    HOME: string;
    movedHome(): boolean;
    showMoved(): void;
  }
}

Object.assign(TW, {
  homeScreenDue,
  homeScreenGuide,
  homeScreenInstalled,
  HOME,
  movedHome,
  showMoved,
});

const GUIDE_MS = 1200;

setTimeout(() => {
  if (homeScreenDue()) homeScreenGuide();
}, GUIDE_MS);
if (movedHome()) tellMoved();
