import { party } from "../../rules/party";
import { chips, panel } from "./overview";

/** What header and Hub show of the party; its dialogs come later. */
Object.assign(party, { chips, panel });
