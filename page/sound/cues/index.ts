import { landed } from "../../campaign/figures/rolls";
import { onChange } from "../../campaign/live/events";
import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { ambience } from "../ambience";
import { NAMES, play } from "../effects";
import { music } from "../music";
import { soundtrack } from "../soundtrack";
import { soundForAction } from "./action-sound";
import { cuesOf, type Snapshot, snapshotOf } from "./changes";
import { soundFor } from "./roll-sound";
import { spellElement } from "./spell-element";
import { weaponKind } from "./weapon-kind";

let last: Snapshot | undefined;

/** Plays what a change sounds like, against how things stood at the one before. */
function hear(): void {
  const state = get();
  if (!state.character) return;
  const before = last;
  last = snapshotOf(state);
  if (!before) return;
  for (const [name, after] of cuesOf(before, last, state.combat.log)) {
    if (after) setTimeout(play, after, name);
    else play(name);
  }
}

function follow(): void {
  music.sync();
  ambience.sync();
}

prefs.onChange(follow);
onChange(() => {
  follow();
  hear();
});
landed.onChange((options, result) => {
  const name = soundFor(options, result);
  if (name) play(name);
});
// The campaign may be open already: this module comes after the first paint.
setTimeout(() => {
  follow();
  hear();
});

/** The sounds of blows, spells and changes. */
const effects = {
  NAMES,
  get available(): boolean {
    return soundtrack.available;
  },
  play,
  weaponKind,
  spellElement,
  soundFor,
  soundForAction,
};

type Effects = typeof effects;

declare module "../../campaign/neighbours/services" {
  interface SoundEffects extends Effects {}
}

TW.sfx = effects;
