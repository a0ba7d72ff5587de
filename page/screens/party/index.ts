import { pageClick } from "../../kit/delegate";
import { party } from "../../rules/party";
import { presenceDialog } from "./whereabouts";

declare module "../../campaign/neighbours/page" {
  interface PartyMarkup {
    /** Opens the form of a companion's whereabouts; a click on `data-comp-presence` does the same. */
    presenceDialog?(id: string): void;
  }
}

Object.assign(party, { presenceDialog });

pageClick("data-comp-presence", presenceDialog);
