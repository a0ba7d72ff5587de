/*
 * Puts `addDialog` on the shared `party` object, where other code can call it without importing
 * this folder.
 */
import { party } from "../../rules/party";
import { addDialog } from "./dialog";
import type { AddHeroOptions } from "./form";

declare module "../../campaign/neighbours/page" {
  interface PartyMarkup {
    addDialog?(options: AddHeroOptions): unknown;
  }
}

Object.assign(party, { addDialog });
