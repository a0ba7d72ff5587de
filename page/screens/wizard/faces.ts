import { own } from "../../basics/data";
import type { Markup } from "../../basics/markup";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import type { HeroLook } from "../../campaign/record";
import { row } from "../../kit/rows";
import { lanternWindow } from "../../kit/shared";
import { DRAGON_COLORS } from "../../rules/creation/dragons";
import { MIXED } from "../../rules/creation/mixed-heritage";
import { OTHER } from "../../rules/creation/own-rulebook";
import { QUICK_HEROES } from "../../rules/creation/quick-heroes";
import { SPECIES } from "../../rules/creation/species";
import { TW } from "../../tw";
import type { HeroForm } from "./answers";
import { madeFrom } from "./hero";

const LARGE = 200;
const SMALL = 54;

/** A Dragonborn has the colour of the dragon they come from. */
function dragonSkin(species: string, dragon = "Red"): HeroLook | undefined {
  if (species !== "Dragonborn") return undefined;
  return { skin: own<string>(DRAGON_COLORS, dragon) ?? DRAGON_COLORS.Red };
}

/** The hero being made, as pictures know heroes. */
export function previewHero(hero: HeroForm): PortraitSubject {
  const { species, cls } = madeFrom(hero);
  const isBuilt = species.key === OTHER || species.key === MIXED;
  return {
    name: hero.name.trim() || "Hero",
    ancestry: isBuilt ? species.name : species.key,
    classPath: cls.name,
    portrait: hero.portrait ?? dragonSkin(species.key, hero.dragon),
    ...(hero.era && { era: hero.era }),
  };
}

const framed = (width: string, portrait: Markup | undefined): Markup =>
  lanternWindow({ name: "", color: "var(--ember)", width, ...(portrait && { portrait }) });

/** The hero's face in a lantern's light. */
export const largeFace = (hero: HeroForm): Markup =>
  framed("var(--face)", TW.portrait?.svg(previewHero(hero), LARGE));

/** Somebody of that species and class. */
export interface Kind {
  species: string;
  cls: string;
  dragon?: string;
  name?: string;
}

const draw = ({ species, cls, dragon, name = species }: Kind): Markup | undefined =>
  TW.portrait?.svg(
    { name, ancestry: species, classPath: cls, portrait: dragonSkin(species, dragon) },
    SMALL,
  );

/** One of many faces on a page: a press that changes another leaves it alone. */
export const smallFace = (id: string, kind: Kind): Markup =>
  row(`face-${id}`, framed("2.9rem", draw(kind)));

export const READY_MADE: readonly Kind[] = QUICK_HEROES.map(({ label, hero }) => ({
  ...hero,
  name: label,
}));

const AHEAD_MS = 30;

/** Draws the faces one by one while the player reads the first page: all at once they take long. */
export function drawAhead(cls: string): () => void {
  const kinds = [...READY_MADE, ...Object.keys(SPECIES).map((species) => ({ species, cls }))];
  const timer = setInterval(() => {
    const kind = kinds.shift();
    if (kind) draw(kind);
    else clearInterval(timer);
  }, AHEAD_MS);
  return () => clearInterval(timer);
}
