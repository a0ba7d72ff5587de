/*
 * Gathers what the hero's plate shows and hands it to heroPlate: portrait, hit point actions,
 * dials, death saves, rests, conditions and inspiration. Nothing is changed here; buttons only
 * carry data-act names and values that the page's click tables act on. The smaller functions each
 * prepare one part, and several return false or an empty object when their part does not apply,
 * which plate can spread or print without further checks.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { CONDITIONS, EXHAUSTION, isDead, speedOf } from "../../campaign/figures/conditions";
import { deathRule } from "../../campaign/figures/defaults";
import type { Figures } from "../../campaign/figures/derive";
import { passivePerception, signed } from "../../campaign/figures/skills";
import type { CampaignState, HeroSheet } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { icon } from "../../kit/icons";
import {
  type Action,
  counter,
  type Dial,
  type HeroPlate,
  heroPlate,
  switchChip,
  switchChips,
} from "../../kit/shared";
import { activeId } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { glance } from "../party/glance";

const PORTRAIT = 128;

/**
 * The name given as act must be a key in the page's click tables, or the press finds no handler.
 */
const flow = (act: string, label: string, picture: Parameters<typeof icon>[0]): Action => ({
  label: html`${icon(picture)}${label}`,
  press: html`data-act="${act}"`,
});

/**
 * Initiative is the only dial that can be pressed. The hit dice unit joins maximum and die, so 3
 * left of 5 with a d10 reads 3 and "/ 5d10".
 */
function figuresOf(state: CampaignState, { prof }: Figures): Dial[] {
  const { ac, initiative, hitDice, hitDie } = state.character;
  return [
    { label: "AC", figure: ac, isLarge: true },
    { label: "Initiative", figure: signed(initiative), press: html`data-act="init"` },
    { label: "Speed", figure: speedOf(state.character), unit: "ft" },
    { label: "Proficiency", figure: signed(prof) },
    { label: "Hit Dice", figure: hitDice.cur, unit: `/ ${hitDice.max}${hitDie}` },
    { label: "Passive Perc.", figure: passivePerception(state) },
  ];
}

/** What holds the hero back now: a press ends it, or says how long it lasts. */
function held({ conditions, conditionNotes = {} }: HeroSheet): Markup | false {
  // With no condition held there is no list at all, so the plate keeps no empty space for it.
  if (!conditions.length) return false;
  // Stable is a plain tag without a press to end it, though its duration can still be noted. The
  // other names use the same cond press as the chips in the conditions box.
  return html`
    <ul class="held">${conditions.map(
      (name) => html`
        <li>${name === "Stable" ? html`<span class="tag good">${name}</span>` : switchChip({ label: name, isOn: true, isBad: true, press: html`data-act="cond" data-name="${name}"` })}
          <button type="button" class="text-press held-note" data-act="condNote" data-name="${name}" title="How long ${name} lasts">${conditionNotes[name] || html`<span class="unseen">no duration noted</span>Duration…`}</button></li>`,
    )}</ul>`;
}

/**
 * Effects add up by level: level 2 lists the first two entries of EXHAUSTION, level 0 the line
 * about being rested.
 */
function exhausted({ exhaustion }: HeroSheet): Markup {
  const level = num(exhaustion);
  return html`
    <div class="exhaustion">
      ${counter({
        name: "Exhaustion",
        value: level,
        less: html`data-act="exh" data-step="-1"`,
        more: html`data-act="exh" data-step="1"`,
      })}
      <p><span class="exhaustion-word">Exhaustion</span> ${level ? EXHAUSTION.slice(0, level).join(" · ") : "Rested and fresh. A long rest with food removes one level."}</p>
    </div>`;
}

function conditions(sheet: HeroSheet): Markup {
  // Exhaustion has levels, so it gets the counter and not an on and off chip.
  const names = CONDITIONS.filter((name) => name !== "Exhaustion");
  const chips = names.map((name) => ({
    label: name,
    isOn: sheet.conditions.includes(name),
    isBad: true,
    press: html`data-act="cond" data-name="${name}"`,
  }));
  // The counter moves with the level: it sits in this folded box at 0 and in the open part of the
  // plate above 0. The test here and the one in below must stay opposites, or it would show twice
  // or not at all.
  const isTired = num(sheet.exhaustion) > 0;
  return html`
    <details class="conditions" data-box="conditions"><summary>Conditions</summary>
      ${switchChips("Conditions", chips)}${!isTired && exhausted(sheet)}
    </details>`;
}

/**
 * The words describe the current state, and a press flips it through toggleInspiration.
 */
function inspiration({ inspiration: isOn }: HeroSheet): Markup {
  const words = isOn
    ? "Spend it on the Story tab (✦ Inspiration next to Roll) for advantage on one roll."
    : "The Game Master awards it for great roleplay. Click to set it by hand.";
  const label = isOn ? "✦ Inspired" : "Not inspired";
  return switchChip({ label, isOn: !!isOn, press: html`data-act="insp" title="${words}"` });
}

function below(sheet: HeroSheet): Markup {
  return html`
    <div class="plate-actions">
      <button type="button" class="btn" data-act="short">${icon("sun")}Short rest</button>
      <button type="button" class="btn" data-act="long">${icon("moon")}Long rest</button>
    </div>
    ${held(sheet)}${num(sheet.exhaustion) > 0 && exhausted(sheet)}
    <div class="moods">${inspiration(sheet)}${conditions(sheet)}</div>`;
}

/** Only at 0 hit points: the saves push in, right under the bar. */
function fallen(state: CampaignState): Pick<HeroPlate, "saves" | "markSave" | "saveActions"> {
  const { hp, deathSaves } = state.character;
  // Above 0 hit points the empty object adds no keys to the plate, so neither saves nor their
  // buttons appear.
  if (num(hp.cur) !== 0) return {};
  // The look is added to what flow returns, which sets only the label and the press.
  const roll: Action = { ...flow("rollds", "Roll death save", "dice"), look: "ember" };
  const rest: Action = {
    label: deathRule(state) === "respawn" ? "Defeated" : "Fallen",
    press: html`data-act="defeat"`,
    look: "ghost",
  };
  // A dead hero has nothing left to roll for, so only the button for the defeat remains.
  return {
    saves: deathSaves,
    // The kind and the place from 0 are what the ds handler passes to the actions' markSave.
    markSave: (kind, place) => html`data-act="ds" data-kind="${kind}" data-k="${place}"`,
    saveActions: isDead(state) ? [rest] : [roll, rest],
  };
}

/** The hero's lantern: what is left of them. */
export function plate(state: CampaignState, figures: Figures): Markup {
  const { character } = state;
  const hero = glance(state, activeId(state));
  // Without a hero to show, the plate is left blank, and the code after this can count on one.
  if (!hero) return html``;
  // Needs both a portrait painter and a mode other than imagination. Otherwise the spread below
  // adds neither the picture nor its edit hook.
  const isPainted = TW.portrait && prefs.get().mode !== "imagination";
  return heroPlate({
    hero,
    ...(isPainted && {
      picture: TW.portrait!.svg(character, PORTRAIT),
      editPicture: html`data-portrait-edit`,
    }),
    actions: [
      flow("dmg", "Damage", "minus"),
      flow("heal", "Heal", "plus"),
      flow("temp", "Temp HP", "shield"),
    ],
    ...fallen(state),
    figures: figuresOf(state, figures),
    below: below(character),
  });
}
