/*
 * Draws the panels of the progression screen: one for the built-in skill and one for a skill track
 * of the campaign's own. Both show a gauge towards the next level above a list of milestones, and
 * share placeOf to mark how far the heroes have come. The built-in panel reads XP and bonus from
 * the rows of a table, while a track's XP thresholds are worked out by trackXpFor.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import { smithTrack, type TrackState, trackXpFor } from "../../campaign/figures/tracks";
import type { CampaignState, TrackLevelRow } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { t } from "../../kit/pieces";
import { gauge } from "../../kit/shared";
import { xpOf } from "./words";

/** What the campaign calls its built-in skill, such as Smithing or Trade. */
export const trackLabel = ({ campaign }: CampaignState): string =>
  campaign.labels.track || "Smithing";

/** The built-in levels; none where a skill track of the campaign's own stands for them. */
export function builtInLevels(state: CampaignState): readonly TrackLevelRow[] {
  // With an empty list here, builtInTrack draws nothing, so the same skill does not appear in two
  // panels.
  return smithTrack(state) ? [] : state.progression.smithLevels;
}

/**
 * Gives the CSS class of a row. At level 7, milestones at 5 and 10 are "reached" and "locked", and
 * none is "current".
 */
const placeOf = (level: number, now: number): string =>
  level < now ? "reached" : level === now ? "current" : "locked";

export function builtInTrack(state: CampaignState, { smith, smithXP }: Figures): Markup | false {
  const rows = builtInLevels(state);
  // False stands for no panel, so a caller must be ready for a value that is not Markup.
  if (!rows.length) return false;
  const label = trackLabel(state);
  // At the top level there is no next row: the gauge then shows the XP without a goal, and
  // "Mastery" as its note.
  const { level, next, toNext, pct } = smith;
  return html`
    <section class="panel"><header><h2 class="eyebrow">${label} · Level ${level}</h2></header>
      <div class="skill-gauge">${gauge({
        value: pct,
        most: 1,
        figure: html`<span class="unseen">${label} XP </span>${xpOf(smithXP)}`,
        unit: next ? `/ ${xpOf(next.xp)} XP` : "XP",
        note: next ? `${xpOf(toNext)} XP to level ${next.level} — ${next.unlock}` : "Mastery",
      })}</div>
      <p class="level-strip">${rows.map((row) => html`<span class="${placeOf(row.level, level)}" title="Lv ${row.level}: ${row.unlock}">${row.level}</span>`)}</p>
      <ol class="milestones">${rows.map(
        (row) =>
          html`<li class="${placeOf(row.level, level)}"><b>${row.level}</b><span>${t(row.unlock)}</span><small>${xpOf(row.xp)} XP<br>+${row.bonus}</small></li>`,
      )}</ol>
    </section>`;
}

function missing({ next, toNext, upcoming }: TrackState): string {
  if (!next) return "Top level reached";
  // Without an upcoming milestone this holds no text, and the ?? below puts an empty string in its
  // place; otherwise the word "undefined" or "null" would be shown.
  const milestone = upcoming && ` · next milestone at level ${upcoming.level}: ${upcoming.unlock}`;
  return `${xpOf(toNext)} XP to level ${next}${milestone ?? ""}`;
}

export function skillTrack(one: TrackState): Markup {
  const { track, xp, level, next, nextXp, pct } = one;
  const { id, name, max, base, step, milestones } = track;
  // A step of 0 means that levels cost the same, so the footer says "100" and not "100 + 0 ×
  // (level − 1)".
  const growth = step ? ` + ${step} × (level − 1)` : "";
  return html`
    <section class="panel"><header><h2 class="eyebrow">${name} · Level ${level}<button type="button" class="btn ghost icon-only" data-act="editTrack" data-track="${id}" title="Change the ${name} track">${icon("edit")}</button></h2></header>
      <div class="skill-gauge">${gauge({
        value: pct,
        most: 1,
        figure: html`<span class="unseen">${name} XP </span>${xpOf(xp)}`,
        unit: next ? `/ ${xpOf(nextXp)} XP` : "XP",
        note: missing(one),
      })}</div>
      ${
        milestones.length > 0
          ? html`<ol class="milestones">${milestones.map(
              (row) =>
                html`<li class="${placeOf(row.level, level)}"><b>${row.level}</b><span>${t(row.unlock)}</span><small>${xpOf(trackXpFor(track, row.level))} XP</small></li>`,
            )}</ol>`
          : html`<p class="muted">No milestones written yet: the Game Master adds them as you level, or add your own with the edit button.</p>`
      }
      <p class="muted">Levels 1–${max} · XP for each level: ${base}${growth} · level ${max} at ${xpOf(trackXpFor(track, max))} XP</p>
    </section>`;
}
