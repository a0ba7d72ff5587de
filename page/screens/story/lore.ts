import { esc, html, Markup } from "../../basics/markup";
import { literally } from "../../basics/texts";
import { get, remembered } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { modal } from "../../kit/dialogs";
import { tag } from "../../kit/pieces";
import { TW } from "../../tw";
import { curly } from "./typeset";

/** The names that the story knows, as one pattern; the same object as long as the names are. */
export interface Lore {
  pattern: RegExp;
  /** The contact's id by the name as it stands in markup. */
  ids: ReadonlyMap<string, string>;
}

const SHORTEST = 4;
const TITLES = ["the", "old", "lady", "lord", "sir", "captain", "master", "mistress"];

function namesOf(name: string): string[] {
  if (name.length < SHORTEST) return [];
  const [first = ""] = name.split(/\s+/);
  const isOwn = first.length >= SHORTEST && first !== name && !TITLES.includes(first.toLowerCase());
  return isOwn ? [name, first] : [name];
}

function loreOf({ story }: CampaignState): Lore | undefined {
  const ids = new Map<string, string>();
  for (const { id, name } of story.contacts) {
    for (const one of namesOf(name.trim())) {
      const said = esc(curly(one));
      // Of two with one name the earlier gets every link.
      if (!ids.has(said)) ids.set(said, id);
    }
  }
  if (!ids.size) return undefined;
  const names = [...ids.keys()].sort((one, other) => other.length - one.length);
  // Letters of every language bound a word. What follows a "&" is the name of a character.
  const pattern = `(?<![\\p{L}\\p{N}_&#])(?:${names.map(literally).join("|")})(?![\\p{L}\\p{N}_])`;
  return { pattern: new RegExp(pattern, "gu"), ids };
}

let known: { key: string; lore: Lore | undefined } = { key: "", lore: undefined };

/** The campaign's names; nothing where it knows nobody. */
export function lore(state: CampaignState): Lore | undefined {
  return remembered(state, "names in the story", () => {
    const key = state.story.contacts.map(({ id, name }) => id + name).join("|");
    if (key !== known.key) known = { key, lore: loreOf(state) };
    return known.lore;
  });
}

/** Told words with every known name as a link; tags and their attributes stay as they are. */
export function linked(words: Markup, { pattern, ids }: Lore): Markup {
  const link = (name: string): string =>
    `<span class="lore" data-act="lore" data-lore="${esc(ids.get(name))}" role="button" tabindex="0">${name}</span>`;
  const text = words.text.replace(/(^|>)([^<]+)/g, (_, end: string, run: string) => {
    return end + run.replace(pattern, link);
  });
  return new Markup(text);
}

/** What the campaign knows about somebody, or about a place. */
export function loreCard(id: string): void {
  const { campaign, story } = get();
  const contact = story.contacts.find((one) => one.id === id);
  if (!contact) return;
  const hasWorld = campaign.modules.includes("world");
  const { name, role, personality, status, relationship, services, limits } = contact;
  modal({
    title: name,
    body: html`
      <p class="row">${role && tag(role, "gold")}<small class="faint">${id}</small></p>
      ${personality && html`<p><i>${personality}</i></p>`}
      ${status && html`<div class="callout"><p><b>Latest</b> <span>${status}</span></p></div>`}
      ${relationship && html`<p class="muted">${relationship}</p>`}
      ${services && html`<p><b class="gold">Offers:</b> ${services}</p>`}
      ${limits && html`<p class="faint">${limits}</p>`}`,
    actions: [
      ...(hasWorld ? [{ label: "Open World", onClick: () => TW.go?.("world") }] : []),
      { label: "Close", primary: true },
    ],
  });
}
