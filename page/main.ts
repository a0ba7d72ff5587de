/*
 * What the first screens need to be drawn and played, and whatever takes part in a turn, in saving
 * or in migration. The other modules stand in `later.ts`.
 */
import "./styles/index.css";

// First of all: a module that fails while it loads is in the test report.
import "./shell/report/errors";

// Before all others: modules read their preferences while they load.
import "./shell/store";

// The rules: `core` first, which the others complete.
import "./rules/core";
import "./campaign/chapters";
import "./rules/creation/campaigns";
import "./rules/continuity";
import "./rules/party";
import "./rules/spells";
import "./rules/survival";
import "./rules/combat";
import "./rules/gear";
import "./rules/world";
import "./rules/economy/ventures/migrate";

import "./kit/ui";
import "./online/cloud";
import "./online/sync";
import "./master";
import "./master/plan";
import "./dice";
import "./art";

import "./screens/account";
import "./screens/campaigns";
import "./screens/home";
import "./screens/home-screen/offer";
import "./screens/party/markup";
import "./screens/story";

import "./shell/attention";
import "./shell/helper";
import "./shell/look";

import { boot } from "./shell/boot";
import { type Modules, TW } from "./tw";

declare global {
  interface Window {
    /** For the console and for the browser tests. */
    TW: Partial<Modules>;
  }
}

window.TW = TW;

const start = (): Promise<void> => boot(() => import("./later"));

// Only `studio.html` knows the studio's drawings: every other page starts without the studio.
if (globalThis.TW_APPEARANCE_CUTS) import("./studio").then(start, start);
else void start();
