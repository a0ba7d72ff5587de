import { isRecord } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { remembered } from "../../campaign/live/open";
import type { CampaignState, Change, ChangeKind, GameMasterTurn } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { type Action, changeLines, questionLine } from "../../kit/shared";
import { gm } from "../../master";
import { ownSteps } from "../../master/own-steps";
import { needsRepair } from "../../master/recording/unrepaired";
import { list } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { canSpeak } from "../../voice/shown/narrator";
import { changesOf, toldWarnings } from "./changes";
import { heading } from "./heading";
import { spaced } from "./in-words";
import { lore } from "./lore";
import { proposals } from "./proposals";
import { words } from "./prose";

const speakButton = (id: string): Markup => html`
  <button type="button" class="btn ghost small" data-act="speak" data-t="${id}"
    title="Read this aloud" aria-label="Read this aloud">${icon("play")}</button>`;

const rewriteButton = html`
  <button type="button" class="btn ghost small" data-act="retry"
    title="Write this reply again" aria-label="Write this reply again">${icon("undo")}</button>`;

const ONES_OWN: readonly ChangeKind[] = ["gold", "xp", "item"];

/** Where several players have a hero, what the acting one got is told with the name, as theirs is. */
function withOwner(turn: GameMasterTurn, state: CampaignState): Change[] {
  const all = changesOf(turn);
  // A redraw asks it for each of a hundred replies.
  const party = remembered(state, "the party of the tale", () => (on(state) ? list(state) : []));
  const players = party.filter(({ companion }) => !companion);
  const owner = players.find(({ id }) => id === turn.heroId);
  if (!owner || players.length < 2) return all;
  return all.map((one) => {
    const isNamed = party.some(({ name }) => one.words?.startsWith(`${name}: `));
    if (!one.words || isNamed || !ONES_OWN.includes(one.kind)) return one;
    return { ...one, text: [owner.name, one.text].filter(Boolean).join(": ") };
  });
}

/** What reached the sheet; the newest reply's changes can be taken back on the spot. */
function changes(turn: GameMasterTurn, state: CampaignState, isNewest: boolean): Markup | false {
  const all = withOwner(turn, state);
  const undo: Action = {
    label: "Undo",
    press: html`data-undo title="Take back what the Game Master changed last"`,
  };
  return all.length > 0 && changeLines(all, isNewest && ownSteps(turn.id) > 0 ? undo : undefined);
}

/** What the app has refused for good can only be ignored. */
function pending(turn: GameMasterTurn): Markup | false {
  const { id, pending, refused } = turn;
  // They are being asked for again: ignored now, they would be lost a moment before they come.
  if (!isRecord(pending) || needsRepair(turn)) return false;
  const of = html`data-t="${id}"`;
  const apply: Action = { label: "Apply", look: "primary", press: html`data-act="apply" ${of}` };
  const ignore: Action = { label: "Ignore", press: html`data-act="dismiss" ${of}` };
  const keys = Object.keys(pending).map(spaced).join(", ");
  return questionLine({
    text: html`<b>${refused ? "Changes not recorded" : "Changes waiting"}</b> ${keys}`,
    answers: refused ? [ignore] : [apply, ignore],
  });
}

/** The Game Master's turn: the story first, and under it what it changed and what it asks. */
export function reply(turn: GameMasterTurn, state: CampaignState, isNewest: boolean): Markup {
  const buttons = [
    canSpeak() && speakButton(turn.id),
    isNewest && gm.canRewrite(turn) && rewriteButton,
  ];
  return html`
    <article class="turn reply">
      ${heading(turn.practice ? "Practice" : "Game Master", turn, buttons)}
      <div class="story">${words(turn, lore(state))}</div>
      <div class="reply-foot">
        ${changes(turn, state, isNewest)}
        ${pending(turn)}
        ${proposals(turn)}
        ${toldWarnings(turn).map((warning) => html`<p class="warning">⚠ ${warning}</p>`)}
      </div>
    </article>`;
}
