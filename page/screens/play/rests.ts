/*
 * Runs the rests of the active hero, each through a dialog. A short rest asks for a count of Hit
 * Dice, checks it again on saving, throws the dice if there are some to spend, and writes the
 * outcome with a journal line in one commit. A long rest is tested by restIssue before its dialog
 * opens and once more when it is saved, and can eat one ration. Each stage reads the campaign anew
 * with get(), since it may have changed while a dialog stood open.
 */
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { restIssue } from "../../campaign/figures/clock";
import { isDead } from "../../campaign/figures/conditions";
import { journal } from "../../campaign/figures/journal";
import { mod, signed } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, HeroSheet } from "../../campaign/record";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { material } from "../../rules/actions/items";
import { shortRest as breathe, longRest as rest, spendHitDice } from "../../rules/actions/rests";
import { activeId, withHero } from "../../rules/heroes/model";
import { hitDieSides } from "../../rules/levels/rewards";
import { hasNeeds } from "../../rules/survival/needs";
import { rations } from "../../rules/survival/rations";
import { consume } from "../../rules/survival/servings";
import { throwDice } from "./throwing";

/**
 * A d10 stands in when hitDieSides gives zero or nothing.
 */
const dieOf = (hero: HeroSheet): string => `d${hitDieSides(hero) || 10}`;

/** What each thrown Hit Die gives back: never less than nothing. */
export function healedBy(faces: readonly number[], con: number): number {
  // The floor applies to each die before the sum: faces 1 and 6 with CON -2 give 0 + 4 = 4, not 3.
  // No faces give 0.
  return faces.reduce((sum, face) => sum + Math.max(0, face + con), 0);
}

/** An hour's rest, or the end of one that the tale has told: its hour has passed. */
interface Hour {
  isTold: boolean;
}

/**
 * The hero comes by id, because after a throw this runs later, with the id that throwDice took
 * when the dice were rolled.
 */
function finishShortRest(
  { isTold }: Hour,
  heroId: string,
  diceSpent: number,
  healed: number,
): void {
  const label = isTold ? "Hit Dice spent" : "Short rest";
  commit(`${label}${healed ? ` · healed ${healed}` : ""}`, (state) => {
    const hp = withHero(state, heroId, (hero) => {
      const { character } = hero;
      // Once dice are spent, an empty hitDie is filled with the die that was used; one already
      // recorded stays.
      if (diceSpent) character.hitDie ||= dieOf(character);
      // For a told rest just the dice are settled, as its hour has already passed; a new one goes
      // through the whole short rest.
      (isTold ? spendHitDice : breathe)(hero, { diceSpent, healed });
      return character.hp;
    });
    const spent = diceSpent ? `Spent ${diceSpent} Hit Dice, healed ${healed}. ` : "";
    const rested = isTold ? spent : `One hour. ${spent}Short-rest features recovered. `;
    journal(state, "Short rest", `${rested}HP ${hp.cur}/${hp.max}.`);
  });
}

function takeShortRest(hour: Hour, count: number): unknown {
  const state = get();
  const { character } = state;
  // The dialog's upper limit dates from when it was opened, so the count is held against the dice
  // the hero has now. Fractions and NaN fail the integer test.
  if (!Number.isInteger(count) || count < 0 || count > character.hitDice.cur) {
    throw new Refusal("Choose a whole number of available Hit Dice.");
  }
  if (isDead(state)) throw new Refusal("A dead hero cannot take a short rest.");
  // With nothing to throw, a new rest is written at once with 0 spent and 0 healed, while a told
  // one has nothing left to write.
  if (!count) return hour.isTold ? undefined : finishShortRest(hour, activeId(state), 0, 0);
  // Taken before the throw, so the bonus added on writing is the one that the label shows.
  const con = mod(character.abilities.CON);
  // The expression leaves CON out, as in 3d8, because healedBy must floor each die by itself.
  return throwDice({
    options: {
      expr: `${count}${dieOf(character)}`,
      label: `Short rest — raw Hit Dice; CON ${signed(con)} per die`,
    },
    accept({ dice }) {
      if (dice.length !== count) {
        throw new Refusal("Hit Dice could not be read. Nothing was spent.");
      }
    },
    write({ dice }, heroId) {
      const faces = dice.map(({ value }) => value);
      finishShortRest(hour, heroId, count, healedBy(faces, con));
    },
  });
}

/** Asks how many Hit Dice the hero at the keyboard spends. */
function askForDice(hour: Hour): void {
  const { character } = get();
  const { hp, hitDice, abilities } = character;
  const heals = `1${dieOf(character)} ${signed(mod(abilities.CON))}`;
  const recovers = hour.isTold
    ? ""
    : "Recovers features that refresh on a short rest (Second Wind, Action Surge). ";
  form({
    title: hour.isTold ? "After the short rest" : "Short rest (1 hour)",
    help: `${recovers}You can spend Hit Dice to heal: each heals ${heals}. HP ${hp.cur}/${hp.max} · Hit Dice ${hitDice.cur}/${hitDice.max}`,
    fields: [
      {
        key: "dice",
        label: "Hit Dice to spend",
        type: "number",
        default: hour.isTold ? 1 : 0,
        step: 1,
        most: hitDice.cur,
      },
    ],
    submit: hour.isTold ? "Roll Hit Dice" : "Take short rest",
    onSave: ({ dice }) => takeShortRest(hour, num(dice)),
  });
}

/** An hour's rest, in which Hit Dice may be spent. */
export const shortRest = (): void => askForDice({ isTold: false });

/** The Hit Dice of a short rest that the tale has told. */
export const hitDice = (): void => askForDice({ isTold: true });

const clock = ({ meta: { day, time } }: CampaignState): string => `Day ${day} ${time}`;

/**
 * Where needs are tracked, the ration goes through consume as food; otherwise it is just taken off
 * the stock, one piece, with the meal as the reason.
 */
function eat(state: CampaignState, itemId: string): void {
  if (hasNeeds(state)) {
    consume(state, activeId(state), itemId, "food");
    return;
  }
  const evidence = "Meal with long rest";
  material(state, { itemId, qty: -1, reason: "Consumed", project: "Meal", evidence });
}

function takeLongRest(ate: boolean): void {
  // Tested again, because the campaign may have moved on while the dialog was open.
  const issue = restIssue(get());
  if (issue) throw new Refusal(issue);
  // Looked for anew: another window or the story may have taken the last one.
  const food = ate ? rations(get()) : undefined;
  if (ate && !food) {
    throw new Refusal("No unreserved carried ration is available. Nothing changed.");
  }
  commit("Long rest complete", (state) => {
    // Read before the rest moves the clock, so that the journal can show both ends of the night.
    const from = clock(state);
    rest(state, { ate });
    // Eaten after the rest, as the dialog promises, and within the same commit, so the rest and
    // the meal are recorded together.
    if (food) eat(state, food.id);
    const text = `${from} → ${clock(state)}. Rest completed for ${state.character.name}.`;
    journal(state, "Long rest", food ? `${text} One ration eaten.` : text);
  });
}

/** A night's rest of the hero at the keyboard. */
export function longRest(): void {
  const state = get();
  const issue = restIssue(state);
  if (issue) {
    toast(issue, "bad");
    return;
  }
  // Serves the label and the tick box alone: with none left the box is off and unticked. The
  // ration itself is looked up on saving.
  const left = rations(state)?.available ?? 0;
  form({
    title: "Long rest (8 hours)",
    help: "Restores this hero’s HP, rest-based features and half their Hit Dice. The clock advances 8 hours. Eating consumes one carried ration after the rest and replenishes the optional food meter.",
    fields: [
      {
        key: "ate",
        label: `Eat one ration (${left} available and carried)`,
        type: "check",
        full: true,
        default: left >= 1,
        isOff: left < 1,
      },
    ],
    submit: "Rest 8 hours",
    onSave: ({ ate }) => takeLongRest(ate),
  });
}
