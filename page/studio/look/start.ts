import { portrait } from "../../art";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { normalize, of, type StudioLook } from "./look";
import { available, offers } from "./offers";

const plainly = (text: string): string => text.replace(/[\s-]/g, "").toLowerCase();

/** The body on which a hero without a studio look begins. */
export function defaultBody({ ancestry, portrait }: PortraitSubject): string {
  const kin = plainly(ancestry || "Human");
  const sex =
    (portrait as { sex?: unknown } | undefined)?.sex === "female" ? "feminine" : "masculine";
  const fitting = available("body").filter(([, body]) => plainly(body.ancestry) === kin);
  const [found] =
    fitting.find(([, body]) => body.sex === sex && body.build === "medium") ?? fitting[0] ?? [];
  return found ?? "human_m_medium";
}

/** What the words of a class dress a hero in. */
const OUTFITS: readonly (readonly [outfit: string, words: RegExp])[] = [
  ["robe", /\b(wizard|sorcerer|sorceress|mage|archmage)\b/i],
  ["leather", /\b(ranger|rogue)\b/i],
  ["fur", /\bbarbarian\b/i],
  ["chain", /\bcleric\b/i],
  ["cloak", /\b(warlock|druid)\b/i],
];

/** Older records keep the class under another name. */
export const classOf = (hero: PortraitSubject & { class?: unknown }): string =>
  hero.classPath || (typeof hero.class === "string" ? hero.class : "");

/** The look with which the studio opens: the hero's own, else one that fits class and era. */
export function startingLook(hero: PortraitSubject): StudioLook {
  const own = of(hero);
  if (own) return own;
  const body = defaultBody(hero);
  const clothes = offers("clothing", body);
  const isModern = portrait.eraOf(hero) === "modern" && clothes.has("fatigues");
  const wanted = OUTFITS.find(([, words]) => words.test(classOf(hero)))?.[0] ?? "plate";
  const outfit = isModern
    ? { clothing: "fatigues", head: "combat", accessories: ["carrier"] }
    : { clothing: clothes.has(wanted) ? wanted : "plate" };
  return normalize({ version: 1, body, hair: "none", ...outfit }) as StudioLook;
}
