/*
 * Shows the log of XP awards with search, filter and running totals, and lets a row be edited or
 * deleted. What is typed or picked goes into a small view memory, from which the rows are worked
 * out again at each drawing. A click on a row opens a form whose skill fields are flattened into
 * `track:` keys, and the writer folds them back into the award. Typing redraws the table by its
 * id, while a filter click asks for the whole screen.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { counted } from "../../basics/texts";
import { get } from "../../campaign/live/open";
import type { CampaignState, XpAward } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { icon } from "../../kit/icons";
import { vs } from "../../kit/memory";
import { empty, t } from "../../kit/pieces";
import { TW } from "../../tw";
import { builtInLevels, trackLabel } from "./tracks";
import { gained, xpOf } from "./words";

/**
 * Limits the rows drawn, not the rows worked out: totals and the count below the table take in the
 * rest.
 */
const MOST_ROWS = 200;

type Filter = "all" | "char" | "smith" | "skills";

/**
 * Handlers write straight into this object and the next drawing reads it, so the code counts on
 * `vs` giving the same one back for the same name.
 */
const memory = (): { q: string; track: Filter } => vs("progression", { q: "", track: "all" });

/**
 * Tests for "not zero", not "above zero", so awards that take XP away are found too. An edit that
 * sets a skill to 0 removes its key, and an award with no keys left drops out of "skills".
 */
const PASSES: Readonly<Record<Filter, (award: XpAward) => boolean>> = {
  all: () => true,
  char: ({ charXP }) => num(charXP) !== 0,
  smith: ({ smithXP }) => num(smithXP) !== 0,
  skills: ({ trackXP }) => Object.keys(trackXP ?? {}).length > 0,
};

/**
 * The totals are those reached with this award, not the sums of the whole log.
 */
interface Row {
  award: XpAward;
  smith: number;
  char: number;
}

/** Newest first; each total counts the older awards too, shown or not. */
function rowsOf({ xpLog }: CampaignState): Row[] {
  const { q, track } = memory();
  const wanted = q.toLowerCase();
  // Must run oldest first and before the filter. Awards of 50, 30 and -10 give totals of 50, 80
  // and 70, and a search that finds the second alone still shows 80.
  let [smith, char] = [0, 0];
  const rows = xpLog.map((award) => {
    smith = round(smith + num(award.smithXP));
    char = round(char + num(award.charXP));
    return { award, smith, char };
  });
  // `reverse` works in place, but on the new array from `map`, so the log keeps its order.
  return rows.reverse().filter(({ award }) => {
    if (!PASSES[track](award)) return false;
    const { id, activity, relatedId, notes } = award;
    // `join` turns a missing field into an empty string, so awards without notes can be searched
    // like the others.
    return !wanted || [id, activity, relatedId, notes].join(" ").toLowerCase().includes(wanted);
  });
}

function table(state: CampaignState): Markup {
  const { tracks } = state.progression;
  // Heading and rows test the same two conditions, this one and `tracks.length`. If one of them
  // changed alone, the cells would slip under the wrong headings.
  const hasSmith = builtInLevels(state).length > 0;
  const rows = rowsOf(state);
  if (!rows.length) return empty(state.xpLog.length ? "No awards match." : "No awards yet.");
  // An award can name a track that is no longer in the list; its id is then shown in place of the
  // name.
  const names = new Map(tracks.map(({ id, name }) => [id, name]));
  const skills = ({ trackXP = {} }: XpAward): string =>
    Object.entries(trackXP)
      .map(([id, xp]) => `${gained(num(xp)) || 0} ${names.get(id) ?? id}`)
      .join(" · ");
  return html`
    <div class="table-wrap"><table class="awards">
      <thead><tr><th>Event</th><th>Day</th><th>Activity</th>${hasSmith && html`<th class="figure">Smith</th>`}${tracks.length > 0 && html`<th>Skills</th>`}<th class="figure">Char</th><th class="figure">Totals</th><th>Notes</th></tr></thead>
      <tbody>${rows.slice(0, MOST_ROWS).map(
        ({ award, smith, char }) => html`
          <tr data-act="edit" data-id="${award.id}">
            <td class="muted">${award.id}</td><td>${award.day}</td>
            <td><b>${t(award.activity)}</b> <small>${award.relatedId}</small></td>
            ${hasSmith && html`<td class="figure">${gained(num(award.smithXP))}</td>`}
            ${tracks.length > 0 && html`<td>${skills(award)}</td>`}
            <td class="figure ${num(award.charXP) < 0 ? "loss" : "gain"}">${gained(num(award.charXP))}</td>
            <td class="figure muted">${hasSmith && `${xpOf(smith)} / `}${xpOf(char)}</td>
            <td>${t(award.notes)}</td>
          </tr>`,
      )}</tbody></table></div>
    ${rows.length > MOST_ROWS && html`<p class="muted">The newest ${MOST_ROWS} of ${rows.length}. Search for older ones.</p>`}`;
}

export function awardJournal(state: CampaignState): Markup {
  const { q, track } = memory();
  // A false label leaves its button out, so a campaign without such levels or tracks isn't offered
  // the filter.
  const filters: readonly (readonly [Filter, string | false])[] = [
    ["all", "All"],
    ["char", "Character"],
    ["smith", builtInLevels(state).length > 0 && trackLabel(state)],
    ["skills", state.progression.tracks.length > 0 && "Skills"],
  ];
  // `journalTyping` finds the table by the id `award-table`, so the two have to change together.
  return html`
    <section class="panel award-journal"><header><h2 class="eyebrow">Award journal <small>${counted(state.xpLog.length, "award")}</small></h2></header>
      <div class="journal-tools">
        <label class="search">${icon("search")}<input type="search" data-field="q" aria-label="Search awards" placeholder="Search awards…" value="${q}"></label>
        <div class="choices" role="group" aria-label="Show awards of">${filters.map(
          ([id, label]) =>
            label &&
            html`<button type="button" class="btn small ${id === track && "on"}" aria-pressed="${String(id === track)}" data-act="track" data-filter="${id}">${label}</button>`,
        )}</div>
      </div>
      <div id="award-table">${table(state)}</div>
    </section>`;
}

function editAward(id: string): void {
  const state = get();
  const award = state.xpLog.find((one) => one.id === id);
  if (!award) return;
  const { tracks, smithLevels } = state.progression;
  const label = `${trackLabel(state)} XP`;
  // The field for `smithXP` also appears without such levels if this award holds some, or the
  // amount could not be corrected here.
  const fields: FormField[] = [
    { key: "day", label: "Day", type: "number" },
    { key: "relatedId", label: "Related ID" },
    { key: "activity", label: "Activity", full: true },
    ...(smithLevels.length || num(award.smithXP)
      ? [{ key: "smithXP", label, type: "number" as const }]
      : []),
    { key: "charXP", label: "Character XP", type: "number" },
    ...tracks.map((one) => ({
      key: `track:${one.id}`,
      label: `${one.name} XP`,
      type: "number" as const,
    })),
    { key: "notes", label: "Notes", type: "textarea" },
  ];
  // The row is looked up by id in the state handed in, not taken from above. Deleting relies on
  // that: `indexOf` compares by identity and would give -1 for a copy, and `splice` would then
  // remove the last award.
  editRow(({ xpLog }) => xpLog.find((one) => one.id === id), {
    title: `Edit ${id}`,
    step: `${id} updated`,
    wide: true,
    fields,
    // Flattens the skill amounts for the form: `trackXP` of { fishing: 20 } becomes
    // "track:fishing": 20, and a track without an entry starts at 0.
    value: (row) => ({
      ...row,
      ...Object.fromEntries(tracks.map((one) => [`track:${one.id}`, num(row.trackXP?.[one.id])])),
    }),
    write: writeAward,
    remove: { step: `Deleted ${id}`, run: ({ xpLog }, row) => xpLog.splice(xpLog.indexOf(row), 1) },
  });
}

/**
 * Goes through the changed fields alone, so tracks the form didn't touch, or no longer lists, keep
 * their XP.
 */
function writeAward(award: XpAward, changed: Readonly<Record<string, unknown>>): void {
  for (const [key, given] of Object.entries(changed)) {
    const [, track] = /^track:(.+)$/s.exec(key) ?? [];
    if (!track) Object.assign(award, { [key]: given });
    else {
      // The old entry is taken out first and put back if the new amount isn't 0. With { fishing:
      // 20, cooking: 5 }, setting fishing to 0 leaves { cooking: 5 }.
      const { [track]: _old, ...others } = award.trackXP ?? {};
      award.trackXP = num(given) ? { ...others, [track]: num(given) } : others;
    }
  }
}

export const journalClicks: ClickTable = {
  edit: ({ id = "" }) => editAward(id),
  track: ({ filter = "all" }) => {
    // Written before the render is asked for, since the new drawing reads its filter from memory.
    memory().track = filter as Filter;
    TW.render?.();
  },
};

export const journalTyping: FieldTable = {
  q: (text) => {
    memory().q = String(text);
    const root = document.getElementById("award-table");
    // The table alone: the rest of the screen doesn't follow every letter.
    if (root) draw(root, table(get()));
  },
};
