import { TW } from "../../tw";
import { choices } from "./choices";
import { classOf } from "./class-table";
import { hpBonus, prof, rewards } from "./rewards";

/** What each character level gives a hero: it reads the sheet and changes nothing. */
export const levels = { classOf, prof, hpBonus, rewards, choices };

declare module "../../tw" {
  interface Modules {
    levels: typeof levels;
  }
}

TW.levels = levels;
