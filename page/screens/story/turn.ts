import { html, type Markup } from "../../basics/markup";
import type { CampaignState, PlayerTurn, Turn } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { color } from "../../rules/party/colors";
import { hero } from "../../rules/party/model";
import { heading } from "./heading";
import { words } from "./prose";
import { reply } from "./reply";

const mark = (words: string, look = ""): Markup => html`<p class="turn mark ${look}">${words}</p>`;

function note({ text }: Turn): Markup {
  const told = text.replace(/^\[TABLE NOTE\]\s*/, "").split(". ")[0]!;
  return mark(`${told.replace(/\.$/, "")}.`);
}

function move(turn: PlayerTurn, state: CampaignState): Markup {
  const { system, text, heroId, heroName, player } = turn;
  if (system) {
    return text.startsWith("[START]")
      ? mark("— The tale begins —", "begins")
      : mark("— continue —");
  }
  const row = heroId ? hero(state, heroId) : undefined;
  const own = row && html` style="--hero: ${color(row.color)}"`;
  const speaker = heroName ? `${heroName}${player ? ` (${player})` : ""}` : "You";
  return html`
    <article class="turn move"${own}>
      ${heading(speaker, turn)}
      ${words(turn)}
    </article>`;
}

/** "Perception: 17 (1d20+5) vs DC 15 — success": the total is what the eye looks for. */
function rolled(line: string): Markup {
  const [, label, total, rest] = /^(.*?: )(-?\d+)( .*)?$/s.exec(line) ?? [];
  return total ? html`<span>${label}<b>${total}</b>${rest}</span>` : html`<span>${line}</span>`;
}

function rolls({ text }: Turn): Markup {
  const lines = text.replace(/^\[ROLL(?: RESULTS|S MADE IN THE APP)\]\s*/, "").split(" · ");
  return html`
    <p class="turn rolled" title="Rolled by the app — verified">
      ${icon("dice")}<span class="lines">${lines.map(rolled)}</span><small>${icon("check")}app roll</small>
    </p>`;
}

/** One turn of the story; the newest reply can be written again. */
export function turnHTML(turn: Turn, state: CampaignState, isNewest = false): Markup {
  switch (turn.role) {
    case "note":
      return note(turn);
    case "player":
      return move(turn, state);
    case "roll":
      return rolls(turn);
    default:
      return reply(turn, state, isNewest);
  }
}
