import { html } from "../../basics/markup";
import { sameName } from "../../basics/texts";
import { get } from "../../campaign/live/open";
import { draw } from "../../kit/draw";
import { list } from "../../rules/heroes/list";
import { SILENCE, type Typing } from "./typing";

/** What the others at the table are typing, as this screen shows it. */
let shown: Typing = SILENCE;
/** This player's own name at the table: nobody reads their own words twice. */
let own = "";

export const setOwnName = (name: string): void => {
  own = name;
};

export const typingNow = (): readonly string[] =>
  shown.names.filter((name) => !sameName(name, own));

export const draftsNow = (): Map<string, string> =>
  new Map([...shown.drafts].filter(([name, words]) => words && !sameName(name, own)));

/** Friends are known by their hero's colour. */
function colorOf(player: string): string {
  const heroes = list(get());
  const theirs = heroes.find(
    (hero) => sameName(hero.player, player) || sameName(hero.name, player),
  );
  return theirs?.color ?? "var(--label)";
}

function typingWords(names: readonly string[]): string {
  const [first, second, third] = names;
  if (third) return "Several people are typing…";
  if (second) return `${first} and ${second} are typing…`;
  return first ? `${first} is typing…` : "";
}

function drawTyping(): void {
  const names = typingNow();
  const drafts = draftsNow();
  const line = document.querySelector<HTMLElement>("[data-typing]");
  // The drafts tell already who types.
  if (line) line.textContent = drafts.size ? "" : typingWords(names);
  const box = document.querySelector<HTMLElement>("[data-typing-drafts]");
  if (!box) return;
  const rows = [...drafts].map(
    ([name, words]) =>
      html`<p style="--hero: ${colorOf(name)}"><b>${name}</b> ${words}${names.includes(name) && "…"}</p>`,
  );
  draw(box, html`${rows}`);
  box.hidden = !rows.length;
}

export function showTyping(typing: Typing = shown): void {
  shown = typing;
  drawTyping();
}
