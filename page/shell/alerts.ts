/*
 * Gathers what the player should hear about now, from the campaign's state and from how its saves
 * fare, and draws it with the most urgent on top. `alertsOf` yields the alerts, and the order of
 * its yields is the order of urgency. `openAlerts` takes out those put aside, and `alerts` draws
 * the first, with the others behind a count. What was put aside and whether the list is open live
 * in this module's memory alone, so a reload forgets both. `putAside` and `showWaiting` change
 * them without drawing: the caller has to render afterwards.
 */
import { type Drawable, html, type Markup, nothing } from "../basics/markup";
import { num } from "../basics/numbers";
import { EXHAUSTION } from "../campaign/figures/conditions";
import { deathRule } from "../campaign/figures/defaults";
import { derive } from "../campaign/figures/derive";
import { entryOf, type LibraryEntry } from "../campaign/library/library";
import type { CampaignState } from "../campaign/record";
import { copiedId } from "../campaign/saves/keys";
import { saving } from "../campaign/saves/status";
import { icon } from "../kit/icons";
import { owner } from "../kit/owner";
import { cleanName } from "../online/sync/names";
import { replacedHere, twoVersions } from "../online/sync/records-here";
import { canHealByRest } from "../rules/actions/rests";
import { acting } from "../rules/combat/order";
import { blowsStruck } from "../rules/combat/spent-turns";
import { on } from "../rules/heroes/model";
import { type AlertKey, isReady } from "./alert-actions";
import { isHurt } from "./header";
import { rest } from "./rest";

type Tone = "bad" | "warn" | "info" | "good";
type Button = readonly [key: AlertKey, label: string];

export interface Alert {
  tone: Tone;
  /** The alert in a word or two, where there is no room for more. */
  word: string;
  text: string;
  buttons: readonly Button[];
}

/**
 * A button may be given as `condition && [key, label]`: the false ones are dropped here.
 */
const tell = (
  tone: Tone,
  word: string,
  text: string,
  ...buttons: readonly (Button | false)[]
): Alert => ({
  tone,
  word,
  text,
  buttons: buttons.filter((button) => button !== false),
});

const whenOf = ({ day, time }: LibraryEntry): string =>
  `Day ${[day, time].filter(Boolean).join(", ")}`;

/** A campaign that was played on two devices is two by now: which is which? */
function* versions(): Generator<Alert> {
  for (const { here, other } of twoVersions()) {
    yield tell(
      "warn",
      "Played on two devices",
      `“${cleanName(here.name)}” was played on two devices, so you have both. Played here: “${here.name}” (${whenOf(here)}). On the other device: “${other.name}” (${whenOf(other)}).`,
      [`openVersion:${other.id}`, "Open the other"],
      [`keepVersions:${other.id}`, "Keep both"],
    );
  }
}

const MOST_NAMED = 4;

/** Changes of two devices that one campaign had no room for: the other version is kept. */
function* givenWay(): Generator<Alert> {
  for (const { entry, copy, what } of replacedHere()) {
    // Zero or below when four or fewer are named, and then nothing is added. Six give the first
    // four and “2 more”.
    const more = what.length - MOST_NAMED;
    const named = [...what.slice(0, MOST_NAMED), ...(more > 0 ? [`${more} more`] : [])].join(", ");
    const changes = named
      ? `Both changes are in it, except where both had changed the same: ${named}. The other version is kept.`
      : "One version is in your campaigns now. The other one is kept, with what was changed in it.";
    yield tell(
      "warn",
      "Changed on two devices",
      `“${entry.name}” was changed on two devices. ${changes}`,
      [`openReplaced:${copy}`, "Open the other version"],
      [`leaveReplaced:${copy}`, "Leave it in storage"],
    );
  }
}

/**
 * Tells at most one thing, the gravest: death, then 0 HP, then Hit Dice after a rest, then low HP.
 * `alertsOf` goes by the tone to place it, a “bad” one before a new level and any other after it.
 */
function* wounds(state: CampaignState): Generator<Alert> {
  const { character, features } = state;
  const { name, hp, conditions, deathSaves } = character;
  const respawns = deathRule(state) === "respawn";
  if (conditions.includes("Dead")) {
    yield tell(
      "bad",
      "Dead",
      `${name} has died.${on(state) ? " The rest of the party plays on." : ""}`,
      ["raise", "Brought back to life"],
      respawns && ["defeat", "Use the respawn rule"],
    );
  } else if (num(hp.cur) <= 0) {
    // Whoever rolls on dies in one turn, and the tale stands still meanwhile.
    const isUsed = acting(state.combat)?.pc && blowsStruck(state.combat) > 0;
    // The roll button goes once this holds, so that one turn doesn't offer a second save. The tone
    // falls to “warn” as well, which puts the alert behind a new level.
    const hasRolled = isUsed && !!state.saga.queued?.length;
    const next = hasRolled ? " That was this turn’s save: go on with the story." : "";
    yield tell(
      hasRolled ? "warn" : "bad",
      "Down at 0 HP",
      `${name} is down at 0 HP — death saves ${num(deathSaves.ok)}✓ / ${num(deathSaves.fail)}✗.${next}`,
      !hasRolled && ["deathSave", "Roll death save"],
      ["heal", "Heal"],
      ["defeat", respawns ? "Defeated — respawn" : "Fallen"],
    );
  } else if (canHealByRest(state)) {
    const { cur, max } = character.hitDice;
    yield tell(
      "good",
      "Rested: Hit Dice",
      `${name} has rested: Hit Dice can heal now. HP ${hp.cur}/${hp.max}, ${cur} of ${max} dice left.`,
      ["hitDice", "Spend Hit Dice"],
    );
  } else if (isHurt(character)) {
    // The name is matched anywhere and in either case, and the first match with uses left counts.
    // With 0 and 1 left on two such features the button reads “Second Wind (1)”; with none left it
    // is dropped.
    const winds = features.filter((feature) => /second wind/i.test(feature.name));
    const left = num(winds.find((feature) => num(feature.usesLeft) > 0)?.usesLeft);
    // The points stand in the text, and the text is part of the key for putting aside: put aside
    // at 5/20, the alert comes back at 4/20.
    yield tell(
      "warn",
      `Low HP: ${hp.cur}/${hp.max}`,
      `Low HP: ${hp.cur}/${hp.max}.`,
      left > 0 && ["wind", `Second Wind (${left})`],
      ["short", "Short rest"],
      ["heal", "Heal"],
    );
  }
}

/** What needs the player now, the most urgent first. */
export function* alertsOf(state: CampaignState): Generator<Alert> {
  const { loadError } = saving;
  const { openCaches, negatives, char, charXP } = derive(state);
  const { name, exhaustion } = state.character;
  if (rest.isMissing) {
    yield tell(
      "bad",
      "Not all here",
      "A part of Lanternfall could not be loaded. Your campaigns are safe, and what you press waits for it.",
      ["rest", "Load again"],
    );
  }
  // `canWait` knows this alert and the one above by their keys `resume` and `rest`: under other
  // keys they could be put aside.
  if (loadError) {
    yield tell(
      "bad",
      "Saving is paused",
      `Your saved campaign couldn't be read (${loadError.message}). Saving is paused so nothing is overwritten.`,
      ["downloadBad", "Download unreadable save"],
      ["resume", "Continue with workbook data"],
    );
  }
  for (const key of saving.copies) {
    const name = entryOf(copiedId(key) ?? "")?.name ?? "A campaign";
    yield tell(
      "warn",
      "Went on in two places",
      `${name} went on in two places at once. One version is in your campaigns; what was played in the other is kept as a copy.`,
      [`openCopy:${key}`, "Open the copy"],
      [`leaveCopy:${key}`, "Leave it in storage"],
    );
  }
  yield* versions();
  yield* givenWay();
  // Kept as a list because it is read on both sides of the new level, and a generator can be
  // walked only once.
  const hurt = [...wounds(state)];
  const isFall = ({ tone }: Alert): boolean => tone === "bad";
  yield* hurt.filter(isFall);
  // A new level is seldom: wounds can wait behind it.
  if (char.levelUpReady && char.next) {
    yield tell(
      "good",
      `Level ${char.next.level} is ready`,
      `${charXP} XP — ${name} is ready for level ${char.next.level}!`,
      ["levelUp", "Level up"],
    );
  }
  yield* hurt.filter((one) => !isFall(one));
  for (const { id, site, items, gold } of openCaches) {
    yield tell(
      "info",
      "Recovery cache",
      `Recovery cache ${id} at ${site}: ${items.length} item(s)${gold ? ` + ${gold} gp` : ""} waiting to be reclaimed.`,
      [`recover:${id}`, "Recovered it"],
    );
  }
  if (negatives.length) {
    const list = negatives.map((item) => `${item.name} (${item.onHand})`).join(", ");
    yield tell(
      "warn",
      "Negative stock",
      `Negative stock: ${list} — record the missing purchase or correct the log.`,
      ["inv", "Open inventory"],
    );
  }
  // Only the last fight in the list is looked at: an earlier one that is still pending isn't told
  // here.
  const fight = state.encounters?.at(-1);
  if (fight?.pending) {
    yield tell(
      "info",
      "A fight to review",
      `The fight on Day ${fight.day} left something open: say what became of its foes, and what they were worth.`,
      [`review:${fight.id}`, "Review its XP"],
    );
  }
  // Level 1 reads index 0. Level 0 reads index -1 and finds nothing, as does a level beyond the
  // list, so no alert comes.
  const effect = EXHAUSTION[num(exhaustion) - 1];
  if (effect)
    yield tell("warn", `Exhaustion ${exhaustion}`, `Exhaustion level ${exhaustion}: ${effect}.`);
}

/** Alerts that the player has put aside: one whose words change is another one. */
const aside = new Set<string>();
/**
 * The owner is part of the key, so words put aside under one owner are still told under another.
 */
const keyOf = ({ text }: Alert): string => `${owner()} ${text}`;
/** The player looks at those that wait as well. */
let isOpen = false;

/** While nothing can be saved, or half the program is missing, that is never put aside. */
const canWait = ({ buttons }: Alert): boolean =>
  !buttons.some(([key]) => key === "resume" || key === "rest");

export function putAside(key: string): void {
  aside.add(key);
}

export function showWaiting(): void {
  isOpen = !isOpen;
}

export function alert(one: Alert, waiting: Drawable = nothing): Markup {
  const { tone, text, buttons } = one;
  // Filtered before the index is taken, so the “ember” look of a bad alert falls to the first
  // button really shown. `canWait` looks at the unfiltered buttons: an alert that must stay does
  // so even while its button isn't ready.
  const ready = buttons.filter(([key]) => isReady(key));
  return html`
    <div class="alert ${tone}">
      <p>${text}</p>
      ${ready.map(([key, label], index) => html`<button type="button" class="btn small ${tone === "bad" && index === 0 ? "ember" : "ghost"}" data-alert="${key}">${label}</button>`)}
      ${waiting}
      ${
        canWait(one) &&
        html`<button type="button" class="btn small ghost aside" data-alert-aside="${keyOf(one)}" title="Put this aside"
          aria-label="Put aside: ${text}">${icon("x")}</button>`
      }
    </div>`;
}

/** What the player hasn't put aside, the most urgent first. */
export function openAlerts(state: CampaignState): Alert[] {
  const all = [...alertsOf(state)];
  // Made from all alerts, put aside or not, so a key stays in `aside` as long as its alert still
  // holds. Keys of another owner are passed over below, since this state says nothing about their
  // alerts.
  const keys = new Set(all.map(keyOf));
  // What is over and comes again is told again.
  for (const key of aside) if (key.startsWith(`${owner()} `) && !keys.has(key)) aside.delete(key);
  return all.filter((one) => !aside.has(keyOf(one)));
}

/** The most urgent alert; the others wait behind their number. */
export function alerts(state: CampaignState): Markup {
  const [first, ...others] = openAlerts(state);
  if (!first) return nothing;
  const count = others.length;
  const words = isOpen ? "Show one alert" : `Show ${count} more ${count > 1 ? "alerts" : "alert"}`;
  const number = html`
    <button type="button" class="btn small ghost waiting" data-alert-more aria-expanded="${String(isOpen)}"
      title="${words}" aria-label="${words}">${isOpen ? icon("chev") : `+${count}`}</button>`;
  // A lone alert gets no count button. With three alerts it shows “+2”, and it stays on the first
  // one while the list is open, to close it again.
  return html`${alert(first, count > 0 && number)}${isOpen && others.map((one) => alert(one))}`;
}
