/*
 * Draws the current page of the address book as cards. The kind and the search text pick the
 * contacts; people are then split into regulars and those passing through, and regulars are
 * grouped by home town. The finished markup is remembered under a name made of kind, list and
 * search text, so any further choice that affects the cards has to become part of that name.
 */
import { listOf, own } from "../../basics/data";
import { html, type Markup, nothing } from "../../basics/markup";
import { remembered } from "../../campaign/live/open";
import type { CampaignState, Contact } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { empty, t, tag } from "../../kit/pieces";
import { row } from "../../kit/rows";
import { factList } from "../../kit/shared";
import { isRegular } from "../../rules/world/contacts";
import { isPlayers } from "../../rules/world/facts";
import { statusLabel } from "../../rules/world/status";
import { homeOf } from "../../rules/world/whereabouts";
import { type Kind, kindOf, memory } from "./memory";

/**
 * A map status without an entry here is shown in the muted tone.
 */
const TONES = { danger: "bad", safe: "info", cleared: "good", visited: "gold" } as const;
const FACTS_SHOWN = 8;
const NOWHERE = "Somewhere else";

/** The texts of a record as one; facts and the times of the clock are no texts. */
function searched(contact: Contact): string {
  // A field is left out as soon as one of its values is an object. An empty list passes the test
  // and adds nothing but a blank.
  const texts = Object.values(contact).filter((value: unknown) =>
    listOf(value).every((one) => typeof one !== "object"),
  );
  return texts.join(" ").toLowerCase();
}

function matching({ story }: CampaignState, kind: Kind, query: string): Contact[] {
  // The search text is matched as one phrase and not word by word: "old smith" doesn't find
  // "smith, old". An empty one lets the whole kind through.
  const words = query.toLowerCase();
  const all = story.contacts.filter((contact) => kindOf(contact) === kind);
  return words ? all.filter((contact) => searched(contact).includes(words)) : all;
}

const byName = (one: Contact, other: Contact): number => one.name.localeCompare(other.name);

/** What the current page of the address book shows, as far as the search allows. */
export function cards(state: CampaignState): Markup {
  const page = memory();
  const name = `contacts ${page.kind} ${page.who} ${page.q}`;
  // Hundreds of cards, and most redraws change none of them.
  return remembered(state, name, () => drawnCards(state, page));
}

function drawnCards(state: CampaignState, { kind, q, who }: ReturnType<typeof memory>): Markup {
  const found = matching(state, kind, q);
  // Other kinds have no regulars, so they skip the split and keep the order of the story's list.
  if (kind !== "People") {
    return found.length ? columns(found) : empty("Nobody here yet.");
  }
  // Comparing the two booleans serves both lists: for "passing" the right side is false and keeps
  // those who aren't regular. The sort works on the filtered copy, so the order in the state is
  // untouched.
  const people = found.filter((person) => isRegular(person) === (who === "regulars")).sort(byName);
  if (who === "passing") return people.length ? columns(people) : empty("Nobody passing through.");
  if (people.length) return chapters(state, people);
  return empty("No regulars yet. Shopkeepers, healers and anyone you meet again show up here.");
}

/** Town by town; without a single known town there is nothing to head. */
function chapters(state: CampaignState, people: readonly Contact[]): Markup {
  const towns = new Map<string, Contact[]>();
  // People arrive sorted by name and are appended in turn, so each town's list stays sorted
  // without another pass.
  for (const person of people) {
    const home = homeOf(state, person) || NOWHERE;
    towns.set(home, [...(towns.get(home) ?? []), person]);
  }
  // Two people without a home give plain columns. If one of them lives in Hollowbrook, both
  // "Hollowbrook" and "Somewhere else" become headings.
  if (towns.size === 1 && towns.has(NOWHERE)) return columns(people);
  // The heading for people without a home is sorted by its letters like a town's name.
  const inOrder = [...towns].sort(([one], [other]) => one.localeCompare(other));
  return html`${inOrder.map(([town, folk]) => html`<h2 class="chapter">${town}</h2>${columns(folk)}`)}`;
}

const columns = (contacts: readonly Contact[]): Markup =>
  html`<div class="contacts">${contacts.map(card)}</div>`;

/**
 * An empty text is returned as it is and draws nothing, so callers needn't check for it.
 */
const line = (word: string, text: string | undefined, look: string): Markup | string | undefined =>
  text && html`<p class="${look}"><b>${word}</b> ${t(text)}</p>`;

function card(contact: Contact): Markup {
  // A contact with a blank name shows its id on the button, which keeps the card openable.
  const { id, name, personality, relationship, services, limits, status, mapStatus } = contact;
  return row(
    `contact-${id}`,
    html`<article class="card contact">
      <header>
        <h3><button type="button" data-act="edit" data-id="${id}">${name || id}</button></h3>
        ${mapStatus && tag(statusLabel(contact), own(TONES, mapStatus) ?? "muted")}
      </header>
      ${whereabouts(contact)}
      ${line("Offers:", services, "offers")}
      ${personality && html`<p class="manner">${t(personality)}</p>`}
      ${relationship && html`<p class="bond">${t(relationship)}</p>`}
      ${line("Limits:", limits, "limits")}
      ${status && html`<p class="latest">${icon("clock")}<span>${t(status)}</span></p>`}
      ${facts(contact)}
      <footer>${moveButton(contact)}<small>${id}</small></footer>
    </article>`,
  );
}

function whereabouts({ role, region, at, areas }: Contact): Markup {
  // The region appears only when there is no role. A role "Smith" last seen at "Mill" reads "Smith
  // · last seen at Mill".
  const words = [
    role || region ? t(role || region) : undefined,
    at && `last seen at ${at}`,
    !!areas?.length && `areas: ${areas.join(", ")}`,
  ].filter(Boolean);
  if (!words.length) return nothing;
  return html`<p class="where">${words.map((word, index) => html`${index > 0 && " · "}${word}`)}</p>`;
}

function facts({ facts: known }: Contact): Markup {
  if (!known.length) return nothing;
  // With 11 facts this is 3 and the last 8 are shown. With 5 it is -3, so no note appears and
  // slice returns all five.
  const earlier = known.length - FACTS_SHOWN;
  const latest = known.slice(-FACTS_SHOWN).map((fact) => ({
    text: isPlayers(fact) ? html`<span title="Added by a player">${fact.t}</span>` : fact.t,
    isOwn: isPlayers(fact),
  }));
  return html`
    ${factList(latest)}
    ${earlier > 0 && html`<small class="earlier">+${earlier} earlier facts (open to see all)</small>`}`;
}

function moveButton(contact: Contact): Markup | false {
  // Only people are split into two lists, so other kinds get false, which draws no button.
  if (kindOf(contact) !== "People") return false;
  // Names the list the person would move to, not the one they are in.
  const to = isRegular(contact) ? "Passing through" : "Regulars";
  return html`<button type="button" class="text-press" data-act="move" data-id="${contact.id}">Move to ${to}</button>`;
}
