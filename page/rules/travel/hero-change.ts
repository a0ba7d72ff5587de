import { copied, FORBIDDEN_KEYS, isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { validateSave } from "../../campaign/migrate";
import { normalizeBelongings, normalizeHero } from "../../campaign/migrate/hero";
import { assertDataKeys } from "../../campaign/migrate/key-guard";
import { type CampaignState, HERO_KEYS, type HeroView } from "../../campaign/record";
import { activeId, hero, withHero } from "../heroes/model";
import { migrate } from "../party/migrate";
import { levelFrom } from "../party/raise";
import { heroName } from "./names";

/** What a friend changed on their own hero: whole slots, and single fields of the sheet. */
export interface HeroChange {
  set: Loose;
  /** null for a field that is gone. */
  char: Loose;
}

const PURSE = ["goldCarried", "openingGold"] as const;
const SLOTS = HERO_KEYS.filter((key) => key !== "character");

/** Each slot keeps its kind: where a list belongs, nothing else is taken. */
function takeSlots(seen: HeroView, set: Loose): void {
  const slots = seen as unknown as Loose;
  for (const key of SLOTS) {
    const value = set[key];
    const fits = key === "itemNames" ? isRecord(value) : Array.isArray(value);
    if (!fits) continue;
    assertDataKeys(value);
    slots[key] = copied(value);
  }
  for (const key of PURSE) {
    if (Object.hasOwn(set, key)) seen.meta[key] = num(set[key]);
  }
}

function takeFields(seen: HeroView, fields: Loose): void {
  const sheet = seen.character as unknown as Loose;
  for (const [field, value] of Object.entries(fields)) {
    if (FORBIDDEN_KEYS.includes(field)) continue;
    assertDataKeys(value);
    sheet[field] = copied(value);
  }
  seen.character.name = heroName(sheet.name) || "Hero";
  seen.character.level = levelFrom(sheet.level);
}

/** Makes a friend's change to their hero, whole or, by throwing, not at all. */
export function applyHeroChange(state: CampaignState, id: string, given: unknown): void {
  if (!hero(state, id) && id !== activeId(state)) {
    throw new Refusal("That hero is not in this party.");
  }
  const { set, char } = isRecord(given) ? given : ({} as Loose);
  withHero(state, id, (seen) => {
    takeSlots(seen, isRecord(set) ? set : {});
    takeFields(seen, isRecord(char) ? char : {});
    // The hero at the keyboard stands in the campaign's own slots, which `migrate` leaves alone.
    normalizeBelongings(seen as unknown as Loose);
    normalizeHero(seen);
  });
  migrate(state);
  const [problem] = validateSave(state);
  if (problem) throw new Refusal(`it can't be read (${problem})`);
}
