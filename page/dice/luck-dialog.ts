/*
 * Turns the counts from `luck` into a dialog. `showLuck` reads the open campaign, and each hero
 * found becomes a card with a verdict, a bar for each face and a line of figures. Nothing is kept
 * between openings, so the numbers are worked out afresh each time.
 */
import { html, type Markup } from "../basics/markup";
import { get } from "../campaign/live/open";
import { modal } from "../kit/dialogs";
import { empty } from "../kit/pieces";
import { type Luck, luck, type Verdict } from "./luck";

/**
 * About 1 in 40 follows from the range in `luck`: some 95 of 100 fair averages fall inside it,
 * which leaves 2.5 of 100 on either side.
 */
const VERDICTS: Readonly<Record<Verdict, string>> = {
  few: "Not enough plain rolls yet to judge (20 or more).",
  normal: "Normal luck: a fair d20 lands in this range over this many rolls.",
  low: "An unlucky run: lower than usual, which happens to about 1 player in 40 over this many rolls. The dice are still fair; streaks are part of real randomness.",
  high: "A lucky run: higher than usual (about 1 player in 40 gets this). Enjoy it.",
};

/**
 * A hero with only paired rolls has no average, and gets a dash.
 */
const decimal = (value: number | null): string => value?.toFixed(1) ?? "—";
const times = (count: number, word: string): string => `${count} ${word}${count === 1 ? "" : "s"}`;

function bars({ name, counts }: Luck): Markup {
  // At least 1, so that the heights never divide by zero. With a highest count of 4, a face that
  // came up once gets 25%.
  const most = Math.max(1, ...counts);
  return html`
    <ol class="luck-bars" aria-label="How often each face came up for ${name}">${counts
      .slice(1)
      .map((count, index) => {
        const words = `${index + 1}: ${times(count, "time")}`;
        return html`<li title="${words}"><i style="height:${Math.round((100 * count) / most)}%"></i><span aria-hidden="true">${index + 1}</span><span class="unseen">${words}</span></li>`;
      })}</ol>`;
}

function figures({ plain, avg, low, high, counts, adv, dis }: Luck): Markup {
  // The range appears from 20 plain rolls on, the same number from which `judged` gives a verdict
  // other than "few".
  const fair = plain >= 20 && ` (a fair die: ${decimal(low)} to ${decimal(high)})`;
  return html`
    <p class="figures">Plain rolls average ${decimal(avg)} over ${plain}${fair}. Natural 20s: ${counts[20]} · natural 1s: ${counts[1]}.
    ${adv + dis > 0 && `With disadvantage: ${dis} · with advantage: ${adv} (they keep the lower / higher of two dice, so they're counted apart).`}</p>`;
}

const card = (own: Luck): Markup => html`
  <section class="luck">
    <h3>${own.name}</h3>
    <small>${times(own.n, "d20 roll")}</small>
    <p class="verdict ${own.verdict}">${VERDICTS[own.verdict]}</p>
    ${bars(own)}
    ${figures(own)}
  </section>`;

/** Shows players who doubt the dice how they fell. */
export function showLuck(): void {
  const found = luck(get());
  modal({
    title: "Dice luck",
    wide: true,
    guard: false,
    body: html`
      <p>Every die is decided by your computer's secure random number generator (the same kind used for passwords); each face of a d20 is exactly as likely as any other. The 3D die is then turned to show that number. Below: every d20 rolled for the story in this campaign.</p>
      ${found.length ? found.map(card) : empty("No story rolls yet in this campaign.")}`,
    actions: [{ label: "Close", primary: true }],
  });
}
