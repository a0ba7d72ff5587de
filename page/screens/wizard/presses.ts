import { num } from "../../basics/numbers";
import type { Ability } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { toast } from "../../kit/notices";
import { PERSONA } from "../../rules/creation/persona";
import { PRESETS } from "../../rules/creation/presets";
import { TW } from "../../tw";
import { type Answers, hasHero } from "./answers";
import { toggle } from "./chips";
import { follow, write } from "./controls";
import { createCampaign, quickStart, takeReadyMade } from "./creating";
import { previewHero } from "./faces";
import { assign, buy, deal, enter, isDealt, rollPool } from "./scores";
import { STEPS } from "./steps";

const READY_MS = 6000;

export interface Wizard {
  answers: Answers;
  close(): void;
  redraw(): void;
  /** Shows another page from its top. */
  turn(): void;
  /** Scrolls to a control, when the page has it. */
  show(selector: string): HTMLElement | null;
  /** Goes to the control that the page still waits for. */
  goTo(selector: string): void;
}

/** The page before or after; without a hero the pages about them are left out. */
function neighbour(answers: Answers, by: 1 | -1): number {
  let step = answers.step + by;
  while (STEPS[step]?.isHeros && !hasHero(answers)) step += by;
  return step;
}

function next(wizard: Wizard): void {
  const { answers, close, turn, goTo } = wizard;
  const lack = STEPS[answers.step]!.check?.(answers);
  if (lack) {
    toast(lack.text, "bad");
    goTo(lack.at);
    return;
  }
  if (answers.step === STEPS.length - 1) {
    createCampaign(answers, close);
    return;
  }
  // A campaign without any module would get its preset's: the pages to come must know.
  if (!answers.modules.length) answers.modules = PRESETS[answers.preset].modules;
  answers.step = neighbour(answers, 1);
  turn();
}

function suggest({ hero }: Answers, line: keyof typeof PERSONA): void {
  const others = PERSONA[line].filter((text) => text !== hero[line]);
  hero[line] = others[Math.floor(Math.random() * others.length)]!;
}

function designPortrait({ answers: { hero }, redraw }: Wizard): void {
  TW.portrait?.edit?.({
    character: previewHero(hero),
    title: `${hero.name.trim() || "Your hero"} — portrait`,
    onSave(look) {
      hero.portrait = look;
      redraw();
    },
  });
}

export function clicksOf(wizard: Wizard): ClickTable {
  const { answers, close, redraw, turn } = wizard;
  const { hero } = answers;
  return {
    playNow() {
      try {
        quickStart(answers, close);
      } finally {
        // What could not be created waits on the last page.
        turn();
      }
    },
    next: () => next(wizard),
    back() {
      if (answers.step === 0) return close();
      answers.step = neighbour(answers, -1);
      turn();
    },
    readyMade({ index }) {
      const label = takeReadyMade(answers, num(index));
      redraw();
      const text = `${label} ready — give your hero a name, then Next. Every step is filled in.`;
      toast(text, "good", { ms: READY_MS });
    },
    showAll() {
      answers.showsAll = true;
      redraw();
    },
    toggle({ row = "", value = "" }) {
      toggle(hero, row, value);
      redraw();
    },
    buy({ ability, step }) {
      if (!buy(hero, ability as Ability, num(step))) toast("Not enough points left", "bad");
      redraw();
    },
    bestFit() {
      deal(answers);
      redraw();
    },
    rollAgain() {
      rollPool(answers);
      redraw();
    },
    suggest({ line }) {
      suggest(answers, line as keyof typeof PERSONA);
      redraw();
    },
    portrait: () => designPortrait(wizard),
  };
}

/** Every letter is kept at once, without a redraw: a word typed just before Next is never lost. */
export const typingIn = ({ answers }: Wizard): FieldTable => ({
  answer: (value, data) => write(answers, value, data),
});

/** The forms of a kind that isn't in the list: they lie below it, often out of sight. */
const OWN_KIND = ":is([data-record=class], [data-record=species], [data-record=mixed])";

export function choicesOf({ answers, redraw, show }: Wizard): FieldTable {
  const { hero } = answers;
  return {
    answer(value, data) {
      write(answers, value, data);
      follow(answers, data);
      redraw();
      if (data.key === "cls" || data.key === "species") show(OWN_KIND);
    },
    module(isOn, { value = "" }) {
      const others = answers.modules.filter((id) => id !== value);
      answers.modules = isOn ? [...others, value] : others;
      redraw();
    },
    score(value, data, control) {
      const ability = data.ability as Ability;
      if (isDealt(hero)) assign(answers, ability, num(value));
      else enter(hero, ability, value);
      // The box that was typed in keeps its text through a redraw.
      control.value = String(hero.scores[ability]);
      redraw();
    },
  };
}
