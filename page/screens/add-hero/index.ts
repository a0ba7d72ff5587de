import type { Loose } from "../../basics/data";
import { party } from "../../rules/party";
import { addDialog } from "./dialog";
import type { AddHeroOptions } from "./form";

/** A hero of this device who may travel to a friend's table. */
interface Traveller {
  key: string;
  name: string;
  level: number;
  cls: string;
  /** The name of the campaign that they come from. */
  campaign: string;
  travel: Loose;
}

declare module "../../campaign/neighbours/page" {
  interface PartyMarkup {
    addDialog?(options: AddHeroOptions): unknown;
    myHeroes?(): readonly Traveller[];
  }
}

Object.assign(party, { addDialog });
