/*
 * Draws the friends list with the requests in both directions, and acts on its buttons. `section`
 * turns `friends.data` into rows: incoming requests first, then friends, then requests sent. Each
 * button names its act in `data-fr`, and the handler at the end passes it to `friends` with the
 * id. Nothing here redraws; the window does that when `friends` reports a change.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { pageClick } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { toast } from "../../kit/notices";
import { cloud } from "../../online/cloud";
import { type Friend, friends } from "../../online/friends";
import { coop } from "../../online/table";
import { badgeHtml } from "../account/badge";
import { personRow } from "./pieces";

const button = (label: string, act: string, id: string, look = "ghost"): Markup =>
  html`<button type="button" class="btn small ${look}" data-fr="${act}" data-id="${id}">${label}</button>`;

const badgeOf = ({ badge }: Friend): Markup => badgeHtml(badge);

/**
 * Saying no uses the same `remove` act that cancels a request of one's own.
 */
const asking = (friend: Friend): Markup =>
  personRow({
    dot: { isLit: false, hint: "Wants to be friends" },
    name: friend.name,
    badge: badgeOf(friend),
    words: "wants to be friends",
    buttons: html`${button("Accept", "accept", friend.id, "")}${button("No", "remove", friend.id)}`,
  });

/**
 * Only a host can invite. A friend who is offline can be invited too, with a fainter button.
 */
const friendRow = (friend: Friend): Markup =>
  personRow({
    dot: { isLit: friend.online, hint: friend.online ? "Online now" : "Offline" },
    name: friend.name,
    badge: badgeOf(friend),
    words: friend.online ? "online" : "offline",
    buttons:
      coop.role === "host" && button("Invite", "invite", friend.id, friend.online ? "" : "ghost"),
  });

const asked = ({ id, name }: Friend): Markup =>
  personRow({
    dot: { isLit: false, hint: "Request sent" },
    name,
    words: "request sent",
    isFaint: true,
    buttons: button("Cancel", "remove", id),
  });

/** The players whom this one knows; nothing while nobody is signed in. */
export function section(): Markup {
  if (!cloud.signedIn()) return nothing;
  const { friends: all, incoming, outgoing } = friends.data;
  // Waits for the list to be loaded, so that "No friends yet" isn't claimed too early. Requests
  // don't count as friends: with one incoming and no friends the line still shows.
  const isAlone = !all.length && friends.loaded;
  return html`
    <section class="friends-list">
      <h4>${icon("user")}Friends</h4>
      <p class="own-username">Your username: <b>${cloud.username()}</b>${badgeHtml(cloud.badge())}
        <button type="button" class="btn small ghost" data-cloud="copyname">${icon("copy")}Copy</button></p>
      <p class="muted">Friends add you with this.</p>
      ${isAlone && html`<p>No friends yet. Add them with their username.</p>`}
      <ul class="people">${incoming.map(asking)}${all.map(friendRow)}${outgoing.map(asked)}</ul>
      <form class="add-friend">
        <input id="frEmail" maxlength="60" autocapitalize="none" spellcheck="false" autocomplete="off"
          placeholder="Friend's username" aria-label="Friend's username">
        <button class="btn" data-fr="add">Add friend</button>
      </form>
    </section>`;
}

/** How many are there, for the folded list. */
export function summary(): string {
  const { friends: all, incoming } = friends.data;
  const online = all.filter((friend) => friend.online).length;
  // Two friends online and one request give "2 online · 1 wants to be friends"; three requests
  // give "3 want". A part that counts zero is left out, dot included.
  const wishes = incoming.length === 1 ? "1 wants" : `${incoming.length} want`;
  return [online && `${online} online`, incoming.length && `${wishes} to be friends`]
    .filter(Boolean)
    .join(" · ");
}

async function add(field: HTMLInputElement): Promise<void> {
  const username = field.value.trim();
  if (!username) {
    toast("Type your friend’s username first.", "bad");
    return;
  }
  // What was refused stays in the field, to be mended.
  if (await friends.add(username)) field.value = "";
}

pageClick("data-fr", (act, element) => {
  const id = element.dataset.id ?? "";
  // The field is found through the form around the button, so the button has to stay inside that
  // form.
  if (act === "add") return add(element.closest("form")!.querySelector("input")!);
  // The comparisons narrow `act` to three method names, so no other text in the attribute can pick
  // a method of `friends`.
  if (act === "accept" || act === "remove" || act === "invite") return friends[act](id);
  return undefined;
});
