import { pageClick } from "../../kit/delegate";
import { classRepair } from "../../rules/class-repair";
import { party } from "../../rules/party";
import { openClassRepair } from "./class-repair";
import { compareDialog } from "./compare";
import { listen } from "./controls";
import { giveDialog } from "./gifts";
import { lootDialog } from "./loot";
import { statsDialog } from "./stats";
import { presenceDialog } from "./whereabouts";

declare module "../../campaign/neighbours/page" {
  interface PartyMarkup {
    /** Opens the form of a companion's whereabouts; a click on `data-comp-presence` does the same. */
    presenceDialog?(id: string): void;
    /** Opens a hero's numbers, to read only; a click on `data-party-stats` does the same. */
    statsDialog?(id: string): void;
    /** Opens the heroes side by side; a click on `data-party-compare` does the same. */
    compareDialog?(): void;
    giveDialog?(toId?: string): void;
    lootDialog?(): void;
  }
}

const dialogs = { presenceDialog, statsDialog, compareDialog, giveDialog, lootDialog };

Object.assign(party, dialogs);
classRepair.open = openClassRepair;

listen();
pageClick("data-comp-presence", presenceDialog);
pageClick("data-party-stats", statsDialog);
pageClick("data-party-compare", compareDialog);
pageClick("data-class-repair", openClassRepair);
