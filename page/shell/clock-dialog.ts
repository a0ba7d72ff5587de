/*
 * Shows the campaign clock in a dialog and moves it by a quick step, by custom minutes, or to a
 * given day and time. All three end in `apply`, which reads the form and makes a single commit, so
 * the clock and its journal note are one step. Input that can't be used is thrown as a `Refusal`
 * from inside that commit.
 */
import { html } from "../basics/markup";
import { num } from "../basics/numbers";
import { Refusal } from "../basics/refusal";
import { advance, fmtDuration, fmtTime, parseTime } from "../campaign/figures/clock";
import { journal } from "../campaign/figures/journal";
import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { delegate } from "../kit/delegate";
import { modal } from "../kit/dialogs";
import { type FormField, fieldBlock, readFields } from "../kit/fields";
import { saveWithEnter } from "../kit/forms";
import { refuse } from "../kit/notices";
import { isPhone } from "../kit/phone";
import { TW } from "../tw";

const STEPS: readonly (readonly [label: string, minutes: number])[] = [
  ["+10 min", 10],
  ["+30 min", 30],
  ["+1 hr", 60],
  ["+2 hr", 120],
  ["+4 hr", 240],
  ["+8 hr", 480],
];

const FIELDS: readonly FormField[] = [
  { key: "minutes", label: "Custom minutes", type: "number", placeholder: "e.g. 45" },
  {
    key: "note",
    label: "What happened (optional journal note)",
    placeholder: "Walked to Bessa's shop",
  },
  { key: "day", label: "Or set day", type: "number" },
  { key: "time", label: "Set time", placeholder: "6:54 p.m." },
];

/**
 * Day and time are both checked before either is written, so a bad time can't leave a new day
 * behind. Writing through `fmtTime` turns 21:50 into “9:50 p.m.”.
 */
function setClock({ meta }: CampaignState, day: number, time: unknown): void {
  const minute = parseTime(time);
  if (!Number.isSafeInteger(day) || day < 1 || minute === null) {
    throw new Refusal("Enter a whole day of 1 or later and a valid time, such as 9:50 p.m.");
  }
  meta.day = day;
  meta.time = fmtTime(minute);
}

/** Moves the clock by the minutes, or sets it when there are none; false when that was refused. */
function apply(root: HTMLElement, minutes: number): boolean {
  const { note, day, time } = readFields(root, FIELDS, {});
  // Only the plus is added here, as `fmtDuration` brings its own minus: 45 gives “Clock +45 min”,
  // -90 gives “Clock -1 hr 30 min”.
  const label = minutes ? `${minutes > 0 ? "+" : ""}${fmtDuration(minutes)}` : "set";
  const done = commit(`Clock ${label}`, (state) => {
    // Minutes win over the day and time fields, which are filled in from the start and so can't
    // show what the player meant. With no minutes and the fields untouched the clock is set to
    // where it stood, and a note is still written.
    if (minutes) advance(state, minutes);
    else setClock(state, num(day), time);
    const { meta } = state;
    if (note) journal(state, `Day ${meta.day} ${meta.time}`, String(note));
    return true;
  });
  return done === true;
}

export function timeModal(): void {
  const { day, time } = get().meta;
  modal({
    title: "Campaign clock",
    body: html`
      <p>Now: <span class="clock-now">Day ${day}, ${time}</span></p>
      <h3 class="eyebrow">Advance</h3>
      <p class="row clock-steps">${STEPS.map(
        ([label, minutes]) =>
          html`<button type="button" class="btn" data-act="step" data-minutes="${minutes}">${label}</button>`,
      )}</p>
      <form class="form-grid">${FIELDS.map((field) => fieldBlock(field, { day, time }))}</form>`,
    actions: [
      { label: "Cancel" },
      {
        label: "Apply",
        primary: true,
        // Rounding comes before the choice in `apply`: 0.4 becomes 0, so the day and time fields
        // are used.
        onClick: (root) => apply(root, Math.round(num(readFields(root, FIELDS, {}).minutes))),
      },
    ],
    onMount(root, close) {
      saveWithEnter(root);
      // The first field would call up the keyboard, which covers the steps.
      if (isPhone() || matchMedia("(pointer: coarse)").matches) {
        root.querySelector<HTMLElement>(".clock-steps button")?.focus({ preventScroll: true });
      }
      // The steps aren't among the dialog's `actions`, so they close it themselves, and only when
      // `apply` returned true.
      delegate(root.querySelector<HTMLElement>(".clock-steps")!, {
        step({ minutes }) {
          try {
            if (apply(root, Number(minutes))) close();
          } catch (error) {
            refuse(error, "The clock could not be moved.");
          }
        },
      });
    },
  });
}

declare module "../tw" {
  interface Modules {
    timeModal(): void;
  }
}

TW.timeModal = timeModal;
