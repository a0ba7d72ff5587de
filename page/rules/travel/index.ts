import { party } from "../party";
import { addBrought } from "./arriving";
import { guestHero } from "./friends-hero";
import { applyHeroChange } from "./hero-change";
import { keptHere, travelHero } from "./leaving-home";
import { myHeroes } from "./own-heroes";

/** Heroes who come from another campaign, or from a friend's device. */
const travel = { travelHero, keptHere, myHeroes, addBrought, guestHero, applyHeroChange };

type Travel = Partial<typeof travel>;

declare module "../../campaign/neighbours/page" {
  interface PartyMarkup extends Travel {}
}

Object.assign(party, travel);
