/*
 * Draws the dice button and the tray, and turns presses and typing into rolls. What shows comes
 * from the shared `tray`, the campaign's rolls and the fields kept in `typed`; `mount` draws all
 * of it anew whenever one of these calls for it. Handlers mostly change the tray or start a roll
 * and leave the drawing to the listeners at the end. The first `mount` also sets up the listeners,
 * and later ones only redraw.
 */
import { html, type Markup } from "../basics/markup";
import type { RollMode } from "../campaign/figures/rolls";
import { signed } from "../campaign/figures/skills";
import { onChange } from "../campaign/live/events";
import { get } from "../campaign/live/open";
import type { RollRecord } from "../campaign/record/saga";
import { type ClickTable, delegate, type FieldTable, fields, once } from "../kit/delegate";
import { draw } from "../kit/draw";
import { icon } from "../kit/icons";
import { empty } from "../kit/pieces";
import { dieShape, rollPlates } from "../kit/shared";
import { cardMarkup } from "./card";
import { rnd } from "./chance";
import { nextRoll, quickRolls } from "./hero-rolls";
import { showLuck } from "./luck-dialog";
import { roll } from "./roll";
import { prepare } from "./three-d";
import { changeTray, onTray, setMode, tray } from "./tray";

const MODES: readonly (readonly [RollMode, string])[] = [
  ["dis", "Disadv."],
  ["normal", "Normal"],
  ["adv", "Advantage"],
];
/**
 * All but the last lack a count; the `die` handler puts the 1 in front.
 */
const DICE = ["d4", "d6", "d8", "d10", "d12", "d20", "d100", "2d6"];
const SHOWN_ROLLS = 12;
const SPIN_MS = 45;

/** What stands in the tray's fields. */
const typed = { expression: "", modifier: 0 };

/**
 * The mode itself serves as `data-act`, so each mode needs a handler of the same name in `clicks`.
 */
const modes = (): Markup => html`
  <div class="choices dice-modes">${MODES.map(
    ([mode, label]) =>
      html`<button type="button" class="btn ${mode === tray.mode && "on"}" data-act="${mode}" aria-pressed="${String(mode === tray.mode)}">${label}</button>`,
  )}</div>`;

/** Each die says what it will roll: the modifier stands on it. */
const die = (dice: string): Markup => html`
  <button type="button" class="btn" data-act="die" data-dice="${dice}">${dieShape(dice)}<span>${dice}${typed.modifier !== 0 && html`<b>${signed(typed.modifier)}</b>`}</span></button>`;

const quickDice = (): Markup => html`
  <div class="dice-quick">
    ${DICE.map(die)}
    <span class="dice-modifier" title="Modifier for the quick dice">
      <button type="button" class="btn" data-act="step" data-by="-1" aria-label="Lower the modifier">−</button>
      <input type="number" data-field="modifier" value="${typed.modifier}" aria-label="Modifier for the quick dice">
      <button type="button" class="btn" data-act="step" data-by="1" aria-label="Raise the modifier">+</button>
    </span>
  </div>`;

/**
 * The button has no type and so submits the form: Enter in the field clicks it too.
 */
const free = (): Markup => html`
  <form class="dice-free">
    <input data-field="expression" value="${typed.expression}" placeholder="e.g. 2d6+3 or 1d20+5" aria-label="Dice to roll" autocomplete="off" autocapitalize="off" spellcheck="false">
    <button class="btn" data-act="roll">Roll</button>
  </form>`;

/** The buttons carry a place in the list alone: names come from the campaign. */
function heroRolls(): Markup | false {
  // The list is asked for again at the press, and the index looked up in that newer list. If it
  // has become shorter, nothing is rolled.
  const plates = quickRolls().map(({ label, bonus }, index) => ({
    label,
    bonus,
    press: html`data-act="quick" data-index="${index}"`,
  }));
  return (
    plates.length > 0 &&
    html`<h3 class="eyebrow">Quick rolls</h3>${rollPlates("Quick rolls", plates)}`
  );
}

function next(): Markup | false {
  const roll = nextRoll(tray.card);
  return (
    !!roll &&
    html`<button type="button" class="btn ember dice-next" data-act="next">${dieShape(roll.label)}${roll.label}</button>`
  );
}

/**
 * Keyed by the natural roll. A record without one looks up 0, which has no mark.
 */
const MARKS = new Map([
  [20, " ★"],
  [1, " ✕"],
]);

/** Already written down, but the player hasn't seen the dice land. */
const isInTheAir = ({ at }: RollRecord): boolean =>
  !!tray.card?.rolling && Number(at) >= tray.card.at;

/**
 * While its dice are in the air a record shows "…" in place of its total and mark, so that the
 * history doesn't give the result away.
 */
function past(record: RollRecord): Markup {
  const { label, total, nat } = record;
  const result = isInTheAir(record) ? "…" : html`${total}${MARKS.get(nat ?? 0)}`;
  return html`<li><span>${label}</span><b>${result}</b></li>`;
}

function history(): Markup {
  const rolls = get().rolls.slice(0, SHOWN_ROLLS);
  return html`
    <div class="dice-past">
      <h3 class="eyebrow">History</h3>
      <button type="button" class="btn ghost small" data-act="luck" title="Every d20 your heroes rolled in the story, and whether the dice are fair">Dice luck</button>
    </div>
    ${rolls.length ? html`<ol class="list dice-history">${rolls.map(past)}</ol>` : empty("No rolls yet")}`;
}

/** Only the result stands, with what follows from it. */
const isAlone = (): boolean => !tray.open || tray.folded;

/** A press on the result that shows by itself opens the whole tray. */
const glance = (): Markup | false =>
  isAlone() && html` role="region" tabindex="-1" data-act="unfold"`;

/**
 * The section is hidden only when the tray is neither open nor glancing. A glance shows it while
 * `tray.open` is still false, and a folded tray is open but looks the same: both count as alone,
 * and a press on them unfolds the whole.
 */
const markup = (): Markup => html`
  <button type="button" class="dice-button" data-act="toggle" title="Dice roller (R)" aria-expanded="${String(tray.open)}">d20</button>
  <section class="dice-tray panel ${isAlone() && "glance"}" aria-label="Dice Tray"${glance()} ${!tray.open && !tray.glance && "hidden"}>
    <header>
      <h2>Dice Tray</h2>
      <button type="button" class="btn ghost small" data-act="toggle" title="Close">${icon("x")}</button>
    </header>
    <div class="dice-result">${cardMarkup(tray.card)}${next()}</div>
    ${modes()}
    ${quickDice()}
    ${free()}
    ${heroRolls()}
    ${history()}
  </section>`;

/**
 * The keys are the `data-act` values in the markup; renaming one means renaming both.
 */
const clicks: ClickTable = {
  toggle,
  unfold: () => changeTray({ open: true, glance: false, folded: false }),
  // Asks again at the press, since the card may have changed after the button was drawn.
  next: () => nextRoll(tray.card)?.roll(),
  quick: once(({ index }) => quickRolls()[Number(index)]?.roll()),
  luck: showLuck,
  dis: () => setMode("dis"),
  normal: () => setMode("normal"),
  adv: () => setMode("adv"),
  // `by` comes from an attribute as text: without `Number`, adding it would join strings. The
  // redraw puts the new modifier on the dice buttons.
  step: ({ by }) => {
    typed.modifier += Number(by);
    mount();
  },
  // With no modifier, "d20" becomes "1d20" and "2d6" stays as it is.
  die: ({ dice }) => {
    const modifier = typed.modifier ? signed(typed.modifier) : "";
    roll({ expr: `${dice === "2d6" ? "" : 1}${dice}${modifier}` });
  },
  roll: () => {
    const expr = typed.expression.trim();
    if (expr) roll({ expr });
  },
};

/**
 * What is typed must be kept here, because each redraw fills the fields from `typed`. The
 * expression shows nowhere else and needs no redraw; the modifier also stands on the dice.
 */
const typing: FieldTable = {
  expression: (value) => {
    typed.expression = String(value);
  },
  modifier: (value) => {
    typed.modifier = Number(value);
    mount();
  },
};

/** Damage that nobody rolls would lie over the next screen's buttons, and over Send, for ever. */
function glanceEnds(): void {
  // Dice still in the air keep their glance until a later call. An open tray stays open, as only
  // `glance` changes.
  if (tray.glance && !tray.card?.rolling) changeTray({ glance: false });
}

/**
 * Unset until the first `mount`, which takes that as the sign to build.
 */
let root: HTMLElement | undefined;
let spinner: ReturnType<typeof setInterval> | undefined;

/** Builds the dice button and the tray, or brings them up to date. */
export function mount(): void {
  // Once only: the listeners sit on `root` and the window, which outlast the redraws, so a second
  // set would answer each press twice.
  if (!root) {
    root = document.createElement("div");
    document.body.append(root);
    delegate(root, clicks);
    fields(root, typing, {});
    addEventListener("hashchange", glanceEnds);
    addEventListener("focusin", ({ target }) => {
      if (target instanceof HTMLTextAreaElement) glanceEnds();
    });
    // Not waited for, so the tray is drawn at once.
    void prepare();
  }
  // Drawing comes first, since `spin` looks for the rolling total in what was just drawn.
  draw(root, markup());
  spin(root);
}

/** Numbers run over the card while the dice are in the air. */
function spin(within: HTMLElement): void {
  // Each redraw starts over. Without this, timers would pile up, and the old one would go on
  // writing after the dice have landed.
  clearInterval(spinner);
  const total = within.querySelector(".dice-total.rolling");
  if (!total || !(tray.open || tray.glance)) return;
  spinner = setInterval(() => {
    total.textContent = String(rnd(20));
  }, SPIN_MS);
}

/**
 * Opening or closing by hand also ends a glance and a fold. `tray.open` is read again after the
 * change, so the focus moves only on closing, and then to the first button in `root`: the dice
 * button, which is always shown.
 */
export function toggle(): void {
  changeTray({ open: !tray.open, glance: false, folded: false });
  // The focus must not stay in what is no longer there.
  if (!tray.open && root?.contains(document.activeElement)) root.querySelector("button")?.focus();
}

// Any change of the tray redraws it, which is why the handlers that go through `changeTray` don't
// call `mount` themselves.
onTray(mount);
// Rolls, undo and another campaign change the history.
onChange(() => {
  // A closed tray shows no history, so campaign changes needn't redraw it.
  if (tray.open) mount();
});
