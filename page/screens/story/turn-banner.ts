import { html, type Markup } from "../../basics/markup";
import type { CampaignState, HeroSheet } from "../../campaign/record";
import { gm } from "../../master";
import type { Called, WhoseTurn } from "../../master/whose-turn";
import { color } from "../../rules/party/colors";
import { activeId, hero, on, view } from "../../rules/party/model";
import { TW } from "../../tw";

const NOBODYS = "#c8aa6e";
const PICTURE = 64;
const MOST_WAITING = 4;
const WAITING_LENGTH = 70;

/** Whose move it is, in words. */
interface Call {
  headline: string;
  below?: string;
  /** The hero whose picture and colour the banner takes. */
  shown?: Called;
  isMine?: boolean;
}

const labelOf = ({ name, player }: Called): string =>
  player && player !== name ? `${name} (${player})` : name;

/** The hero that this app plays. */
const mine = (state: CampaignState): string | undefined =>
  TW.coop?.role === "guest" ? TW.coop.heroId : activeId(state);

type CallFor<Kind extends WhoseTurn["kind"]> = (
  turn: Extract<WhoseTurn, { kind: Kind }>,
  isMe: (hero: Called | undefined) => boolean,
) => Call;

const rollOwed: CallFor<"roll"> = ({ heroes, what }, isMe) => {
  const isMine = heroes.some(isMe);
  const who = isMine ? "Your roll" : `${heroes.map(labelOf).join(" & ")} to roll`;
  return {
    headline: what ? `${who}: ${what}` : who,
    below: isMine ? "Press Roll on the request above." : "Waiting for their dice.",
    shown: heroes[0],
    isMine,
  };
};

const heroToMove: CallFor<"turn" | "addressed"> = ({ kind, heroes: [shown] }, isMe) => {
  const isMine = isMe(shown);
  return {
    headline: isMine || !shown ? "Your move" : `${labelOf(shown)}'s move`,
    below: kind === "turn" ? "Taking turns." : "The Game Master spoke to them last.",
    shown,
    isMine,
  };
};

const inFight: CallFor<"combat"> = ({ round, heroes: [shown] }, isMe) => {
  const isMine = isMe(shown);
  const whose = isMine || !shown ? "your" : `${labelOf(shown)}'s`;
  return { headline: `Round ${round} · ${whose} turn`, shown, isMine };
};

function callOf(state: CampaignState): Call {
  const { coop } = TW;
  if (coop?.role === "guest" && coop.hostLost) {
    const below = "Waiting for their app to come back. Friends → Leave takes you home.";
    return { headline: "Lost the host…", below };
  }
  if (gm.busy) {
    const below = "Type your next move now: it goes in right after.";
    return { headline: "The Game Master is answering…", below };
  }
  const turn = gm.whoseTurn(state);
  const me = mine(state);
  const isMe = (called: Called | undefined): boolean => called?.id === me;
  switch (turn.kind) {
    case "roll":
      return rollOwed(turn, isMe);
    case "combat":
      return inFight(turn, isMe);
    case "combat-foe":
      return {
        headline: `Round ${turn.round} · ${turn.foe}'s turn`,
        below: "The Game Master acts for them.",
      };
    case "anyone":
      return {
        headline: "Anyone can act",
        below: coop?.role === "guest" ? `You play ${coop.heroName || "your hero"}.` : "",
      };
    default:
      return heroToMove(turn, isMe);
  }
}

/** Who is typing at the other devices of the table. */
export function typingLine(names: readonly string[]): string {
  if (names.length > 2) return "Several people are typing…";
  if (!names.length) return "";
  return `${names.join(" and ")} ${names.length > 1 ? "are" : "is"} typing…`;
}

function waitingMoves(state: CampaignState): readonly string[] {
  const short = (words: string): string => words.slice(0, WAITING_LENGTH);
  if (TW.coop?.role === "guest") return (TW.coop.waiting ?? []).map(short);
  return gm.queue.map(({ by, heroId, text }) => {
    const row = heroId ? hero(state, heroId) : undefined;
    return `${by || view(state, row?.id ?? activeId(state)).character.name}: ${short(text)}`;
  });
}

function tools(state: CampaignState): Markup {
  const { party, coop } = TW;
  const isTicked = state.party?.takeTurns && html` checked`;
  const takeTurns = html`
    <label class="check" title="After each Game Master reply, the next hero who is here gets the keyboard">
      <input type="checkbox" data-turns data-field="takeTurns"${isTicked}>Take turns
    </label>`;
  return html`<div class="tools">${party?.chips?.(state)}${coop?.role !== "guest" && takeTurns}</div>`;
}

/** The sheet whose picture is shown: a roll may be owed by somebody outside the party. */
function sheetOf(state: CampaignState, { id }: Called): HeroSheet | undefined {
  if (id === null) return state.character;
  return hero(state, id) && view(state, id).character;
}

/**
 * Whose move it is, over the typing box of a party or a table of friends. Who plays alone sees
 * only their waiting moves: the typing box has let go of them.
 */
export function turnBanner(state: CampaignState): Markup {
  const role = TW.coop?.role;
  const waiting = waitingMoves(state)
    .slice(0, MOST_WAITING)
    .map((line) => html`<p class="faint">Waiting · ${line}</p>`);
  if (!on(state) && !role) return html`${waiting}`;
  const { headline, below, shown, isMine } = callOf(state);
  const sheet = shown && sheetOf(state, shown);
  const row = shown?.id ? hero(state, shown.id) : undefined;
  return html`
    <div class="turn-banner ${isMine && "mine"}" style="--hero: ${row ? color(row.color) : NOBODYS}" role="status">
      ${sheet && TW.portrait?.badge(sheet, PICTURE)}
      <div>
        <b>${headline}</b>
        ${below && html`<p>${below}</p>`}
        ${role && html`<p data-typing>${typingLine(TW.coop?.typingNow?.() ?? [])}</p>`}
        ${waiting}
      </div>
      ${on(state) && tools(state)}
    </div>`;
}
