import { type Drawable, html, type Markup } from "../../basics/markup";
import { tag } from "../pieces";
import { type Points, points, pointsBar } from "./gauge";
import { type Action, actionButton, unseen } from "./press";

export type TurnState = "acting" | "down" | "defeated" | "";

export interface TurnRow extends Points {
  id: string;
  name: string;
  isFoe: boolean;
  initiative: number | null;
  ac: number;
  state: TurnState;
  /** "Attack it": shown where the row has no state to tell. */
  action?: Action;
  /** What the row opens: its notes, amount, Dmg, Heal. */
  tools?: Drawable;
  isOpen?: boolean;
}

const STATES: Record<Exclude<TurnState, "">, Markup> = {
  acting: tag("Acting", "gold"),
  down: tag("Down", "bad"),
  defeated: tag("Defeated", "muted"),
};

/** Letters that stand on two lines at the most. */
const LONG = 24;

/** One who fights: initiative, name over the bar, armor class, hit points, one button or state. */
export function turnRow(row: TurnRow): Markup {
  const { id, name, isFoe, initiative, ac, state, action, tools, isOpen } = row;
  const line = html`
    <span class="initiative">${unseen("Initiative")}${initiative ?? "–"}</span>
    <span class="fighter ${name.length > LONG && "long"}"><b>${name}</b>${pointsBar(row)}</span>
    <span class="fighter-ac">AC <b>${ac}</b></span>${points(row)}`;
  const end = state
    ? STATES[state]
    : action && actionButton({ look: "outline", ...action }, "small");
  return html`
    <div class="turn-row ${isFoe ? "foe" : "friend"} ${state}" data-turn="${id}"${state === "acting" && html` aria-current="true"`}>
      ${
        tools
          ? html`<details data-box="turn-${id}"${isOpen && html` open`}><summary>${line}</summary><div class="turn-tools">${tools}</div></details>`
          : html`<div class="turn-line">${line}</div>`
      }
      ${end && html`<span class="turn-action">${end}</span>`}
    </div>`;
}

export function turnRows(rows: readonly TurnRow[]): Markup {
  return html`<div class="turn-rows">${rows.map(turnRow)}</div>`;
}
