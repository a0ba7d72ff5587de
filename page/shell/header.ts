/*
 * Draws the bar at the top of the page from the campaign's state and the name of the open screen.
 * `header` joins the pieces that the small functions give: the brand, the chips with the
 * campaign's figures, and the tool buttons. Several of them read optional modules on `TW`, and
 * show less or nothing while such a module is absent. No clicks are handled here: the buttons
 * carry `data-` attributes as hooks. The code keeps no changing state of its own, so what has
 * changed shows with the next call.
 */
import { html, type Markup, nothing } from "../basics/markup";
import { num } from "../basics/numbers";
import { derive } from "../campaign/figures/derive";
import { coins, stash } from "../campaign/figures/money";
import type { Coop } from "../campaign/neighbours";
import type { CampaignState, HeroSheet } from "../campaign/record";
import { RELEASE } from "../campaign/release";
import { isSaving } from "../campaign/saves/saves";
import { saving, workWords } from "../campaign/saves/status";
import { type IconName, icon } from "../kit/icons";
import { isPhone } from "../kit/phone";
import { crest } from "../kit/pieces";
import { unseen } from "../kit/shared";
import { visibleViews } from "../kit/views";
import { WEBSITE } from "../kit/website";
import { header as survivalHeader } from "../rules/survival/markup";
import { TW } from "../tw";

/** At 30 % of the hit points or below; a share that isn't whole counts up. */
export function isHurt({ hp }: HeroSheet): boolean {
  // Of 25 points 30 % is 7.5, so 8 counts as hurt; of 20 it is 6, and 7 doesn't. Multiplying
  // before dividing keeps whole numbers exact, so that rounding up never adds a point to a whole
  // share.
  return num(hp.cur) <= Math.ceil((num(hp.max) * 3) / 10);
}

/** The campaign's own name stands on its tab: here it is for the pointer and for screen readers. */
function brand({ campaign }: CampaignState): Markup {
  const rules = campaign.format === "standard" ? "CLASSIC RULES" : "CUSTOM CAMPAIGN";
  const about = `${campaign.name || "Campaign"} · ${rules}`;
  // Just the first word of the release, so "Beta 3" would show as BETA.
  const stage = RELEASE.split(" ")[0]!.toUpperCase();
  return html`
    <div class="brand" title="${about}">
      ${crest(58)}
      <span class="brand-title">LANTERNFALL</span>
      <small title="Lanternfall is in early testing: thank you for helping shape it">${stage}</small>
      <span class="brand-kicker">${about}</span>
    </div>`;
}

/** On a phone, which shows no tabs: where the story stands, before its painting. */
function place(state: CampaignState): Markup | false {
  // The picture is asked for on every device, but used on a phone only. Without one, the button
  // with the location stands alone.
  const scene = TW.scenePicture?.(state);
  return (
    isPhone() &&
    html`
      ${scene && html`<img class="scene-behind hdr-scene" src="${scene}" alt="" data-drop-on-error>`}
      <button type="button" class="chip place" data-place title="The scene, and what is known here"><span>${state.meta.location || "Somewhere"}</span></button>`
  );
}

/**
 * Day and time are shown as the state holds them; `data-time` is the hook for changing them.
 */
function clock({ meta }: CampaignState): Markup {
  return html`
    <button type="button" class="chip clock" data-time title="Advance or set the in-world clock">
      ${icon("clock")}<span>D<i>ay</i> <b>${meta.day}</b></span> <b>${meta.time}</b>
    </button>`;
}

/**
 * The numbers are shown as stored; `isHurt` alone decides on the warning colour, so both use the
 * same `hp`.
 */
function hitPoints({ character }: CampaignState): Markup {
  const { cur, max } = character.hp;
  return html`
    <span class="chip hp ${isHurt(character) && "danger"}" title="Hit points">
      ${icon("heart")}${unseen("Hit points")} <b>${cur}</b> <span>/ ${max}</span>
    </span>`;
}

/**
 * The figure is the total from `derive`, while the pointer's title splits it into what is carried
 * and what is stashed. In a text like "3 gp 4 sp 5 cp" the pattern makes every space unbreakable
 * but the one after "gp", so the line can break only there.
 */
function gold(state: CampaignState): Markup {
  const { gold, purse } = derive(state);
  const stored = `${coins(purse.forge)} ${stash(state).name.toLowerCase()}`;
  // On two lines: each coin beside its number, and the small ones below the gold.
  const figure = coins(gold).replace(/ (?=[gsc]p)|(?<=gp .* sp) /g, "\u00a0");
  return html`
    <span class="chip gold" title="${coins(purse.carried)} carried · ${stored}">
      ${icon("coins")}<b>${figure}</b>
    </span>`;
}

/** How the campaigns stand with the account; nothing where there is none. */
function inAccount(): string {
  // The result is glued to the end of a sentence in `saved`, which is why each text brings its own
  // full stop or comma. Being offline or in error goes before an earlier sync time, which would
  // otherwise suggest that all is well.
  const { cloud } = TW;
  if (!cloud?.signedIn() || !cloud.sync) return "";
  const { status, lastSync } = cloud;
  if (status === "offline") return ". Your account gets it when you are back online";
  if (status === "error") return ". Not all of it is in your account yet: see Settings → Account";
  return lastSync ? `, in your account at ${new Date(lastSync).toLocaleTimeString()}` : "";
}

/** The one place that tells what is done for the campaigns: saving, syncing, sealing. */
function saved(): Markup {
  // A failed save outranks any work in progress: the chip then reads NOT SAVED, its title gives
  // the error, and screen readers are told. While all is well, `aria-live` is off, so that the
  // frequent autosaves aren't read aloud.
  const { ok, at, error } = saving.status;
  const when = (at ? ` at ${new Date(at).toLocaleTimeString()}` : "") + inAccount();
  // `workWords` has to give null or undefined when there is no work: an empty text would get past
  // the `??` below and leave the chip without a word.
  const work = isSaving() ? "Saving…" : workWords();
  return html`
    <span class="chip saved ${!ok && "unsaved"} ${ok && work && "at-work"}" role="status" aria-live="${ok ? "off" : "polite"}" title="${ok ? `Autosaved in this browser${when}` : error}">
      <i></i><span>${ok ? (work ?? "Saved") : "NOT SAVED"}</span>
    </span>`;
}

interface Tool {
  /** The click hook, with its value where it has one. */
  hook: Markup;
  icon: IconName;
  label: string;
  title: string;
  /** "on" for the screen or the table where the player is; "wide-only" where the More sheet has it. */
  look?: string;
}

/**
 * `icon` is renamed to `sign` here, since the function `icon` is called with it.
 */
function tool({ hook, icon: sign, label, title, look }: Tool): Markup {
  return html`
    <button type="button" class="btn ghost ${look}" ${hook} title="${title}">
      ${icon(sign)}<span>${label}</span>
    </button>`;
}

/** How the table stands that this player hosts or sits at. */
function tableLabel(coop: Coop | undefined): string {
  if (coop?.role === "host") return `Hosting · ${coop.guests.size}`;
  // A guest without a `heroId` still counts as joining; with one, the table's campaign is named,
  // or "a table" if it has no name.
  if (coop?.role === "guest") return coop.heroId ? `At ${coop.campaign || "a table"}` : "Joining…";
  return "Friends";
}

function friends(coop: Coop | undefined): Markup {
  return tool({
    hook: html`data-coop`,
    icon: "user",
    label: tableLabel(coop),
    title: "Friends: add friends by username, invite them, or host and join games",
    look: coop?.role ? "on" : "",
  });
}

function username(): Markup {
  // No cloud module, nobody signed in and an empty name all end in the same way: no button.
  const name = TW.cloud?.signedIn() && TW.cloud.username();
  if (!name) return nothing;
  return html`
    <button type="button" class="btn ghost wide-only" data-cloud="copyname" aria-label="@${name}"
      title="Your Lanternfall username: friends add you with it. Click to copy.">@<span>${name}</span></button>`;
}

const creator = (screen: string): Markup =>
  tool({
    hook: html`data-goto="creator"`,
    icon: "star",
    label: "Creator",
    title: "Players, usage and reports: only you and Wumple see this",
    look: screen === "creator" ? "wide-only on" : "wide-only",
  });

/**
 * This button and the next ones depend on no state, so they are built once, when the module loads.
 */
const myHeroes = tool({
  hook: html`data-myheroes`,
  icon: "shield",
  label: "My heroes",
  title: "Every hero you play, in every campaign",
  look: "wide-only",
});

const testReport = tool({
  hook: html`data-report`,
  icon: "scroll",
  label: "Test report",
  title: "Copy a test report to send to the developer",
  look: "wide-only",
});

/**
 * Built even if there is no address; `header` then leaves it out.
 */
const website = html`
  <a class="btn ghost wide-only" href="${WEBSITE}" target="_blank" rel="noopener"
    title="The Quarrendel website: news and our other games">${icon("anvil")}<span>Quarrendel</span></a>`;

const undoButton = html`
  <button type="button" class="btn ghost wide-only" data-undo title="Undo last change (Ctrl+Z)"
    aria-label="Undo last change">${icon("undo")}</button>`;

function settings(screen: string): Markup {
  // Without the polls module there is nothing to answer. The count goes into `data-polls` only
  // above zero, so the attribute's presence alone can mark the button.
  const asked = TW.polls?.unanswered() ?? 0;
  return html`
    <button type="button" class="btn ghost ${screen === "settings" && "on"} ${asked > 0 && "has-poll"}"
      data-goto="settings"${asked > 0 && html` data-polls="${asked}"`} title="Settings — play style, dice, AI Game Master"
      aria-label="Settings">${icon("gear")}</button>`;
}

/** The campaign's vital signs, and the buttons that are at hand on every screen. */
export function header(state: CampaignState, screen: string): Markup {
  // Whether the creator button shows follows from the visible views, so the rule for who sees that
  // screen isn't repeated here.
  const isOwner = visibleViews().some(({ id }) => id === "creator");
  return html`
    ${brand(state)}
    <div class="chips">
      ${place(state)}
      ${TW.party?.chips?.(state)}
      ${survivalHeader(state)}
      ${clock(state)}
      ${hitPoints(state)}
      ${gold(state)}
      ${saved()}
    </div>
    <div class="tools">
      ${friends(TW.coop)}
      ${username()}
      ${isOwner && creator(screen)}
      ${myHeroes}
      ${testReport}
      ${WEBSITE && website}
      ${undoButton}
      ${settings(screen)}
    </div>`;
}
