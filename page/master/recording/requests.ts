import { isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import type { GameMasterTurn, RollRequest } from "../../campaign/record";
import { view } from "../../rules/heroes/model";
import { byName } from "../../rules/party/names";
import { weaponAttack } from "../rolls/weapon";
import { withoutTags } from "../tags";
import type { Draft } from "./draft";

const MOST_OPTIONS = 5;
const MOST_ROLLS = 6;

const TEXTS = ["label", "skill", "save", "ability", "attack", "spell", "expr", "hero"] as const;
const FLAGS = ["damage", "adv", "dis", "death", "crit"] as const;
/** How a model may call the words of a choice. */
const WORDS = ["text", "label", "option", "action", "title", "name", "description"];

const isTrue = (value: unknown): boolean => value === true || value === "true";

/** "Stealth check (DC 13)" names its difficulty itself. */
const DIFFICULTY = /\bDC\s{0,3}(\d{1,2})\b/i;

/** Only what a model may say: the result of a roll is the app's to write. */
function rollRequest({ check, ...told }: Loose): RollRequest {
  const request: RollRequest = { done: false };
  // "check": true only says what kind of roll it is.
  const said: Loose = typeof check === "string" ? { skill: check, ...told } : told;
  for (const key of TEXTS) {
    const text = withoutTags(textOf(said[key]).trim());
    if (text) request[key] = text;
  }
  for (const key of FLAGS) {
    if (isTrue(said[key]) || sameName(said.type, key)) request[key] = true;
  }
  const dc = isNumeric(said.dc)
    ? said.dc
    : DIFFICULTY.exec(`${textOf(said.dc)} ${request.label}`)?.[1];
  if (isNumeric(dc)) request.dc = num(dc);
  return request;
}

/** One that says nothing would be a d20 for anything; the story may tell what is to be rolled. */
const saysWhat = (request: RollRequest): boolean =>
  request.death || TEXTS.some((key) => key !== "hero" && request[key]);

function rollsIn({ rolls }: Loose): RollRequest[] {
  return listOf(rolls)
    .map((roll) => (typeof roll === "string" && roll.trim() ? { label: roll } : roll))
    .filter(isRecord)
    .slice(0, MOST_ROLLS)
    .map(rollRequest)
    .filter(saysWhat);
}

function optionText(option: unknown): string {
  if (!isRecord(option)) return textOf(option).trim();
  const words = WORDS.map((key) => textOf(option[key]).trim()).find(Boolean);
  return words ?? textOf(Object.values(option)).trim();
}

function optionsIn({ options }: Loose): string[] {
  const isNumbered = isRecord(options) && !WORDS.some((key) => key in options);
  const list = isNumbered ? Object.values(options) : listOf(options);
  return list.map(optionText).filter(Boolean).slice(0, MOST_OPTIONS);
}

/** A ship's gun is on no sheet: it is rolled with the dice that came with it. */
function withOwnDice(request: RollRequest, { heroId = "" }: GameMasterTurn): RollRequest {
  const { attack, expr, label = attack, hero, ...rest } = request;
  const state = get();
  const shooter = (hero && byName(state, hero)?.view) || view(state, heroId);
  if (!attack || !expr || weaponAttack(shooter, attack)) return request;
  return { ...rest, ...(hero && { hero }), label, expr };
}

/** What a repaired block leaves out stays as the reply had it, and so does what was rolled since. */
export function takeRequests({ turn, update }: Draft): void {
  const options = optionsIn(update);
  const rolls = rollsIn(update).map((request) => withOwnDice(request, turn));
  if (options.length) turn.options = options;
  if (rolls.length && !turn.rolls.some(({ done }) => done)) turn.rolls = rolls;
}
