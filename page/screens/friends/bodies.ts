/*
 * Draws what the friends window shows at each stage of playing together. `startBody` serves a
 * player without a table, `hostBody` the one who runs it and `guestBody` the one who joins it. The
 * step is handed in; the rest is read from `coop`, `cloud`, `friends` and the open campaign at the
 * moment of drawing, so a change shows only after a redraw. Nothing here acts on a click: `press`
 * puts a name on the button, and that name has to be a key of `CLICKS` in the window.
 */
import { html, type Markup } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { icon } from "../../kit/icons";
import { type Face, foldOut, hexagon } from "../../kit/shared";
import { cloud } from "../../online/cloud";
import { friends } from "../../online/friends";
import { coop } from "../../online/table";
import { hero } from "../../rules/heroes/model";
import { glance } from "../party/glance";
import { largeChoice, personRow, stepHeading } from "./pieces";
import { section, summary } from "./section";

/**
 * How long a guest may go unseen before the row says "no signal".
 */
const SILENT_MS = 45_000;
/** Of somebody who has no hero yet. */
const NOBODYS = "#c8aa6e";

/** The step before there is a table. */
export type Step = "start" | "gm" | "join";

/**
 * Without an id the attribute is left out, and the window's click handler then passes an empty one
 * on.
 */
const press = (name: string, id = ""): Markup =>
  html`data-c="${name}"${id && html` data-id="${id}"`}`;

/**
 * Built once and shared by two steps, since nothing in it depends on the state.
 */
const back = html`<button type="button" class="btn ghost" ${press("back")}>Back</button>`;

/**
 * Gives false unless the table is local, so callers can put the result straight into their markup.
 */
const localNote = (): Markup | false =>
  coop.where() === "local" &&
  html`<p class="muted">The game's server isn't online yet, so this only connects two windows on this computer (for testing).</p>`;

/**
 * These buttons carry `data-cloud`, not `data-c`, so they don't pass through the window's own
 * table of clicks.
 */
const signIn = (): Markup => html`
  ${stepHeading("1", "Sign in to add friends and play together")}
  <p>Everyone at the table uses a free Lanternfall account, so only people the host lets in can join. Your campaigns stay yours: friends only ever see the campaign you're playing together.</p>
  <div class="row">
    <button type="button" class="btn primary" data-cloud="signin">Sign in</button>
    <button type="button" class="btn" data-cloud="signup">Create account</button>
  </div>`;

/**
 * The second choice has `off` and no `press`: it is drawn disabled, with the reason as its tag.
 */
const whoTells = (): Markup => html`
  ${stepHeading("2", "Who is the Game Master?")}
  <div class="large-choices">
    ${largeChoice({
      sign: "bolt",
      title: "The AI",
      words:
        "Your AI Game Master tells the story for everyone. Friends play through your connection and never see your sign-in, keys or settings.",
      press: press("gm-ai"),
    })}
    ${largeChoice({
      sign: "user",
      title: "A player",
      words: "One of you tells the story; the app keeps the sheets and rolls the dice.",
      off: "Coming next",
    })}
  </div>
  ${back}`;

/**
 * The window depends on names used here: its `join` reads both fields by their ids, and it looks
 * for the class `join-game` to decide where the focus goes. A name saved from an earlier game
 * comes before the account's username.
 */
const joining = (): Markup => html`
  ${stepHeading("2", "Join a game")}
  <form class="join-game">
    <label>The code your friend gave you
      <input id="coopCode" placeholder="TOLVE-ABCDE-FGHJK" autocomplete="off" autocapitalize="characters" spellcheck="false"></label>
    <label>Your name at the table
      <input id="coopName" maxlength="32" placeholder="Wumple" value="${prefs.get().coopName || cloud.username()}"></label>
    <div class="row"><button class="btn ember" ${press("join")}>Join the game</button>${back}</div>
  </form>
  ${localNote()}`;

/** The list is long, and rarely what the player came for. */
const foldedFriends = (): Markup | false =>
  cloud.signedIn() &&
  foldOut({
    key: "friends",
    title: "Friends",
    note: summary(),
    isOpen: friends.loaded && !friends.data.friends.length,
    body: section(),
  });

const howToPlay = (): Markup => html`
  ${stepHeading("1", "How do you want to play?")}
  <div class="large-choices">
    ${largeChoice({
      sign: "home",
      title: "Host a game",
      words: `Friends join “${get().campaign.name}” from their own phone or computer. You let each one in.`,
      press: press("pick-host"),
    })}
    ${largeChoice({
      sign: "link",
      title: "Join a game",
      words: "A friend is hosting: enter the code they give you.",
      press: press("pick-join"),
    })}
  </div>
  ${foldedFriends()}
  ${localNote()}`;

export function startBody(step: Step): Markup {
  // Signing in goes before any step, but only where there is a server. Without one the steps can
  // be reached with no account.
  if (cloud.server() && !cloud.signedIn()) return signIn();
  // The table holds the functions themselves, so only the chosen step is drawn: "gm" runs
  // `whoTells` and neither of the others.
  return { gm: whoTells, join: joining, start: howToPlay }[step]();
}

/**
 * Both types are taken from `coop`, so a change to what it keeps about people reaches these rows
 * through the type check.
 */
type Asker = (typeof coop.pending)[number];
type Seated = NonNullable<ReturnType<typeof coop.guests.get>>;

/**
 * For people without a hero to show: the face is made from the name alone.
 */
const letterFace = (name: string): Face => ({ name, color: NOBODYS });

/**
 * The window's `allow` finds this select by the asker's id and reads its value. The first option
 * has an empty value, which `allow` turns into undefined, just as it does when no hero is free and
 * no select is drawn. "new" is passed on as it stands.
 */
function heroPick({ id }: Asker): Markup | false {
  const heroes = coop.unclaimedHeroes();
  return (
    heroes.length > 0 &&
    html`<label class="hero-pick">as <select data-hero-pick="${id}">
      <option value="">Their own hero, or a new one</option>
      ${heroes.map((one) => html`<option value="${one.id}">${one.name}</option>`)}
      <option value="new">Make a new hero</option>
    </select></label>`
  );
}

/**
 * The choice of hero sits among the words, apart from "Let in", so that button can't carry the
 * choice and the window has to look it up on the click.
 */
const askerRow = (asker: Asker): Markup =>
  personRow({
    face: letterFace(asker.name),
    name: asker.name,
    words: html`wants to join ${heroPick(asker)}`,
    buttons: html`
      <button type="button" class="btn ember" ${press("allow", asker.id)}>Let in</button>
      <button type="button" class="btn ghost" ${press("deny", asker.id)}>No</button>`,
  });

function guestRow({ id, name, heroId, seen }: Seated): Markup {
  // A guest with a hero is shown by that hero's face. If `glance` finds nothing, the name of the
  // open campaign's character and a plain letter face stand in.
  const shown = heroId ? glance(get(), heroId) : undefined;
  const plays = heroId ? `plays ${shown?.name ?? get().character.name}` : "is making their hero…";
  // Worked out when the row is drawn: a guest last seen 50 seconds ago is silent, one seen 45
  // seconds ago is not yet. With no redraw the mark neither appears nor goes away.
  const isSilent = Date.now() - seen > SILENT_MS;
  return personRow({
    face: shown ?? letterFace(name),
    name,
    words: html`${plays}${isSilent && html` · <b class="warn">no signal</b>`}`,
    buttons: html`<button type="button" class="btn small ghost" ${press("kick", id)}>Remove</button>`,
  });
}

const askers = (): Markup => html`
  <section class="askers">
    <h4>Asking to join</h4>
    <ul class="people">${coop.pending.map(askerRow)}</ul>
    <p class="muted">A friend who already plays a hero here gets it back. Anyone else makes their own hero for this campaign, unless you pick one for them.</p>
  </section>`;

export function hostBody(): Markup {
  const { code, status, pending } = coop;
  // Copied to an array because both its length and a `map` are needed, and an iterator has neither
  // a length nor a second pass.
  const guests = [...coop.guests.values()];
  // "connected" and "ready" are the good states, and no status at all is no trouble either. Any
  // other text is shown to the host as it is.
  const isTroubled = status && status !== "connected" && status !== "ready";
  return html`
    <div class="table-side">
      ${stepHeading("3", "Share this code with your friends")}
      <p class="table-code"><b>${code}</b>
        <button type="button" class="btn" ${press("copy")} aria-label="Copy the code ${code}">${icon("copy")}<span>Copy</span></button></p>
      <p class="muted">Text it or say it on a call. Nobody gets in until you let them, and they only ever see this campaign: never your AI sign-in, keys, settings or other campaigns.</p>
      ${isTroubled && html`<p class="link-status" role="status">${status}</p>`}
      ${pending.length > 0 && askers()}
      <h4>At the table</h4>
      ${
        guests.length
          ? html`<ul class="people">${guests.map(guestRow)}</ul>`
          : html`<p class="muted">Nobody yet. Invite a friend below, or share the code: they appear here for you to let in.</p>`
      }
      ${localNote()}
    </div>
    ${section()}`;
}

function seated(): Markup {
  const { campaign, heroId, heroName } = coop;
  // Having a hero's id doesn't prove that the open campaign holds that hero, so this is checked
  // before `glance` is asked. Until then the words appear without a face.
  const face = heroId && hero(get(), heroId) ? glance(get(), heroId) : undefined;
  return html`
    ${stepHeading("✓", `You're in: ${campaign || "the game"}`)}
    <div class="seated">${face && hexagon(face, 56)}
      <p>You play <b>${heroName}</b>. Type in the Story and press Roll as usual: the host's app runs the Game Master for everyone.</p></div>
    <p class="muted">Nothing of the host's campaign is saved on your device. Leave whenever you like: your own campaigns come straight back.</p>`;
}

function heroToMake({ campaign, error, mine }: NonNullable<typeof coop.making>): Markup {
  // Whether this list is empty also decides the rest of the step. With two heroes there are two
  // plates under a heading and a plain "Make a new hero" button; with none, the button is the
  // primary one and says "Make my hero".
  const again = mine.map(
    ({ id, name, cls, level }) => html`
      <button type="button" class="own-hero-plate" ${press("reclaim", id)}>
        ${hexagon(letterFace(name), 40)}<span><b>Play ${name} again</b><small>${cls} · level ${level}</small></span>
      </button>`,
  );
  return html`
    ${stepHeading("3", "Make your hero")}
    ${error && html`<p class="form-error" role="alert">${error}</p>`}
    <p>You're in! Make the hero you'll play in <b>${campaign || "this campaign"}</b>.</p>
    ${again.length > 0 && html`<h4>Your heroes already in this game</h4><div class="own-hero-plates">${again}</div>`}
    <button type="button" class="btn ${!again.length && "primary"}" ${press("make")}>${icon("plus")}${again.length ? "Make a new hero" : "Make my hero"}</button>
    ${coop.status === "joining with your hero" && html`<p role="status">Sending your hero to the host…</p>`}`;
}

export function guestBody(): Markup {
  const { heroId, making, code, status } = coop;
  // The order matters: a guest who has a hero is seated even if `making` is still set. Only with
  // neither is the guest still waiting to be let in.
  if (heroId) return seated();
  if (making) return heroToMake(making);
  // That the line is there says less than what it waits for.
  const isOpen = status === "connected" || status === "ready";
  return html`
    ${stepHeading("3", "Waiting for the host to let you in…")}
    <div class="hearth" aria-hidden="true">${icon("flame")}</div>
    <p>Your friend sees your name and picks your hero.</p>
    <p class="muted" role="status">Code ${code} · ${isOpen ? "waiting for the host" : status}</p>`;
}
