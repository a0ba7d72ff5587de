/*
 * Applies the "ventures" part of an update and logs what came of it. For each entry ventureOf
 * finds or makes the record, PARTS then hands the elements of each list to their part in a fixed
 * order, and settling comes last. Because the parts share one venture, a member hired by an entry
 * can be changed or dismissed further on in the same entry. Hires, awards and stock run inside
 * orWarn, which turns a refusal into a warning; a refusal in the other parts leaves applyUpdate
 * and stops the update.
 */
import { isRecord, type Loose, listOf } from "../../../basics/data";
import { html } from "../../../basics/markup";
import { textOf } from "../../../campaign/figures/collections";
import { signed } from "../../../campaign/figures/skills";
import type { CrewMember, HeroView, Venture } from "../../../campaign/record";
import { isGiven } from "../../actions/given";
import { recordOf } from "../../keys/entries";
import type { UpdateKey, UpdateLog } from "../../keys/table";
import { orWarn } from "../../update/record-keys";
import { post } from "./books";
import { dismiss, upsertStaff } from "./crew";
import { awardCrew } from "./crew-tracks";
import { dailyChange } from "./daily";
import { add, blank, byKey, find } from "./records";
import { settle } from "./settle";
import { stockChange } from "./stock";

/** What the Game Master changes of a venture's own record. */
const FIELDS = ["kind", "tie", "location", "notes"] as const;

function fieldsIn(entry: Loose): Partial<Venture> {
  // Null and undefined leave the stored text alone, while an empty string gets through and clears
  // it.
  const given = FIELDS.filter((key) => entry[key] !== undefined && entry[key] !== null);
  return Object.fromEntries(given.map((key) => [key, textOf(entry[key])]));
}

/** The venture that the entry speaks of, made if there is none of its name. */
function ventureOf(state: HeroView, entry: Loose, log: UpdateLog): Venture | undefined {
  // An id that finds nothing falls back to the name, so an unknown id with a new name opens a
  // venture.
  const known = find(state, textOf(entry.id)) ?? find(state, textOf(entry.name));
  // The name isn't among the fields, so an entry for "Brass Nail" doesn't rename "The Brass Nail".
  if (known) return Object.assign(known, fieldsIn(entry));
  const name = textOf(entry.name).trim();
  if (!name) {
    log.warn(html`Unknown venture ${textOf(entry.id)} — include "name" to create it`);
    return undefined;
  }
  const made = add(state, blank(state, { name, ...fieldsIn(entry) }));
  log.op(html`New venture <b>${name}</b> (${made.id})`);
  return made;
}

/** One of the lists in an entry: each takes the state, its venture, one element and the log. */
type Part = (state: HeroView, venture: Venture, element: unknown, log: UpdateLog) => void;

const AWARDS = ["xp", "trackLevel"] as const;
/**
 * A staff entry with no keys but these is an award alone and leaves the member's own record
 * untouched.
 */
const ONLY_AWARDS: readonly string[] = ["name", "id", "track", "activity", ...AWARDS];

function award(
  state: HeroView,
  { name }: Venture,
  member: CrewMember,
  entry: Loose,
  log: UpdateLog,
): void {
  // A track or activity without XP or a level awards nothing.
  if (!AWARDS.some((key) => isGiven(entry[key]))) return;
  // This has its own orWarn, so an unknown track is only warned about and the hire or change made
  // before it stands.
  orWarn(log, () => {
    const { k: track, before, after } = awardCrew(state, member, entry);
    const given = isGiven(entry.xp);
    // If both XP and a level are given, the line tells the XP; a level reached is added after it.
    const what = given
      ? `${signed(Number(entry.xp))} ${track.name} XP`
      : `${track.name} level ${after}`;
    const risen = after > before && html` — <b>${track.name} level ${after}!</b>`;
    log.op(html`${name}: <b>${member.name}</b> ${what}${risen}`);
  });
}

const hire: Part = (state, venture, element, log) =>
  orWarn(log, () => {
    // Anything but an object is taken as the name, so "Cy" alone is a full hire.
    const entry = isRecord(element) ? element : { name: element };
    const { m, added } = upsertStaff(state, venture, entry);
    const role = m.role && ` (${m.role})`;
    // A wage of 0 gives false, which html leaves out of the line.
    const wage = m.wage !== 0 && `, ${m.wage} gp/day`;
    log.op(
      html`${venture.name}: ${added ? "hired" : "updated"} <b>${m.name}</b>${role}${wage}`,
      // It costs gold from now on.
      added
        ? {
            kind: "companion",
            figure: m.name,
            text: ["hired", role, wage].filter(Boolean).join(""),
            tone: "good",
          }
        : undefined,
    );
    award(state, venture, m, entry, log);
  });

const changeStaff: Part = (state, venture, element, log) => {
  // Runs outside orWarn, so an element that isn't an object, such as null, refuses the whole
  // update.
  const entry = recordOf('Every entry of "staff"', element);
  const member = byKey(venture.staff, textOf(entry.id)) ?? byKey(venture.staff, textOf(entry.name));
  if (!member) {
    const named = textOf(entry.name) || textOf(entry.id);
    log.warn(html`${venture.name}: no crew member "${named}" — use "hire" to add someone`);
    return;
  }
  // {name, xp} skips this step and goes straight to the award; with a status added, the record is
  // updated first.
  if (Object.keys(entry).some((key) => !ONLY_AWARDS.includes(key))) {
    // Only who names the id means to write the name anew.
    const name = entry.id === member.id ? entry.name : undefined;
    // Passing the id found above makes sure that the same member is changed, even if the entry
    // used a short name.
    upsertStaff(state, venture, { ...entry, id: member.id, name });
    log.op(html`${venture.name}: <b>${member.name}</b> updated`);
  }
  award(state, venture, member, entry, log);
};

const letGo: Part = (state, venture, element, log) => {
  // A bare string goes in as the id, since byKey knows members by name as well: "bo" finds Bo.
  const { id, name } = isRecord(element) ? element : { id: element, name: "" };
  const member = byKey(venture.staff, textOf(id)) ?? byKey(venture.staff, textOf(name));
  // Someone who isn't there is passed over without a warning, so repeating a dismissal does no
  // harm.
  if (!member) return;
  dismiss(state, venture, member);
  log.op(html`${venture.name}: <b>${member.name}</b> left`);
};

/**
 * Not wrapped in orWarn: a change of "5 gp" refuses the whole update. A repeated id is only told
 * as skipped.
 */
const bookGold: Part = (state, venture, element, log) => {
  const entry = isRecord(element) ? element : {};
  const { duplicate, change } = post(state, venture, entry);
  log.op(
    duplicate
      ? html`${venture.name}: skipped repeated gold entry ${textOf(entry.id)}`
      : html`${venture.name}: ${signed(change)} gp — ${textOf(entry.desc)}`,
  );
};

const changeStock: Part = (state, venture, element, log) =>
  orWarn(log, () => {
    // Without meta, stockChange matches goods by name alone and doesn't compare their unit.
    const entry = isRecord(element) ? element : {};
    // What kind of thing it is, only a hero's own item knows.
    const { item, row, duplicate } = stockChange(state, venture, { ...entry, meta: undefined });
    log.op(
      duplicate
        ? html`${venture.name}: skipped repeated stock entry ${row.id}`
        : html`${venture.name} stock: ${signed(row.qty)} ${item.unit} <b>${item.name}</b>`,
    );
  });

/**
 * As with gold, a missing amount refuses the whole update instead of giving a warning.
 */
const changeDaily: Part = (state, venture, element, log) => {
  const line = dailyChange(state, venture, isRecord(element) ? element : {});
  if (line) log.op(html`${venture.name}: daily ${line.name} ${signed(line.change)} gp`);
};

/** In the order in which they take effect. */
const PARTS: readonly (readonly [key: string, part: Part])[] = [
  ["hire", hire],
  ["staff", changeStaff],
  ["dismiss", letGo],
  ["gold", bookGold],
  ["stock", changeStock],
  ["daily", changeDaily],
];

function settleBooks(state: HeroView, venture: Venture, log: UpdateLog): void {
  const settled = settle(state, venture);
  if (!settled) {
    log.op(html`${venture.name}: nothing owed`);
    return;
  }
  const { days, lines } = settled;
  // The lines can be empty although there was something to settle; the text then says that nothing
  // was due.
  log.op(html`${venture.name}: settled ${days} day(s) — ${lines.join(", ") || "nothing due"}`);
}

export function applyUpdate(state: HeroView, value: unknown, log: UpdateLog): void {
  // A single entry may come without a list around it; elements that aren't objects are dropped.
  for (const entry of listOf(value).filter(isRecord)) {
    const venture = ventureOf(state, entry, log);
    // ventureOf has already logged the warning, and the entries after this one still run.
    if (!venture) continue;
    for (const [key, part] of PARTS) {
      for (const element of listOf(entry[key])) part(state, venture, element, log);
    }
    // Comes after the parts, so what this entry hired, dismissed or booked is in place when the
    // sums are made.
    if (entry.settle) settleBooks(state, venture, log);
  }
}

/**
 * The text in taught describes the entries by the keys read above, so a key renamed in PARTS has
 * to be renamed here too.
 */
export const venturesKey: UpdateKey = {
  key: "ventures",
  taught:
    'list of {"id" or "name", "kind", "gold": [{"id", "desc", "change" (a plain number of gold pieces)}], "stock": [{"id", "name", "qty", "unit", "value", "gold"}], "hire": [{"name", "role", "team", "wage" (gp a day)}], "staff": [{"name", "status"}] with crew skill XP as "track", "xp", "activity" and a starting "trackLevel" on a hire, "dismiss": [names], "daily": [{"name", "change"}], "settle": true}',
  apply: applyUpdate,
};
