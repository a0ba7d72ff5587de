import "./styles/index.css";

// First of all: a module that fails while it loads is in the test report.
import "./shell/report/errors";

// Before all others: modules read their preferences while they load.
import "./shell/store";

// Old saves are repaired while they load.
import "./campaign/migrate/textfix";

// The rules: `core` first, which the others complete.
import "./rules/core";
import "./campaign/chapters";
import "./rules/creation/campaigns";
import "./rules/continuity";
import "./rules/party";
import "./rules/class-repair";
import "./rules/gear-kits";
import "./rules/levels";
import "./rules/names";
import "./rules/spells";
import "./rules/survival";
import "./rules/combat";
import "./rules/gear";
import "./rules/world";

import "./kit/ui";
import "./online/cloud";
import "./online/sync";
import "./master";
import "./master/plan";
import "./dice";
import "./art";

import "./screens/account";
import "./screens/add-hero";
import "./screens/attack";
import "./screens/battle-table";
import "./screens/campaigns";
import "./screens/character";
import "./screens/chronicle";
import "./screens/combat";
import "./screens/equipment";
import "./screens/gear";
import "./screens/gear-review";
import "./screens/home";
import "./screens/inventory";
import "./screens/map";
import "./screens/older-story";
import "./screens/party";
import "./screens/play";
import "./screens/portraits";
import "./screens/progression";
import "./screens/settings";
import "./screens/spells";
import "./screens/starting-gear";
import "./screens/story";
import "./screens/survival";
import "./screens/wizard";
import "./screens/world";

import "./campaign/release-notes";
import "./shell/attention";
import "./shell/helper";
import "./shell/look";
import "./shell/report";

import { boot } from "./shell/boot";
import { type Modules, TW } from "./tw";

declare global {
  interface Window {
    /** For the console and for the browser tests. */
    TW: Partial<Modules>;
  }
}

window.TW = TW;

void boot();
