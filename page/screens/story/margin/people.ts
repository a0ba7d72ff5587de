/*
 * Draws the contacts that have a name, with those last seen at the party's place on top and
 * tagged, cut to a fixed number. Who is present is decided by areHere from normalized place names,
 * and people sorts and tags by that one result.
 */
import { html, type Markup } from "../../../basics/markup";
import type { CampaignState, Contact } from "../../../campaign/record";
import { tag } from "../../../kit/pieces";
import { foldOut } from "../../../kit/shared";
import { visibleViews } from "../../../kit/views";
import { people as met } from "../../../rules/world/contacts";
import { here } from "../../../rules/world/whereabouts";
import { key, unCode } from "../../../rules/world/wording";
import { isRoomy } from "./room";

const MOST_PEOPLE = 8;

/** Those who were last seen where the party is. */
function areHere(state: CampaignState, all: readonly Contact[]): Contact[] {
  const place = key(here(state)?.name);
  if (!place) return [];
  // Blanks around both sides let only whole words match: the key "mill" is found in "old mill" but
  // not in "old millhouse".
  return all.filter(({ at }) => at && ` ${key(at)} `.includes(` ${place} `));
}

/** The people of the story: those who are here first. */
export function people(state: CampaignState): Markup | false {
  const all = met(state).filter(({ name }) => name);
  if (!all.length) return false;
  const present = areHere(state, all);
  // The filter makes a new array, so reverse leaves the list in all as it was. Those later in the
  // list come first here, while the present ones keep their order.
  const others = all.filter((one) => !present.includes(one)).reverse();
  const person = (one: Contact): Markup => html`
    <li><b>${unCode(one.name)}</b> ${one.role && html`<small>${one.role}</small>`}${present.includes(one) && tag("here", "good")}</li>`;
  const hasWorld = visibleViews().some(({ id }) => id === "world");
  // The note counts everyone with a name, also those that the cut to eight leaves out.
  return foldOut({
    key: "story-people",
    title: "People",
    note: `${all.length} known`,
    isOpen: isRoomy(),
    body: html`
      <ul class="margin-list">${[...present, ...others].slice(0, MOST_PEOPLE).map(person)}</ul>
      ${hasWorld && html`<button type="button" class="btn small ghost" data-goto="world">Everyone in World</button>`}`,
  });
}
