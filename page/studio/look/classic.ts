import { portrait } from "../../art";
import { own } from "../../basics/data";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { catalogue } from "../catalogue";
import type { Skin } from "../catalogue/types";
import { channels } from "./colors";
import { hexOf, normalize, type StudioLook } from "./look";
import { type Choice, offers } from "./offers";
import { defaultBody } from "./start";

/** What stands in for a classic piece that a body doesn't offer, the closest first. */
const INSTEAD: Partial<Record<Choice, Readonly<Record<string, readonly string[]>>>> = {
  hair: {
    bald: ["none"],
    buzz: ["short"],
    swept: ["short"],
    topknot: ["short"],
    mohawk: ["short"],
    undercut: ["short"],
    curly: ["long", "short"],
    ponytail: ["long"],
    bun: ["long"],
    braids: ["long"],
    wild: ["long"],
    locks: ["long"],
  },
  beard: {
    stubble: ["none"],
    mustache: ["short"],
    goatee: ["short"],
    long: ["short"],
    chops: ["short"],
    braided: ["long", "short"],
  },
  clothing: {
    chain: ["plate"],
    cuirass: ["plate"],
    hide: ["fur", "none"],
    toga: ["tunic", "none"],
    sailor: ["tunic", "none"],
    tshirt: ["fatigues", "none"],
    hoodie: ["fatigues", "none"],
    jacket: ["fatigues", "none"],
    scavenger: ["fatigues", "none"],
  },
  head: {
    crested: ["helm"],
    balaclava: ["combat"],
    boonie: ["combat", "none"],
    patrol: ["combat", "none"],
  },
  accessories: { torc: ["amulet"], teeth: ["amulet"], chestrig: ["carrier"], sling: ["ar15"] },
};

function piece(key: Choice, id: string, body: string): string | undefined {
  const offered = offers(key, body);
  return [id, ...(own(INSTEAD[key] ?? {}, id) ?? [])].find((one) => offered.has(one));
}

/**
 * The squared distance on a scale of 0 to 255 per channel: "#000000" and "#0a0a00" are 10² + 10² +
 * 0² = 200 apart. Rounding removes the fractions left by the division in `channels`.
 */
function distance(one: string, other: string): number {
  const to = channels(other);
  return channels(one).reduce((sum, value, at) => {
    const apart = Math.round((value - (to[at] as number)) * 255);
    return sum + apart * apart;
  }, 0);
}

/** Of several equally close the first. */
function closest(
  hex: string,
  colors: Iterable<readonly [id: string, color: string | undefined]>,
): { id?: string; apart: number } {
  let best: { id?: string; apart: number } = { apart: Number.POSITIVE_INFINITY };
  for (const [id, color] of colors) {
    // An entry without a colour is infinitely far away and can't win, as the comparison is strict.
    // If no entry has a colour, `id` stays undefined.
    const apart = color ? distance(hex, color) : Number.POSITIVE_INFINITY;
    if (apart < best.apart) best = { id, apart };
  }
  return best;
}

/** The hair colour that comes closest; nothing for what is no colour. */
export function nearestColor(color: unknown): string | undefined {
  // Accepts the colour with or without "#"; null turns into "#null", which `hexOf` rejects.
  const hex = hexOf(`#${String(color).replace(/^#/, "")}`);
  const swatches = Object.entries(catalogue.colors).map(
    ([id, { swatch }]) => [id, swatch] as const,
  );
  return hex && closest(hex, swatches).id;
}

/** Closer than this, a preset passes for the colour itself. */
const SAME = 1200;

function nearestSkin(
  color: string,
  body: string,
): Pick<StudioLook, "skin"> & { skinColor?: string } {
  const hex = hexOf(color);
  if (!hex) return { skin: "default" };
  const offered = offers("skin", body);
  const { id = "default", apart } = closest(
    hex,
    [...offered].map(([skin, record]) => [skin, (record as Skin).color] as const),
  );
  // A difference of 19 in each channel makes 1083, so the preset is taken; 20 makes exactly 1200
  // and gives a custom skin. A body without "custom" gets the closest preset however far off it
  // is.
  return apart >= SAME && offered.has("custom") ? { skin: "custom", skinColor: hex } : { skin: id };
}

/** The studio look that comes closest to a hero's classic one. Nothing is stored. */
export function fromClassic(hero: PortraitSubject | null | undefined): StudioLook | undefined {
  if (!hero) return undefined;
  const classic = portrait.of(hero);
  // The sex is the one `portrait.of` gives, put over whatever the stored portrait says, so that
  // body and classic look agree.
  const body = defaultBody({ ...hero, portrait: { ...hero.portrait, sex: classic.sex } });
  const color = nearestColor(classic.hairColor) ?? "brown";
  const worn = (key: Choice, id: string): string => piece(key, id, body) ?? "none";
  // Two classic extras can end up as the same one, as "torc" and "teeth" may both become "amulet";
  // `normalize` drops the double.
  return normalize({
    version: 1,
    body,
    ...nearestSkin(classic.skin, body),
    hair: worn("hair", classic.hair),
    hairColor: color,
    beard: worn("beard", classic.beard),
    beardColor: color,
    clothing: worn("clothing", classic.outfitStyle),
    head: worn("head", classic.head),
    accessories: classic.gear.map((id) => piece("accessories", id, body)).filter(Boolean),
    background: offers("background", body).has(classic.bg) ? classic.bg : "none",
  });
}
