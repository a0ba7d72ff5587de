/*
 * Turns a loose description of an ally into a full hero in the party. The description is read
 * once, turned into the answers that hero creation expects, and enrolled; the new row is then
 * marked as a companion and the finished sheet adjusted to the story's words. Joining is told in
 * the journal before the level is raised.
 */
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { CampaignState, HeroLook } from "../../campaign/record";
import type { HeroAnswers } from "../creation/answers";
import { BACKGROUNDS } from "../creation/backgrounds";
import { type CustomSpecies, OTHER } from "../creation/own-rulebook";
import { hero, withHero } from "../heroes/model";
import { enroll, tellOfJoining } from "./add";
import { type Companion, type Described, readCompanion } from "./companion-reading";
import { becomeBeast, nameSpecies, nameSubclass } from "./companion-sheet";
import { scoresFor, scoresGiven, skillsFor } from "./companion-variation";
import { seeded } from "./making";
import { levelFrom, rise } from "./raise";

const MOST_NOTES = 300;

/**
 * Used at joining and for later updates, so both keep to the same limit.
 */
export function notesFrom(told: unknown): string {
  return textOf(told).slice(0, MOST_NOTES);
}

function answersFor(told: Described, companion: Companion): HeroAnswers {
  const { name, species, beast, cls, choice } = companion;
  // By the name alone: an update is tried on a copy first, and must come out the same again.
  const draw = seeded(name.toLowerCase());
  // Scores from the story are final: with them, the species adds no bonus.
  const given = scoresGiven(told.abilities);
  // An unknown or missing background becomes "Soldier", while a beast has none at all.
  const background = Object.keys(BACKGROUNDS).find((one) => sameName(one, told.background));
  // Scores and skills share one sequence of draws, and the fields are worked out from top to
  // bottom. Moving skills above scores would give the same name a different sheet.
  return {
    name,
    species: species.key,
    customSpecies: species.key === OTHER ? ownSpecies(told, companion) : undefined,
    cls,
    background: beast ? "" : (background ?? "Soldier"),
    scores: given ?? scoresFor(companion, draw),
    applySpecies: !given && !beast,
    skills: skillsFor(companion, told.skills, draw),
    noStartingGear: true,
    lineage: species.lineage,
    choice: { main: choice },
  };
}

function ownSpecies({ speed }: Described, { species, beast }: Companion): CustomSpecies {
  const traits =
    "An animal: keen senses and natural weapons. The Game Master plays it as the creature it is.";
  // A speed that comes to 0 or can't be read falls back to 40 for a beast and 30 for others, which
  // is why this uses || and not ??.
  return {
    name: species.label,
    speed: Math.round(num(speed)) || (beast ? 40 : 30),
    traits: beast ? traits : "",
  };
}

/** Without a class to go by, the Middle Ages would put them into armor; other eras have own clothes. */
function dressed({ campaign }: CampaignState, look: HeroLook): HeroLook {
  // A campaign without a setting or an era counts as medieval.
  const { era }: { era?: string } = campaign.setting || {};
  return (era || "medieval") === "medieval" ? { ...look, outfitStyle: "tunic" } : look;
}

/** Adds an ally whom the Game Master plays, with a sheet of their own; gives the hero id. */
export function addCompanion(st: CampaignState, told: Described): string {
  const companion = readCompanion(told);
  const { name, species, beast, cls, subclass } = companion;
  // Enrolling comes first, because the row and the sheet are both reached through the id it gives.
  const id = enroll(st, { hero: answersFor(told, companion), startGold: 0 });
  const row = hero(st, id)!;
  // Updates from the story move and annotate only rows with this mark; other heroes get a warning.
  row.companion = true;
  row.gearConfirmed = true;
  row.control = "gm";
  if (told.memberId) row.memberId = textOf(told.memberId);
  if (told.notes) row.notes = notesFrom(told.notes);
  // The order matters. A beast's sheet drops its class features, so a subclass is written only for
  // the others. The names must be settled before the journal line is put together from them.
  withHero(st, id, (view) => {
    nameSpecies(view, species);
    if (beast) becomeBeast(view, species.label);
    else if (subclass) nameSubclass(view, cls, subclass);
    if (companion.look) view.character.portrait = dressed(st, companion.look);
    const { ancestry, classPath } = view.character;
    // Empty parts are filtered out before joining, so a missing subclass leaves no double space. A
    // wolf is told as "Dire Wolf", without its class path.
    const who = beast ? [ancestry] : [ancestry, subclass, classPath];
    tellOfJoining(st, name, who.filter(Boolean).join(" "));
    const notes = "Experience from before joining the party";
    // A companion told as level 5 gets the experience and hit points of that level, but no
    // unlocked features.
    rise(view, levelFrom(told.level), { notes, features: false });
  });
  return id;
}
