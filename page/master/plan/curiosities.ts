/*
 * Goes through what each hero carries, keeps the things whose words sound curious, and pairs each
 * with the purpose noted in the plan. Purposes are looked up by hero id and item id, the same key
 * under which they are stored.
 */
import { own } from "../../basics/data";
import { folded } from "../../basics/texts";
import { derive } from "../../campaign/figures/derive";
import type { HeroView } from "../../campaign/record";
import { list } from "../../rules/heroes/list";
import { oneOf } from "../nets/sentences";
import { planOf } from "./ensure";

/** Things that make players ask what they are for. */
const THINGS = oneOf(`key seal signet disk disc map chart vial phial ring stone shard plate frame
  tablet note letter scrap parchment strip scroll token amulet talisman idol figurine sigil rune
  crystal gem orb bundle packet box locket medallion badge coin bone skull feather mask lens`);
const STRANGE = oneOf("unknown strange odd mysterious glow marked stamped engraved inscribed");
/**
 * Things must be whole words, so a string is no ring. The strange words may also begin a longer
 * one, as "glow" does in "glowing".
 */
const CURIOUS = new RegExp(`\\b${THINGS}\\b|${STRANGE}`, "i");
/**
 * Compared with the folded category, so a "Stone axe" filed under "Weapon" is left out in spite of
 * its stone.
 */
const MUNDANE = ["weapon", "armor", "ammunition", "consumable"];

export interface Curiosity {
  /** "Aster's EQ-014 Bronze key". */
  what: string;
  /**
   * Empty while nobody has decided it; the brief sorts items by this.
   */
  purpose: string;
}

/** Curious things that the heroes carry, with what each is for. */
export function curiosities(state: HeroView): Curiosity[] {
  const { purposes } = planOf(state);
  return list(state).flatMap(({ id: heroId, name: owner, view }) =>
    derive(view)
      .items.filter(({ onHand, category }) => onHand > 0 && !MUNDANE.includes(folded(category)))
      .filter(({ source }) => source !== "Starting equipment")
      .filter(({ name, desc = "", props }) => CURIOUS.test([name, desc, props].join(" ")))
      .map(({ id, name }) => ({
        what: `${owner}'s ${id} ${name}`,
        purpose: own(purposes, `${heroId}:${id}`) ?? "",
      })),
  );
}
