/*
 * Chooses a painting to stand in for a hero's drawing. `painted` tries an animal first, then the
 * best-scored match for a look with an outfit, then a name built from species, sex and role. An
 * empty string means that the hero is drawn. Scores compare class, clothes and the painting's tags
 * with the look.
 */
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { art } from "../../kit/art";
import { defaultSex } from "../look/defaults";
import { CLASS_CLOTHES, classIn } from "../look/era-clothes";
import { eraOf } from "../look/eras";
import { type Look, textsOf } from "../look/look";
import { CLASSIC_CLOTHES, HATS } from "../look/outfit-options";
import { addressOf, animalIn, kindOf, type Painting, paintings, speciesWord } from "./names";

type Seen = Partial<Look>;
/** What a painting shows, in the words of a look. */
type Tags = Partial<Record<"outfit" | "hair" | "beard" | "head" | "age" | "mark", string>>;

export interface Match extends Painting {
  score: number;
}

const FANTASY_GEAR = ["amulet", "torc", "teeth", "backpack", "bandolier", "neckerchief"];
/**
 * Heads not listed here, such as the helm, hood and crown, don't rule a painting out.
 */
const OTHER_HEADS = [...HATS, "combat", "balaclava", "crested", "laurel", "headband", "bones"];

/** Whether one of the paintings could look like this. */
export function fantasyLook(look: Seen): boolean {
  const { outfitStyle = "", pattern = "none", gear = [], head = "none" } = look;
  return (
    CLASSIC_CLOTHES.includes(outfitStyle) &&
    pattern === "none" &&
    gear.every((piece) => FANTASY_GEAR.includes(piece)) &&
    !OTHER_HEADS.includes(head)
  );
}

function tagsOf({ name, role }: Painting): Tags {
  // A painting's own tags are spread last, so an outfit tag replaces the one assumed from its
  // role.
  const { TW_ART_TAGS: tags } = globalThis as { TW_ART_TAGS?: Record<string, Tags> };
  return { outfit: CLASS_CLOTHES[role], ...tags?.[name] };
}

/** For what a hero has or hasn't: a beard, something on the head. */
function likeness(tag: string | undefined, value = "none"): number {
  // An untagged trait counts neither way. Having against not having costs 2, while two different
  // beards give 0.
  if (tag === undefined) return 0;
  if (tag === value) return 2;
  return tag === "none" || value === "none" ? -2 : 0;
}

function scoreOf(painting: Painting, className: string, look: Seen): number {
  const tags = tagsOf(painting);
  const same = (tag: string | undefined, value: unknown, points: number): number =>
    tag && tag === value ? points : 0;
  // The class alone gives 6, but the same kind with the right outfit gives 3 + 4 = 7 and wins.
  const isClass = painting.role === classIn(className);
  const isKind = kindOf(painting.role) === kindOf(className);
  return (
    (isClass ? 6 : isKind ? 3 : 0) +
    same(tags.outfit, look.outfitStyle, 4) +
    same(tags.hair, look.hair, 2) +
    likeness(tags.beard, look.beard) +
    likeness(tags.head, look.head) +
    same(tags.age, look.age, 1) +
    same(tags.mark, look.mark, 1)
  );
}

const sexOf = (hero: PortraitSubject, look?: Seen): string =>
  (look?.sex ?? defaultSex(hero)) === "female" ? "f" : "m";

/** The paintings that could stand for this look, the closest first. */
export function matches(hero: PortraitSubject, look: Seen): Match[] {
  const { species, className } = textsOf(hero);
  const sex = sexOf(hero, look);
  const ofSex = paintings().filter((painting) => painting.sex === sex);
  const ofSpecies = (word: string): Painting[] => ofSex.filter((one) => one.species === word);
  const kin = ofSpecies(speciesWord(species));
  // Humans of the same sex stand in only when the species has no painting of that sex, so the
  // result may be empty. Equal scores are ordered by name, which keeps the choice stable.
  return (kin.length ? kin : ofSpecies("human"))
    .map((painting) => ({ ...painting, score: scoreOf(painting, className, look) }))
    .sort((a, b) => b.score - a.score || (a.name < b.name ? -1 : 1));
}

function animalPainting(hero: PortraitSubject): string | undefined {
  const { species, className } = textsOf(hero);
  const text = `${species} ${className}`;
  // This is only a candidate name; `painted` checks it against the list before using it.
  if (!/beast|animal|companion/i.test(text) && !animalIn(species)) return undefined;
  return `beast-${animalIn(text)}`;
}

/** The address of the hero's painting; empty when the drawing is closer than any of them. */
export function painted(hero: PortraitSubject): string {
  const listed = art("portraits");
  if (!listed.length) return "";
  const animal = animalPainting(hero);
  if (animal && listed.includes(animal)) return addressOf(animal);

  const look = hero.portrait as Seen | undefined;
  // `of` passes the completed look for any saved record, so an outfit is present even if the
  // player chose only a skin. A hero without a record has none and is judged by era.
  const isDesigned = !!look?.outfitStyle;
  if (isDesigned ? !fantasyLook(look) : eraOf(hero) !== "medieval") return "";
  const [closest] = isDesigned ? matches(hero, look) : [];
  if (closest) return addressOf(closest.name);

  const { species, className } = textsOf(hero);
  // The exact class is tried before its kind, and both for the hero's own species before human. So
  // kin of the same kind win over a human of the exact class.
  const roles = [classIn(className), kindOf(className)].filter(Boolean);
  const name = [speciesWord(species), "human"]
    .flatMap((word) => roles.map((role) => `${word}-${sexOf(hero, look)}-${role}`))
    .find((one) => listed.includes(one));
  return name ? addressOf(name) : "";
}
