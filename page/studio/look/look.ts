/*
 * Defines the studio look and the rules that keep it valid. `normalize` turns stored data into a
 * complete look or nothing: it checks the pieces against what the body offers and has `matched`
 * sort out the outfit, so that modern and fantasy pieces don't mix and extras have the head they
 * need. `withItem` starts from a normalized look, lets `inSet` move the rest of the outfit to the
 * new item's era, puts the item on and normalizes again. Looks are copied, not changed in place.
 */
import { isRecord, listOf, own } from "../../basics/data";
import { catalogue } from "../catalogue";
import { type Choice, isChoice, itemEra, offers } from "./offers";

/** A hero's look as it is kept on the hero: ids of the catalogue and colours, never a picture. */
export interface StudioLook {
  version: 1;
  body: string;
  skin: string;
  skinColor: string;
  hair: string;
  hairColor: string;
  /**
   * `color` uses this when `hairColor` names a custom entry; it is kept under a preset too, so
   * switching back finds it again.
   */
  hairCustomColor: string;
  beard: string;
  beardColor: string;
  beardCustomColor: string;
  clothing: string;
  head: string;
  accessories: string[];
  background: string;
}

type Worn = Pick<StudioLook, "clothing" | "head" | "accessories">;

const HAIR_COLOR = "#5c3b25";
export const SKIN_COLOR = "#bd8a65";

/** "#rrggbb" in small letters; nothing for any other text. */
export function hexOf(value: unknown): string | undefined {
  return typeof value === "string" && /^#[0-9a-f]{6}$/i.test(value)
    ? value.toLowerCase()
    : undefined;
}

const isModern = (key: Choice, id: string): boolean => itemEra(key, id) === "modern";
const isFantasy = (key: Choice, id: string): boolean => itemEra(key, id) === "fantasy";

/** One modern piece makes the whole outfit modern. */
export function outfitEra({ clothing, head, accessories }: Partial<Worn>): "modern" | "fantasy" {
  const hasModern =
    isModern("clothing", clothing ?? "none") ||
    isModern("head", head ?? "none") ||
    listOf(accessories).some((id) => isModern("accessories", String(id)));
  return hasModern ? "modern" : "fantasy";
}

const requiredHeads = (id: string): readonly string[] | undefined =>
  own(catalogue.accessories, id)?.requiresHead;

/** What may be worn together on that body. */
function matched(body: string, { clothing, head, accessories }: Worn): Worn {
  const orNone = (key: Choice, id: string): string => (offers(key, body).has(id) ? id : "none");
  const worn = { clothing, head, accessories };
  if (outfitEra(worn) === "modern") {
    // Clothing has to be modern itself, so "none" becomes "fatigues" too. The head gives way only
    // if it is fantasy, which lets a bare head stay bare.
    if (!isModern("clothing", clothing)) worn.clothing = orNone("clothing", "fatigues");
    if (isFantasy("head", head)) worn.head = orNone("head", "combat");
    worn.accessories = accessories.filter((id) => !isFantasy("accessories", id));
  }
  // Comes last because the head may just have changed: an extra goes if the head isn't in its
  // `requiresHead`, and one without such a list stays.
  worn.accessories = worn.accessories.filter(
    (id) => requiredHeads(id)?.includes(worn.head) ?? true,
  );
  return worn;
}

/** The look, complete and valid; nothing for what is no studio look. */
export function normalize(stored: unknown): StudioLook | undefined {
  if (!isRecord(stored) || stored.version !== 1 || typeof stored.body !== "string")
    return undefined;
  const { body } = stored;
  const record = own(catalogue.body, body);
  if (!record) return undefined;
  const offered = (key: Choice, value: unknown, otherwise = "none"): string =>
    typeof value === "string" && offers(key, body).has(value) ? value : otherwise;
  const color = (value: unknown): string =>
    typeof value === "string" && Object.hasOwn(catalogue.colors, value) ? value : "brown";
  const extras = [...new Set(listOf(stored.accessories))];
  const worn = matched(body, {
    clothing: offered("clothing", stored.clothing),
    head: offered("head", stored.head),
    accessories: extras.filter((id) => offered("accessories", id, "") !== "") as string[],
  });
  // Skin falls back to "default" instead of "none". An unreadable skin colour is replaced by the
  // reference of the body's mask, or by `SKIN_COLOR` if there is none.
  return {
    version: 1,
    body,
    skin: offered("skin", stored.skin, "default"),
    skinColor: hexOf(stored.skinColor) ?? record.skinMask?.reference ?? SKIN_COLOR,
    hair: offered("hair", stored.hair),
    hairColor: color(stored.hairColor),
    hairCustomColor: hexOf(stored.hairCustomColor) ?? HAIR_COLOR,
    beard: offered("beard", stored.beard),
    beardColor: color(stored.beardColor),
    beardCustomColor: hexOf(stored.beardCustomColor) ?? HAIR_COLOR,
    clothing: worn.clothing,
    head: worn.head,
    accessories: worn.accessories,
    background: offered("background", stored.background ?? stored.bg),
  };
}

/** What else changes when a piece of that set comes into the outfit. */
function inSet(look: StudioLook, era: ReturnType<typeof itemEra>): StudioLook {
  // An item of neither era goes with both, so the rest of the outfit stays.
  if (era !== "modern" && era !== "fantasy") return look;
  const keeps = (id: string): boolean => {
    const other = itemEra("accessories", id);
    return other !== (era === "modern" ? "fantasy" : "modern");
  };
  const accessories = look.accessories.filter(keeps);
  const { clothing, head } = look;
  if (era === "fantasy") {
    return {
      ...look,
      accessories,
      clothing: isModern("clothing", clothing) ? "plate" : clothing,
      head: isModern("head", head) ? "helm" : head,
    };
  }
  // Judged before the new item is on. Adding "carrier" to "plate" turns the outfit modern and
  // brings "combat"; adding it to "fatigues" with a bare head leaves the head alone.
  const changes = outfitEra(look) !== "modern";
  return {
    ...look,
    accessories,
    clothing: isModern("clothing", clothing) ? clothing : "fatigues",
    head: changes || isFantasy("head", head) ? "combat" : head,
  };
}

function withExtra(look: StudioLook, id: string): StudioLook {
  const heads = requiredHeads(id);
  // The first required head that this body offers. If it offers none, the head stays as it is and
  // `normalize` takes the extra off again.
  const fitting = heads?.find((head) => offers("head", look.body).has(head));
  const head = !heads || heads.includes(look.head) ? look.head : (fitting ?? look.head);
  return { ...look, head, accessories: [...look.accessories, id] };
}

/** The look with one more choice, and whatever has to change with it. */
export function withItem(stored: unknown, key: string, id: string): StudioLook | undefined {
  const look = normalize(stored);
  // An unknown key or an item the body lacks gives the mended look without the choice; undefined
  // is left for data that is no studio look.
  if (!look || !isChoice(key) || !offers(key, look.body).has(id)) return look;
  if (key === "background") return { ...look, background: id };
  // Choosing a worn extra again takes it off. This happens before `inSet`, so the other pieces
  // aren't moved to its era.
  if (key === "accessories" && look.accessories.includes(id)) {
    return normalize({ ...look, accessories: look.accessories.filter((one) => one !== id) });
  }
  const set = inSet(look, itemEra(key, id));
  return normalize(key === "accessories" ? withExtra(set, id) : { ...set, [key]: id });
}

/** The studio look kept in a hero's classic look. */
export function of(hero: { portrait?: unknown } | null | undefined): StudioLook | undefined {
  return isRecord(hero?.portrait) ? normalize(hero.portrait.realistic) : undefined;
}
