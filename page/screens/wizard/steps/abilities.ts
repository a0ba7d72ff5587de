import { type Drawable, html, type Markup } from "../../../basics/markup";
import { ABILITIES, ABILITY_NAMES, signed } from "../../../campaign/figures/skills";
import type { Ability } from "../../../campaign/record";
import { tag } from "../../../kit/pieces";
import type { Answers, HeroForm, Method } from "../answers";
import { edits } from "../controls";
import { madeFrom, type Score, scoresOf, speciesLabel, startingPoints } from "../hero";
import { tick } from "../pieces";
import { isDealt, LEAST_BOUGHT, MOST_BOUGHT, POINTS, pointsSpent } from "../scores";
import type { Step } from "./step";

const METHODS: Readonly<Record<Method, string>> = {
  standard: "Standard array",
  point: "Point buy",
  roll: "Roll 4d6",
  manual: "Manual",
};

const HINTS: Readonly<Record<Ability, string>> = {
  STR: "Might, melee",
  DEX: "Agility, aim, AC",
  CON: "Toughness, HP",
  INT: "Knowledge, wizards",
  WIS: "Senses, clerics",
  CHA: "Presence, bards",
};

function methods({ method }: HeroForm): Markup {
  return html`
    <div class="choices" role="radiogroup" aria-label="How the scores are made">${Object.entries(
      METHODS,
    ).map(
      ([value, label]) => html`
        <label class="btn"><input type="radio" name="ability-method" value="${value}" ${edits("hero", "method")}${value === method && html` checked`}>${label}</label>`,
    )}</div>`;
}

function tools(hero: HeroForm): Markup {
  const left = POINTS - pointsSpent(hero);
  const tone = left < 0 ? "bad" : left === 0 ? "good" : "gold";
  return html`
    <div class="row">
      ${methods(hero)}
      ${isDealt(hero) && html`<button type="button" class="btn small" data-act="bestFit">Best fit for a ${madeFrom(hero).cls.name}</button>`}
      ${hero.method === "roll" && html`<button type="button" class="btn small" data-act="rollAgain">Roll again</button>`}
      ${hero.method === "point" && tag(`${left} of ${POINTS} points left`, tone)}
      ${tick("Add species bonuses", edits("hero", "applySpecies"), hero.applySpecies)}
    </div>`;
}

function budget(hero: HeroForm): Drawable {
  if (hero.method === "manual") {
    return html`<b>Manual:</b> type any score from 3 to 20 for each ability (for example from your own dice or book).`;
  }
  if (hero.method === "point") {
    const spent = pointsSpent(hero);
    return `${POINTS} points to spend · ${spent} spent · ${POINTS - spent} left. Every score starts at 8; raising it costs 1 point a step up to 13, then 2 points for 14 and 15.`;
  }
  const pool = hero.pool.toSorted((one, other) => other - one);
  return `Your six numbers: ${pool.join(", ")}, each used once. Pick a number for an ability and the ability that had it takes your old number.`;
}

/** How the player changes the score, by the method. */
function control(hero: HeroForm, ability: Ability): Markup {
  const picked = hero.scores[ability];
  const name = ABILITY_NAMES[ability];
  const field = html`data-field="score" data-ability="${ability}" aria-label="${name}"`;
  if (isDealt(hero)) {
    const numbers = [...new Set(hero.pool)].toSorted((one, other) => other - one);
    return html`<select ${field}>${numbers.map((one) => html`<option value="${one}"${one === picked && html` selected`}>${one}</option>`)}</select>`;
  }
  if (hero.method === "manual") {
    return html`<input type="number" min="3" max="20" value="${picked}" ${field}>`;
  }
  const step = (by: 1 | -1, isOff: boolean): Markup => html`
    <button type="button" class="btn small" data-act="buy" data-ability="${ability}" data-step="${by}" aria-label="${by < 0 ? "Lower" : "Raise"} ${name}"${isOff && html` disabled`}>${by < 0 ? "−" : "+"}</button>`;
  return html`<span class="score-steps">${step(-1, picked <= LEAST_BOUGHT)}<b>${picked}</b>${step(1, picked >= MOST_BOUGHT)}</span>`;
}

interface Card {
  ability: Ability;
  score: Score;
  /** What was added to the picked number, in words. */
  parts: readonly string[];
  isSave: boolean;
  isSwapped: boolean;
}

function card(hero: HeroForm, { ability, score, parts, isSave, isSwapped }: Card): Markup {
  const { final, modifier } = score;
  const name = ABILITY_NAMES[ability];
  const tip = [`Final score ${final}: what you picked`, ...parts].join(", ");
  const sum = parts.length
    ? `${hero.scores[ability]} ${parts.join(" ")} = ${final}`
    : `${final} as picked`;
  return html`
    <section class="ability-card ${isSwapped && "swapped"}" aria-label="${name}">
      <h4>${name}${isSave && html` <span title="Saving throw">★</span>`}</h4>
      <div>
        <p title="${tip}. Modifier ${signed(modifier)}: added to every roll with ${ability}."><b>${final}</b> (${signed(modifier)})</p>
        ${control(hero, ability)}
      </div>
      <small>${HINTS[ability]}<br><span class="faint">${sum} · ${signed(modifier)} to rolls</span></small>
    </section>`;
}

function cards({ hero, swap }: Answers): Markup[] {
  const made = madeFrom(hero);
  const scores = scoresOf(hero, made);
  return ABILITIES.map((ability) => {
    const score = scores[ability];
    const parts = [
      score.bonus && `${signed(score.bonus)} ${speciesLabel(made)}`,
      score.penalty && `${signed(score.penalty)} drawback`,
    ].filter((part) => typeof part === "string");
    const isSave = made.cls.row.saves.includes(ability);
    const isSwapped = ability === swap?.a || ability === swap?.b;
    return card(hero, { ability, score, parts, isSave, isSwapped });
  });
}

export const abilities: Step = {
  title: "Abilities",
  isHeros: true,
  about({ hero }) {
    const { hp, initiative } = startingPoints(hero);
    return html`
      <div class="book-figures">
        <p><b>${hp}</b><small>HP at level 1</small></p><p><b>${signed(initiative)}</b><small>Initiative</small></p>
      </div>
      <div class="wide-only">
        <p class="book-words">Six abilities describe your hero. Your class's main ability is marked ★ (saving throws) — put your best score there.</p>
        <p class="muted"><b>Reading the numbers:</b> the big number is the final score: what you picked plus the species bonus minus any drawback. The number in brackets is the modifier: +0 for 10 and 11, one more for every 2 points above and one less for every 2 below.</p>
      </div>`;
  },
  draw(answers) {
    const { hero, swap } = answers;
    return html`
      ${tools(hero)}
      <p class="muted">${budget(hero)}</p>
      ${swap && html`<p role="status"><b>${swap.a} took ${swap.va}, so ${swap.b} got ${swap.a}'s old ${swap.vb}.</b></p>`}
      <div class="ability-cards">${cards(answers)}</div>`;
  },
  check: ({ hero }) =>
    hero.method === "point" &&
    pointsSpent(hero) > POINTS && {
      text: "Too many points spent — lower a score",
      at: ".ability-card [data-act=buy]:not(:disabled)",
    },
};
