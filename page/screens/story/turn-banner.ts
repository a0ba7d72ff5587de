import { type Drawable, html, type Markup, nothing } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { type Action, actionButton, call, type Face } from "../../kit/shared";
import { shortName } from "../../kit/shared/hero";
import { gm } from "../../master";
import type { Called, WhoseTurn } from "../../master/whose-turn";
import { list } from "../../rules/heroes/list";
import { activeId, hero, on, view } from "../../rules/heroes/model";
import { isPlayedElsewhere } from "../../rules/party/keyboard";
import { TW } from "../../tw";
import { glance } from "../party/glance";
import { play } from "../party/offers";
import { isShared, takeTurns } from "./turn-taking";

const NOBODYS = "#c8aa6e";
const MOST_WAITING = 4;
const WAITING_LENGTH = 70;

/** Whose move it is, in words. */
interface Whose {
  headline: string;
  /** The headline where there is little room. */
  short?: string;
  below?: string;
  /** The hero whose picture and colour the banner takes. */
  shown?: Called;
  /** That hero's move can only be made once they have the keyboard. */
  isMove?: true;
  /** What the Game Master proposes is for a friend at another device. */
  isTheirs?: boolean;
}

const NOBODY: Whose = { headline: "" };

const labelOf = ({ name, player }: Called): string =>
  player && player !== name ? `${name} (${player})` : name;

/** The hero that this app plays. */
const mine = (state: CampaignState): string | undefined =>
  TW.coop?.role === "guest" ? TW.coop.heroId : activeId(state);

type CallFor<Kind extends WhoseTurn["kind"]> = (
  turn: Extract<WhoseTurn, { kind: Kind }>,
  isMe: (hero: Called | undefined) => boolean,
) => Whose;

const rollOwed: CallFor<"roll"> = ({ heroes, what }, isMe) => {
  const isMine = heroes.some(isMe);
  const who = isMine ? "Your roll" : `${heroes.map(labelOf).join(" & ")} to roll`;
  return {
    headline: what ? `${who}: ${what}` : who,
    short: who,
    below: isMine ? "Press Roll on the request above." : "Waiting for their dice.",
    shown: heroes.find(isMe) ?? heroes[0],
  };
};

const heroToMove: CallFor<"turn" | "addressed"> = ({ kind, heroes: [shown] }, isMe) => {
  const isMine = isMe(shown);
  return {
    headline: isMine || !shown ? "Your move" : `${labelOf(shown)}'s move`,
    below: kind === "turn" ? "Taking turns." : "The Game Master spoke to them last.",
    shown,
    isMove: true,
    isTheirs: kind === "turn" && isPlayedElsewhere(shown?.id),
  };
};

const inFight: CallFor<"combat"> = ({ round, heroes: [shown] }, isMe) => {
  const isMine = isMe(shown);
  const whose = isMine || !shown ? "your" : `${labelOf(shown)}'s`;
  const isTheirs = isPlayedElsewhere(shown?.id);
  return { headline: `Round ${round} · ${whose} turn`, shown, isMove: true, isTheirs };
};

function callOf(state: CampaignState): Whose {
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
      if (!coop?.role && !isShared(state)) return NOBODY;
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

/** A roll may be owed by somebody outside the party. */
function faceOf(state: CampaignState, { id, name }: Called): Face {
  return (id !== null && glance(state, id)) || { name, color: NOBODYS };
}

/**
 * Hands the keyboard to the hero whose move it is: what is typed or chosen now would be done by
 * the one who has it.
 */
function keyboardFor(state: CampaignState, { shown, isMove }: Whose): Markup | false {
  const next = isMove && !TW.coop?.role && list(state).find(({ id }) => id === shown?.id);
  if (!next || next.active || next.away || next.companion) return false;
  return actionButton({ ...play(next), label: `Play ${shortName(next.name)}` }, "small");
}

/** What the moment asks of the player: it stands beside whose move it is. */
export interface Asked {
  rolls?: Drawable;
  choices?: readonly Action[];
  /** Ends the reply that is being written. */
  stop?: Drawable;
}

/**
 * Whose move it is, over the typing box of a party or a table of friends, and what is before
 * them. Who plays alone needs no name and no picture of their own.
 */
export function turnBanner(state: CampaignState, asked: Asked = {}): Markup {
  // Nobody would hear a choice or a roll: the way home is told in their place.
  const { rolls, choices: proposed = [], stop } = TW.coop?.hostLost ? {} : asked;
  const role = TW.coop?.role;
  const isTable = on(state) || !!role;
  const waiting = waitingMoves(state)
    .slice(0, MOST_WAITING)
    .map((line) => html`<p class="waiting">Waiting · ${line}</p>`);
  const alert = TW.alertWord?.(state);
  const whose = isTable || gm.busy ? callOf(state) : NOBODY;
  const choices = whose.isTheirs ? [] : proposed;
  const isFree = !rolls && !choices.length;
  const isCalled = isTable || !isFree || !!stop || waiting.length > 0 || !!alert;
  if (!isCalled && !prefs.get().ai.suggestions) return nothing;
  const { headline, short, below, shown } = whose;
  const tools = [keyboardFor(state, whose), takeTurns(state)].filter(Boolean);
  const typing = role && typingLine(TW.coop?.typingNow?.() ?? []);
  return call({
    ...(shown && { face: faceOf(state, shown) }),
    headline: short ?? headline,
    words: [headline, below].filter(Boolean).join(headline.endsWith("…") ? " " : ". "),
    below: tools.length > 0 && tools,
    aside: alert,
    body: html`
      ${rolls}
      ${role && html`<p data-typing>${typing}</p>`}
      ${(waiting.length > 0 || (isFree && below)) && html`<div class="call-words">${isFree && below && html`<p>${below}</p>`}${waiting}</div>`}
      ${stop}`,
    choices,
  });
}
