import { pageClick } from "../../kit/delegate";
import { classRepair } from "../../rules/class-repair";
import { party } from "../../rules/party";
import { openClassRepair } from "./class-repair";
import { chips } from "./hero-chips";
import { presenceDialog } from "./whereabouts";

declare module "../../campaign/neighbours/page" {
  interface PartyMarkup {
    /** Opens the form of a companion's whereabouts; a click on `data-comp-presence` does the same. */
    presenceDialog?(id: string): void;
  }
}

Object.assign(party, { chips, presenceDialog });
classRepair.open = openClassRepair;

pageClick("data-comp-presence", presenceDialog);
pageClick("data-class-repair", openClassRepair);
