/*
 * Draws the character's levels as a road, with a gauge of XP above it and level notes below. The
 * current level from the figures splits the level table into three stretches: those behind, those
 * near and those far ahead, of which the outer two are folded away. A single function draws the
 * entry for a level in all three, so a row looks the same whether folded or open.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState, LevelRow } from "../../campaign/record";
import { t } from "../../kit/pieces";
import { gauge } from "../../kit/shared";
import { levels } from "../../rules/levels";
import { xpOf } from "./words";

/** How many levels ahead lie open. */
const AHEAD = 5;

/** What every level gives alike is told for the next one only. */
const ALIKE = /^\+\d+ max HP/;

function step(state: CampaignState, { level, xp }: LevelRow, now: number): Markup {
  // Splits the rewards by `ALIKE`, so that "+7 max HP" lands in the first list and a class feature
  // in the second.
  const all = levels.rewards(state.character, level, state.features);
  const [alike, own] = [
    all.filter((one) => ALIKE.test(one)),
    all.filter((one) => !ALIKE.test(one)),
  ];
  // With `now` at 5, level 4 is reached, 5 is current, 6 is next and 7 onwards are locked.
  const place =
    level === now ? "current" : level < now ? "reached" : level === now + 1 ? "next" : "locked";
  // A level with nothing of its own shows the common gains instead of an empty line. The small
  // print below then stays away, or the next level would say them twice.
  const words = own.length ? own : alike;
  return html`
    <li class="level ${place}"><b>${level}</b>
      <p>${words.join(" · ")}${place === "next" && own.length > 0 && html`<small>${alike.join(" · ")}</small>`}</p>
      <span>${xpOf(xp)} XP${place === "current" && html`<em>Current</em>`}${place === "reached" && html`<small>Reached</small>`}</span></li>`;
}

function folded(key: string, rows: readonly LevelRow[], draw: (row: LevelRow) => Markup): Markup {
  // The heading takes its range from the two ends, so the rows must come in ascending order.
  const [first, last] = [rows[0], rows.at(-1)];
  if (!first || !last) return html``;
  // Both names point to the same object when there is one row, which is then drawn open: a fold
  // would save no space.
  if (first === last) return draw(first);
  return html`
    <li class="levels-fold"><details data-box="levels-${key}"><summary>Levels ${first.level}–${last.level}${key === "behind" && html` <small>reached</small>`}</summary>
      <ol class="road">${rows.map(draw)}</ol></details></li>`;
}

/** Lanterns along a road: one burns, the next one waits. */
function road(state: CampaignState, now: number): Markup {
  const { charLevels } = state.progression;
  const draw = (row: LevelRow): Markup => step(state, row, now);
  // The three filters have to meet without gap or overlap. With `now` at 3, levels 1 and 2 are
  // behind, 3 to 8 lie open and 9 onwards are ahead.
  const isNear = ({ level }: LevelRow): boolean => level >= now && level <= now + AHEAD;
  return html`
    <ol class="road">
      ${folded(
        "behind",
        charLevels.filter(({ level }) => level < now),
        draw,
      )}
      ${charLevels.filter(isNear).map(draw)}
      ${folded(
        "ahead",
        charLevels.filter(({ level }) => level > now + AHEAD),
        draw,
      )}
    </ol>`;
}

/**
 * Asks for a next level first, as the other two lines need its number. A `toNext` of 0 or less
 * means the XP is there while the level shown hasn't moved up yet.
 */
function missing({ char }: Figures): Markup {
  if (!char.next) return html`Thresholds beyond this level not designed yet`;
  if (char.toNext > 0) return html`<b>${xpOf(char.toNext)} XP</b> to level ${char.next.level}`;
  return html`<strong class="warn">Level ${char.next.level} reached — update HP and features</strong>`;
}

export function characterLevels(state: CampaignState, figures: Figures): Markup {
  const { char, charXP } = figures;
  // Notes with an empty `k` are left out, and if none remain the heading goes too.
  const notes = state.progression.notes.filter(({ k }) => k);
  return html`
    <section class="panel"><header><h2 class="eyebrow">Character · Level ${char.level}</h2></header>
      <div class="xp-gauge">${gauge({
        value: char.pct,
        most: 1,
        figure: html`<span class="unseen">Character XP </span>${xpOf(charXP)}`,
        unit: char.next ? `/ ${xpOf(char.next.xp)} XP` : "XP",
        note: missing(figures),
      })}</div>
      ${road(state, char.level)}
      ${!levels.classOf(state.character) && html`<p class="muted">Your class is custom, so the Game Master picks its feature at each level. HP, proficiency and ability-score gains follow the classic rules.</p>`}
      ${
        notes.length > 0 &&
        html`<h3 class="eyebrow">Level notes</h3><div class="cards">${notes.map(({ k, v }) => html`<div class="card"><b>${t(k)}</b><p>${t(v)}</p></div>`)}</div>`
      }
    </section>`;
}
