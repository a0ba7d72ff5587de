/*
 * Builds the card that sums up the tale for somebody who returns to it. resumeCard first asks
 * whether a card is due: enough turns, an idle Game Master, not hidden for this campaign, and a
 * long enough gap. Only then does it gather the text and the facts. The text is the beginning of
 * the Game Master's summary or, without one, the end of the latest replies, because the newest
 * events stand last there. Nothing is stored here: hiding is read from the shared `memory`, under
 * the campaign's id.
 */
import { html, type Markup } from "../../basics/markup";
import { jobWord } from "../../campaign/figures/defaults";
import { statusTone } from "../../campaign/figures/tones";
import type { CampaignState } from "../../campaign/record";
import { type IconName, icon } from "../../kit/icons";
import { gm } from "../../master";
import { list } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { memory } from "./memory";
import { curly } from "./typeset";

/**
 * In milliseconds, as `last.at` and `now` are: two hours.
 */
const RESUME_AFTER = 7_200_000;
const FEWEST_TURNS = 3;
const HOUR = 3_600_000;

const flat = (text: string): string => text.replace(/\s+/g, " ").trim();

/** The beginning of a text, up to the end of a sentence where one is near. */
export function startOf(text: string, length: number): string {
  // Flattened before it is measured, so that line breaks and indents don't use up the length.
  const all = flat(text);
  if (all.length <= length) return all;
  const start = all.slice(0, length);
  // A mark counts only with a space after it, and one that isn't found gives -1. With a length of
  // 520 the sentence must end beyond 260; otherwise too much would be lost, and the cut is made at
  // a word, with an ellipsis.
  const end = Math.max(...[". ", "! ", "? "].map((mark) => start.lastIndexOf(mark)));
  return end > length / 2 ? start.slice(0, end + 1) : `${start.replace(/\s+\S*$/, "")}…`;
}

/** The end of a text, from the beginning of a sentence where one is near. */
export function endOf(text: string, length: number): string {
  const all = flat(text);
  if (all.length <= length) return all;
  const end = all.slice(-length);
  // Finds the first sentence that starts inside the piece: a mark, a space, then a capital or an
  // opening quote. The `+ 2` below skips mark and space. If that start lies in the later half,
  // only the first, probably broken, word goes.
  const begins = end.search(/[.!?]\s(?=[A-Z"“])/);
  return begins >= 0 && begins < length / 2
    ? end.slice(begins + 2)
    : `…${end.replace(/^\S*\s+/, "")}`;
}

const counted = (count: number, word: string): string =>
  `${count} ${word}${count === 1 ? "" : "s"}`;

/** How long ago that is; nothing while the evening goes on. */
function ageOf(gap: number): string | undefined {
  // Measured before rounding: 1.98 hours would otherwise round to 2 and bring the card too early.
  // Days are counted from the gap itself, not from the rounded hours.
  if (gap < RESUME_AFTER) return undefined;
  const hours = Math.round(gap / HOUR);
  return hours < 24 ? counted(hours, "hour") : counted(Math.round(gap / HOUR / 24), "day");
}

function soFar(state: CampaignState): string {
  const summary = gm.memory(state);
  if (summary) return startOf(summary, 520);
  // Filtered before it is sliced, so the player's turns and rolls don't take up the three places.
  const replies = state.saga.turns.filter(({ role }) => role === "gm").slice(-3);
  const told = replies.map(({ text }) => text.replace(/[*_#>]/g, "")).join(" ");
  return endOf(told, 380);
}

function facts(state: CampaignState): Markup[] {
  const { meta, character, contracts } = state;
  const { location, day, time } = meta;
  const { name, hp } = character;
  // A job counts as open by the tone of its status, so a change in statusTone also changes this
  // number.
  const open = contracts.filter(({ status }) => ["warn", "info"].includes(statusTone(status)));
  const { one, many } = jobWord(state);
  const present = on(state) ? list(state).filter((hero) => !hero.away && hero.present) : [];
  const told: [IconName, string][] = [
    ["map", `${location || "Somewhere"} · Day ${day}, ${time}`],
    ["heart", `${name} ${hp.cur}/${hp.max} HP`],
  ];
  if (open.length) {
    told.push(["scroll", `${open.length} open ${(open.length === 1 ? one : many).toLowerCase()}`]);
  }
  // One name alone is left out; the list is for a party.
  if (present.length > 1) told.push(["user", present.map((hero) => hero.name).join(", ")]);
  return told.map(([picture, words]) => html`<span>${icon(picture)}${words}</span>`);
}

/** Greets a player who comes back after a while. */
export function resumeCard(state: CampaignState, now = Date.now()): Markup | false {
  const { turns } = state.saga;
  const last = turns.at(-1);
  // An empty tale has no last turn, and a turn without a time gives no age; both end here.
  if (turns.length < FEWEST_TURNS || !last?.at || gm.busy) return false;
  if (memory.resumeHidden === state.campaign.id) return false;
  const age = ageOf(now - last.at);
  if (!age) return false;
  const text = soFar(state);
  return html`
    <section class="resume-card">
      <header><b>Previously…</b><small>Last played ${age} ago</small></header>
      ${text && html`<p class="resume-text">${curly(text)}</p>`}
      <div class="resume-facts">${facts(state)}</div>
      <div class="row">
        <button type="button" class="btn small" data-act="recap">${icon("book")}Ask the GM for a recap</button>
        <button type="button" class="btn small ghost" data-act="resumeHide">Hide</button>
      </div>
    </section>`;
}
