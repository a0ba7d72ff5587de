/*
 * Turns the open campaign into lines of text for a report. Each function reads the live state
 * afresh and changes nothing, so they can be called in any order. Figures that the state doesn't
 * hold directly, such as gold and experience, come from derive. A part that doesn't apply is
 * handed to line as a false value, and whole optional lines are left out by returning or spreading
 * an empty list.
 */
import { derive } from "../../campaign/figures/derive";
import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { turnCount } from "../../master/turns";
import { label, list, type PartyEntry } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { brief as spellsBrief } from "../../rules/spells/brief";
import { TW } from "../../tw";
import { line } from "./line";

/** What the report says of the open campaign. */

const LATEST_TURNS = 8;
/**
 * In characters for each turn: with 8 turns, the quoted story stays within 32,000 characters plus
 * the speakers' names.
 */
const TURN_LENGTH = 4000;

function hero(): string {
  const { character, campaign, progression } = get();
  const { name, ancestry, classPath, hp, conditions, exhaustion } = character;
  const { gold, purse, char, charXP, smith, smithXP } = derive();
  const ailing = conditions.length ? ` (${conditions.join(", ")})` : "";
  // The trade is reported only once the hero has at least one level entry in it.
  const hasTrade = progression.smithLevels.length > 0;
  return line(
    `Hero ${name} — ${ancestry} ${classPath}`,
    `HP ${hp.cur}/${hp.max}${ailing}`,
    !!exhaustion && `exhaustion ${exhaustion}`,
    `Gold ${gold} (${purse.carried} carried)`,
    `Char L${char.level} ${charXP} XP`,
    hasTrade && `${campaign.labels.track || "Smith"} L${smith.level} ${smithXP} XP`,
  );
}

/**
 * Gives the label followed by the marks that apply, as in "[playing] [away]"; someone not present
 * also gets the location and assignment, joined by a semicolon.
 */
function member(entry: PartyEntry): string {
  const elsewhere = [entry.location, entry.assignment].filter(Boolean).join("; ");
  const marks = [
    entry.active && "[playing]",
    entry.away && "[away]",
    !entry.present && `[at ${elsewhere}]`,
  ];
  return [label(entry), ...marks].filter(Boolean).join(" ");
}

function story(): string {
  const { saga } = get();
  const { archive, tokens, turns, summary } = saga;
  const chapters = archive?.list.length;
  // Without an archive, or with an empty one, chapters is undefined or 0 and the brackets are left
  // out.
  const archived = chapters ? ` (${archive.count} in ${chapters} chapters)` : "";
  // Counts only the turns still in the saga's own list; archived ones aren't in it.
  const replies = turns.filter(({ role }) => role === "gm").length;
  const master = TW.gm?.config();
  return line(
    `Story: ${turnCount(get())} turns${archived} (${replies} GM replies in the save)`,
    `summary ${summary ? "yes" : "no"}`,
    master && `GM: ${master.name} / ${master.model || "—"}`,
    `auto-apply ${prefs.get().ai.autoApply ? "on" : "off"}`,
    `tokens ${tokens.in + tokens.out}`,
    `last GM error: ${TW.gm?.error || "none"}`,
  );
}

export function records(): string {
  const { materialLog, ledger, xpLog, contracts, crafting, journal } = get();
  const { items, activeContracts, activeCrafts } = derive();
  // An item with nothing on hand, or with negative stock, doesn't count as held; negative stock
  // has its own figure in fight().
  return line(
    `Items held ${items.filter(({ onHand }) => onHand > 0).length}`,
    `Item events ${materialLog.length}`,
    `Ledger ${ledger.length}`,
    `XP awards ${xpLog.length}`,
    `Contracts ${contracts.length} (${activeContracts.length} open)`,
    `Jobs ${crafting.length} (${activeCrafts.length} active)`,
    `Journal ${journal.length}`,
  );
}

export function fight(): string {
  const { active, round, list: combatants } = get().combat;
  const { openCaches, negatives } = derive();
  // Outside a fight the round and the combatants are left out, even if the list still has entries.
  return line(
    `Combat: ${active ? `round ${round}, ${combatants.length} combatants` : "none"}`,
    `Recovery caches open: ${openCaches.length}`,
    `Negative stock: ${negatives.length}`,
  );
}

/**
 * The spells and the party are spread in as lists of one or none, so a campaign without them gets
 * no blank line.
 */
export function snapshot(): string[] {
  const state = get();
  const { meta, campaign } = state;
  const spells = spellsBrief(state);
  return [
    "--- Campaign snapshot ---",
    `Day ${meta.day}, ${meta.time} @ ${meta.location || "?"}`,
    line(
      `Campaign "${campaign.name}" (${campaign.format}, ${campaign.preset || "—"})`,
      `modules: ${campaign.modules.join(", ")}`,
    ),
    hero(),
    ...(spells ? [spells] : []),
    ...(on(state) ? [`Party: ${list(state).map(member).join(", ")}`] : []),
    story(),
  ];
}

export function settings(): string {
  // JSON keeps text and numbers apart in the report: "5" in quotes is a string, 5 is a number.
  const set = Object.entries(get().settings).filter(([key]) => key !== "resources");
  return `Settings: ${set.map(([key, value]) => `${key}=${JSON.stringify(value)}`).join(", ")}`;
}

/** How fast the Game Master answered lately; nothing before the first timed reply. */
export function speed(): string[] {
  // Untimed replies are dropped before the cut, so up to 20 timed ones are found even when others
  // lie between them.
  const timed = get()
    .saga.turns.flatMap((turn) => (turn.role === "gm" && turn.ms ? [turn] : []))
    .slice(-20);
  // Also keeps Math.max below from an empty list, for which it gives -Infinity.
  if (!timed.length) return [];
  const seconds = (milliseconds: number): string => `${(milliseconds / 1000).toFixed(1)} s`;
  // Typical means the middle time, which one very slow reply hardly moves. With an even number the
  // upper of the two middle ones is taken: 2000, 4000, 6000 and 9000 ms give "6.0 s". Missing
  // times are left out first, and if none remain it says "not recorded".
  const typical = (times: readonly (number | undefined)[]): string => {
    const known = times.filter((time): time is number => !!time).sort((one, other) => one - other);
    const middle = known[Math.floor(known.length / 2)];
    return middle ? seconds(middle) : "not recorded";
  };
  const whole = timed.map(({ ms }) => ms);
  return [
    `Game Master speed, last ${timed.length} replies: first words ${typical(timed.map(({ firstMs }) => firstMs))} typical, whole reply ${typical(whole)} typical, slowest ${seconds(Math.max(...timed.map(({ ms = 0 }) => ms)))}`,
  ];
}

export function recentStory(): string[] {
  // Notes go before the cut, so they don't use up any of the eight places.
  const told = get().saga.turns.filter(({ role }) => role !== "note");
  return [
    "",
    "--- Recent Story (saved turns) ---",
    ...told.slice(-LATEST_TURNS).map((turn) => {
      const name = turn.role === "player" && turn.heroName ? ` · ${turn.heroName}` : "";
      return `[${turn.role}${name}] ${turn.text.slice(0, TURN_LENGTH)}`;
    }),
  ];
}
