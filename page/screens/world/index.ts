/*
 * Draws the screen of a campaign's contacts and answers its clicks and its search field. What is
 * being looked at (kind, list, search text) lives in memory(), and the contacts, stock and rooms
 * come from the campaign state. A click either changes memory() through turnTo, which asks for a
 * new render, or opens an editor or commits a change. Typing a search takes a shorter path and
 * draws the cards alone. Importing the module is enough to register the screen and its editor.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Contact } from "../../campaign/record";
import { FIRST_ID } from "../../campaign/saves/keys";
import type { ClickTable } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { icon } from "../../kit/icons";
import { t } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { actionButton } from "../../kit/shared";
import { view } from "../../kit/views";
import { isRegular } from "../../rules/world/contacts";
import { TW } from "../../tw";
import { buildMemory } from "./build";
import { cards } from "./cards";
import { edit } from "./editor";
import { KINDS, type Kind, kindOf, memory, NOUN } from "./memory";
import { editStock, stockPanel } from "./stock";

/** The address book of the campaign; the map opens its editor. */
const world = { edit };

/**
 * Merging this into Modules gives TW.world its type, so that callers elsewhere needn't import this
 * module.
 */
declare module "../../tw" {
  interface Modules {
    world: typeof world;
  }
}

TW.world = world;

/** Turns from which on a story is worth reading again. */
const LONG_STORY = 8;

/**
 * The first name that isn't empty wins. Without a town, the campaign with FIRST_ID is "Briar Glen"
 * even if its setting names a world; another one takes that world's name, and "The world" is the
 * last resort. A campaign may have no setting at all, hence the empty object.
 */
function homeName({ campaign: { id, setting } }: CampaignState): string {
  const { town, world: land } = setting || {};
  return town || (id === FIRST_ID ? "Briar Glen" : land) || "The world";
}

function head(state: CampaignState): Markup {
  const { kind, reading } = memory();
  // The comparison is strict: with 8 turns there is no button yet, with 9 there is. It also needs
  // a gm module that offers buildMemory.
  const canBuild = TW.gm?.buildMemory && state.saga.turns.length > LONG_STORY;
  return html`
    <header class="world-head">
      <h1>${homeName(state)} & beyond</h1>
      <p>${t(state.story.setting[0])}</p>
      <div class="row">
        ${
          canBuild &&
          html`<button type="button" class="btn ghost" data-act="build" ${!!reading && html`disabled`}
            title="Reads the whole saved story with your Game Master and records every place, person and fact it established">
            ${icon("book")}${reading || "Build memory from the story"}</button>`
        }
        ${actionButton({ label: html`${icon("plus")}Add ${NOUN[kind]}`, press: html`data-act="add"` })}
      </div>
    </header>`;
}

function tabs({ story }: CampaignState): Markup {
  const { kind: current, q } = memory();
  // A kind without contacts gets no tab, except People, which render falls back on. With three
  // places and nothing else the tabs read People 0 and Places 3. The counts ignore the search
  // text, so typing needn't redraw them.
  const shown = KINDS.flatMap((kind) => {
    const count = story.contacts.filter((contact) => kindOf(contact) === kind).length;
    return count || kind === "People" ? [{ kind, count }] : [];
  });
  return html`
    <div class="world-tabs">
      <div class="tabs" role="group" aria-label="What is on record">${shown.map(
        ({ kind, count }) =>
          html`<button type="button" class="nav-tab" aria-pressed="${String(kind === current)}" data-act="kind" data-kind="${kind}">${kind} <small>${count}</small></button>`,
      )}</div>
      <label class="search">${icon("search")}<input type="search" data-field="q" value="${q}" placeholder="Search names, roles, notes…" aria-label="Search names, roles, notes…"></label>
    </div>`;
}

/**
 * Each who is also a value of memory().who and a key of the counts in lists(). The const assertion
 * keeps them literal, so a misspelt one fails the type check.
 */
const LISTS = [
  {
    who: "regulars",
    label: "Regulars",
    title: "Shops, services and people you will meet again, by town",
    hint: "Your reference list: who sells or does what, town by town.",
  },
  {
    who: "passing",
    label: "Passing through",
    title: "People from a single scene",
    hint: "People met once. Move anyone you need again to Regulars.",
  },
] as const;

/**
 * Only people are split in two. Passing is what remains after the regulars, so both counts add up
 * to the People tab: 5 people with 2 regulars leave 3.
 */
function lists({ story }: CampaignState): Markup {
  const { kind, who } = memory();
  if (kind !== "People") return nothing;
  const people = story.contacts.filter((contact) => kindOf(contact) === "People");
  const regulars = people.filter(isRegular).length;
  const counts = { regulars, passing: people.length - regulars };
  return html`
    <div class="world-lists">
      <div class="choices" role="group" aria-label="Which people">${LISTS.map(
        (list) =>
          html`<button type="button" class="btn ${list.who === who && "on"}" aria-pressed="${String(list.who === who)}" title="${list.title}" data-act="who" data-who="${list.who}">${list.label} <small>${counts[list.who]}</small></button>`,
      )}</div>
      <span class="muted">${LISTS.find((list) => list.who === who)?.hint}</span>
    </div>`;
}

/**
 * The panel hangs on the rooms: with an empty layout the continuity note from setting[1] isn't
 * drawn either.
 */
function layoutPanel({ story, campaign }: CampaignState): Markup {
  const { layout, setting } = story;
  if (!layout.length) return nothing;
  const home = campaign.id === FIRST_ID ? "The Iron Wumple" : campaign.labels.business;
  return html`
    <section class="panel">
      <h2 class="eyebrow">${home || "Home base"} — layout</h2>
      <div class="cards">${layout.map(
        ({ area, position, use, state }) => html`
          <article class="card room"><h3>${area} ${position && html`<small>${t(position)}</small>`}</h3>
            ${!!use && html`<p>${t(use)}</p>`}${!!state && html`<small>${t(state)}</small>`}</article>`,
      )}</div>
      ${setting[1] && html`<aside class="card"><h3>Continuity</h3><p>${t(setting[1])}</p></aside>`}
    </section>`;
}

function render(_root: HTMLElement, state: CampaignState): Markup {
  // This is the live memory object, not the module's world above, which it shadows. Setting its
  // kind below changes what the other parts read.
  const world = memory();
  // Another campaign may have nothing of the kind that was looked at.
  if (!state.story.contacts.some((contact) => kindOf(contact) === world.kind))
    world.kind = "People";
  // head, tabs, lists and cards ask memory() themselves, so the kind has to be put right before
  // they are called.
  return html`
    <div class="world-screen">
      ${head(state)}${tabs(state)}${lists(state)}
      <h2 class="unseen">${world.kind}</h2>
      <div id="world-cards">${cards(state)}</div>
      <div class="world-more">${stockPanel(state)}${layoutPanel(state)}</div>
    </div>`;
}

/**
 * Only the fields in the choice are replaced; the search text survives a change of tab or list.
 */
function turnTo(choice: Partial<ReturnType<typeof memory>>): void {
  Object.assign(memory(), choice);
  TW.render?.();
}

/**
 * An unknown id gives -1, and the contact at -1 is undefined. The handlers test the contact for
 * that, so a button whose record has gone does nothing.
 */
const indexOf = (id: string | undefined): number =>
  get().story.contacts.findIndex((contact) => contact.id === id);

/** The player's word: the Game Master's no longer moves this person. */
function move(person: Contact): void {
  const regular = !isRegular(person);
  // The new list is settled from the person as it was when pressed, then written to the contact
  // found by id in the state that commit hands over. If it isn't there, nothing is assigned.
  commit(`${person.name} → ${regular ? "Regulars" : "Passing through"}`, ({ story }) => {
    const moved = story.contacts.find(({ id }) => id === person.id);
    if (moved) Object.assign(moved, { regular, regularByPlayer: true });
  });
}

/**
 * The names match the data-act values in the markup, and each handler receives the button's other
 * data attributes as strings.
 */
const clicks: ClickTable = {
  kind: ({ kind }) => turnTo({ kind: kind as Kind }),
  who: ({ who }) => turnTo({ who: who === "passing" ? "passing" : "regulars" }),
  add: () => edit(undefined, memory().kind),
  edit({ id }) {
    const index = indexOf(id);
    const contact = get().story.contacts[index];
    if (contact) edit(index, kindOf(contact));
  },
  move({ id }) {
    const person = get().story.contacts[indexOf(id)];
    if (person) move(person);
  },
  // The button for a new line carries no index, so undefined has to stay undefined. Line "0"
  // becomes 0, which is why the test isn't for a falsy value.
  stock: ({ index }) => editStock(index === undefined ? undefined : Number(index)),
  build: buildMemory,
};

view({
  ...PLACES.world,
  render,
  clicks,
  typing: {
    // Only the cards are drawn again. The input stands outside their container, so it isn't
    // replaced while the player types.
    q(value) {
      memory().q = String(value);
      const shown = document.getElementById("world-cards");
      if (shown) draw(shown, cards(get()));
    },
  },
});
