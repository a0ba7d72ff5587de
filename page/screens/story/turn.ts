/*
 * Turns one stored turn of the story into markup, by the role it carries. Notes and system moves
 * shrink to a single marked line, a player's move gets a heading and the hero's colour, and other
 * roles go to the Game Master's reply. Rolls are stored as text, so they are parsed back into
 * figures before they are drawn; the same parsing serves other code through `rollsOf`.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState, PlayerTurn, Turn } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { type RollLine, rollLines } from "../../kit/shared";
import { color } from "../../rules/heroes/colors";
import { hero } from "../../rules/heroes/model";
import { heading } from "./heading";
import { words } from "./prose";
import { reply } from "./reply";

const mark = (words: string, look = ""): Markup => html`<p class="turn mark ${look}">${words}</p>`;

/**
 * Keeps only the first sentence: "[TABLE NOTE] Ash left. Birch stays." becomes "Ash left". A
 * closing dot is taken off before one is added, so a note of one sentence does not end in two.
 */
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
  // The name and player are stored in the turn itself, so a move whose hero is not found keeps its
  // speaker and loses only the colour.
  const row = heroId ? hero(state, heroId) : undefined;
  const own = row && html` style="--hero: ${color(row.color)}"`;
  const speaker = heroName ? `${heroName}${player ? ` (${player})` : ""}` : "You";
  return html`
    <article class="turn move"${own}>
      ${heading(speaker, turn)}
      ${words(turn)}
    </article>`;
}

/** "Ash — Perception: 17 (1d20+5, d20 showed 12) vs DC 15 — success" */
const LINE =
  /^(?:(.{1,80}?) — )?(.*?): (-?\d+) \((.*?)(?:, d20 showed (\d+)(.*?))?\)(?: vs DC (-?\d+))?( —.*)?$/s;
/** The pattern would take minutes over the roll that a hostile file or a lost model names so. */
const LONGEST_LINE = 500;

/**
 * The example above gives who "Ash", what "Perception", total 17, sums "1d20+5 vs DC 15", natural
 * 12 and target 15. The captures are still text when tested, so a DC of "0" counts as present and
 * is kept as 0.
 */
function rolled(line: string): RollLine | undefined {
  if (line.length > LONGEST_LINE) return undefined;
  const [, who, what, total, dice, natural, lucky = "", target] = LINE.exec(line) ?? [];
  if (!what) return undefined;
  return {
    who,
    what,
    total: Number(total),
    sums: `${dice}${lucky}${target ? ` vs DC ${target}` : ""}`,
    natural: natural ? Number(natural) : null,
    target: target ? Number(target) : null,
    attack: /\battack\b/i.test(what),
  };
}

const linesOf = ({ text }: Turn): string[] =>
  text.replace(/^\[ROLL(?: RESULTS|S MADE IN THE APP)\]\s*/, "").split(" · ");

/** The rolls of a turn that can be read. */
export const rollsOf = (turn: Turn): RollLine[] =>
  linesOf(turn)
    .map(rolled)
    .filter((line) => line !== undefined);

function rolls(turn: Turn): Markup {
  const lines = linesOf(turn);
  // Lines that cannot be read are missing from `all`. If even one is, the whole turn is shown as
  // raw text, so that no roll vanishes from the story.
  const all = rollsOf(turn);
  return html`
    <div class="turn rolled" title="Rolled by the app — verified">
      ${
        all.length === lines.length
          ? rollLines(all, true)
          : html`<div class="roll-lines">${icon("dice")}<div>${lines.map((line) => html`<div class="roll-line">${line}</div>`)}</div></div>`
      }
    </div>`;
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
