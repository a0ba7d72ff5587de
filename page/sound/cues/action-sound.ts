/*
 * Turns one entry of the fight's log into the name of a sound effect. It tries healing first, then
 * spells, then weapons, and falls back to the bare outcome when nothing is recognised.
 */
import { find } from "../../rules/spells/list";
import type { SoundName } from "../effects/recipes";
import { spellElement } from "./spell-element";
import { weaponKind } from "./weapon-kind";

/** What a companion or another hero did, as the fight's log keeps it. */
export interface Action {
  what?: string;
  attack?: string;
  hit?: boolean;
  damage?: number;
  type?: string;
}

const VERB = /^(?:casts?|uses?|attacks? with|swings?|fires?|shoots?|throws?|hurls?)\s+/i;
const HEALING = /heal|cure|mend/i;
const MAGIC = /\bcasts?\b|spell|cantrip|\bbolt of|magic|eldritch|\bray\b/i;

/** What an action sounds like; empty when there is none. */
export function soundForAction(action: Action | undefined): SoundName | "" {
  if (!action) return "";
  const { hit, type = "" } = action;
  const words = String(action.what || action.attack || "");
  const isHarm = Number(action.damage) > 0;
  const landed = hit || isHarm ? "hit" : "";
  // An explicit miss wins over any damage; with hit unset, damage above zero counts as a hit.
  const outcome = hit === false ? "miss" : landed;
  if (HEALING.test(words) && !isHarm) return "heal";
  // The lookup gets the bare name: "casts Fire Bolt" becomes "Fire Bolt".
  const name = words.replace(VERB, "");
  const spell = find(name);
  if (spell || MAGIC.test(words)) {
    const element = spellElement(spell?.name ?? name, type);
    return element === "heal" ? element : `${element}:${outcome || "cast"}`;
  }
  const kind = weaponKind({ name: words, type });
  return kind ? `${kind}:${outcome || "swing"}` : outcome || "swing";
}
