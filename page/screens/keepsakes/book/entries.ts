import { html, type Markup } from "../../../basics/markup";
import type { PlayerTurn, Turn } from "../../../campaign/record";
import { clean } from "../../../master/reply/split";
import { prose } from "../../story/prose";

/** Who speaks in a turn that doesn't say it: moves of old saves. */
type Speaker = string;

function move({ heroName, by, player, text }: PlayerTurn, first: Speaker): Markup {
  const name = heroName || by || first;
  return html`<section class="you"><b>${name}${player && ` (${player})`}</b>${prose(text)}</section>`;
}

const withoutTag = (text: string): string =>
  text.replace(/^\s*\[(?:ROLL RESULTS|ROLLS MADE IN THE APP|TABLE NOTE)\]\s*/, "");

/** What the book tells of a turn; nothing for one that only moves the program on. */
function entry(turn: Turn, first: Speaker): Markup | undefined {
  switch (turn.role) {
    case "gm":
      return html`<section class="gm">${prose(clean(turn.text))}</section>`;
    case "player":
      return turn.system ? undefined : move(turn, first);
    case "roll":
      return html`<p class="dice"><i>🎲</i> ${withoutTag(turn.text)}</p>`;
    case "note":
      return html`<p class="note">${withoutTag(turn.text)}</p>`;
    default:
      // A chapter that lies on another device has a role of its own.
      return undefined;
  }
}

/** The tale turn by turn, with a heading where a day begins. */
export function* entries(turns: readonly Turn[], first: Speaker): Generator<Markup> {
  let day: number | undefined;
  for (const turn of turns) {
    const told = entry(turn, first);
    if (!told) continue;
    if (turn.day && turn.day !== day) {
      day = turn.day;
      yield html`<h2 class="day">Day ${day}</h2>`;
    }
    yield told;
  }
}
