/*
 * Finds the rolls that a story tells the players to make and turns them into roll requests. Hero
 * names are first replaced by marks with their ids, so that the patterns can see who is addressed
 * without knowing any name. What follows the asking words goes through the roll rules, with the
 * sheet of whoever is to roll. Checks and saves that were just made are left out unless the
 * sentence asks for another, and repeated labels are dropped before the list is cut to its limit.
 */
import { literally } from "../../basics/texts";
import { ABILITY_NAMES, customSkills, SKILLS } from "../../campaign/figures/skills";
import type { HeroView, RollRequest } from "../../campaign/record";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { calledFor } from "../../rules/party/names";
import { lastRolls } from "./last-rolls";
import { type Asked, requestsFor } from "./roll-rules";
import * as signs from "./roll-signs";
import { narrated } from "./sentences";

const MOST = 3;

/**
 * Keys and values of the table both become alternatives, so a story may use either form.
 */
const ABILITIES = Object.entries(ABILITY_NAMES).flat().join("|");

function patternsOf(hero: HeroView): signs.Patterns {
  const skills = [...Object.keys(SKILLS), ...customSkills(hero)].map(literally);
  return signs.patternsFor(skills.join("|"), ABILITIES);
}

/** Puts a mark in the place of each hero's name. */
function marker(heroes: readonly PartyEntry[]): (sentence: string) => string {
  const marks = heroes.map(({ id, name }) => {
    const names = [name, calledFor(name)].filter(Boolean).map(literally).join("|");
    // The lookarounds keep a name from matching inside a longer word, before an apostrophe, or
    // right within a mark that an earlier hero's pass has set.
    return [new RegExp(`(?<![\\p{L}<-])(?:${names})(?![\\p{L}'>-])`, "gu"), `<${id}>`] as const;
  });
  return (sentence) => marks.reduce((text, [names, mark]) => text.replace(names, mark), sentence);
}

const AGAIN = /\b(?:again|another|once more|second|next)\b/i;

/** "You make a Stealth check and slip past" often tells of the roll that was just made. */
function isMade(rolls: readonly RollRequest[], { skill, save, ability }: RollRequest): boolean {
  // Only skills, saves and abilities are compared: a request without any of them, such as an
  // attack or initiative, is never held back as made.
  return rolls.some(
    (one) =>
      (!!skill && one.skill === skill) ||
      (!!save && one.save === save) ||
      (!!ability && one.ability === ability),
  );
}

/** What a sentence asks for, and the heroes whom it tells to roll. */
function readRequest(sentence: string) {
  const match = signs.NOT_NOW.test(sentence) ? null : signs.REQUEST.exec(sentence);
  if (!match) return undefined;
  const { asking = "", wanted = "" } = match.groups!;
  // The asking itself is included, because in "<H-002> must make" the mark is part of it.
  const before = sentence.slice(0, match.index + asking.length);
  const named = signs.SPOKEN_TO.exec(before) ?? signs.ASKED_OF.exec(wanted);
  // Without a DC this is NaN, which turns into undefined and leaves the field out below.
  const dc = Number(/\bDC ?(\d{1,2})\b/i.exec(sentence)?.[1]) || undefined;
  const isRoll = /roll$/i.test(asking);
  return { sentence, wanted, isRoll, who: named?.groups?.who ?? "", ...(dc && { dc }) };
}

function forHero(request: RollRequest, { name }: PartyEntry): RollRequest {
  const label = `${calledFor(name) || name}: ${request.label}`;
  return { ...request, hero: name, label };
}

/** Rolls that a story asks the players for and that the update doesn't request. */
export function detectRolls(hero: HeroView, story: string): RollRequest[] {
  const heroes = list(hero).filter(({ away, present }) => !away && present);
  const mark = marker(heroes);
  const patterns = patternsOf(hero);
  const made = lastRolls(hero);
  const requests = (asked: Asked): RollRequest[] =>
    requestsFor(asked).filter((one) => !isMade(made, one) || AGAIN.test(asked.sentence));
  const found = narrated(story)
    .flatMap((sentence) => sentence.split("; "))
    .flatMap((sentence) => {
      const read = readRequest(mark(sentence.replace(signs.POLITE, "Give me")));
      if (!read) return [];
      const { who, ...asked } = read;
      const named = on(hero) ? heroes.filter(({ id }) => who.includes(`<${id}>`)) : [];
      if (!named.length) return requests({ ...asked, hero, patterns });
      // The Game Master rolls for its own companions.
      const players = named.filter(({ gm }) => !gm);
      // If all who are named belong to the Game Master, this yields nothing, and the request
      // doesn't fall back to the main hero.
      return players.flatMap((one) =>
        requests({ ...asked, hero: one.view, patterns }).map((each) => forHero(each, one)),
      );
    });
  // Labels carry the hero's name when one was addressed, so the same check for two heroes stays
  // two requests.
  const isFirst = ({ label }: RollRequest, place: number): boolean =>
    found.findIndex((one) => one.label === label) === place;
  return found.filter(isFirst).slice(0, MOST);
}
