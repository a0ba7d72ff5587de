import { spells } from "../../rules/spells";
import { addDialog } from "./adding";
import { castDialog } from "./casting";
import { configDialog, editSpell } from "./forms";
import { spellsTab } from "./tab";

/** The Spells tab and its dialogs; a screen that shows the tab takes `spellClicks` into its own. */
const dialogs = { render: spellsTab, castDialog, addDialog, editSpell, configDialog };

type Dialogs = typeof dialogs;

declare module "../../campaign/neighbours/rules" {
  interface Spells extends Partial<Dialogs> {}
}

Object.assign(spells, dialogs);
