/*
 * Brings a hero from another campaign into this party. The data given is checked and copied, cut
 * to fixed limits, and built into a bundle whose logs start afresh. The hero gets an unused id and
 * joins the party; migrate then completes the record, and only after that are gold and experience
 * booked. Refusals for a missing character, a missing name or a name already taken come before the
 * hero is added. The journal entry closes the arrival.
 */
import { copied, isRecord, type Loose, safeKey } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { seqId } from "../../campaign/figures/ids";
import { journal } from "../../campaign/figures/journal";
import { assertDataKeys } from "../../campaign/migrate/key-guard";
import type { Bundle, CampaignState } from "../../campaign/record";
import { xp } from "../actions/experience";
import { gold } from "../actions/gold";
import { color } from "../heroes/colors";
import { list } from "../heroes/list";
import { withHero } from "../heroes/model";
import { ensure } from "../party/ensure";
import { migrate } from "../party/migrate";
import { levelFrom } from "../party/raise";
import { heroName } from "./names";

/**
 * Limits on what one hero may bring. Longer lists and texts are cut and larger numbers lowered,
 * without a refusal.
 */
const MOST_ITEMS = 300;
const MOST_FEATURES = 200;
const MOST_OF_ONE = 100_000;
/**
 * Holds for gold and for experience points alike.
 */
const MOST_COINS = 10_000_000;
const ID = 40;
const ITEM_NAME = 100;
const ORIGIN = 80;

const rows = (value: unknown): Loose[] => (Array.isArray(value) ? value.filter(isRecord) : []);
/**
 * Cuts off fractions and keeps the result from 0 up to the limit: 2.9 gives 2, and -3 gives 0.
 */
const whole = (value: unknown, most: number): number => clamp(Math.trunc(num(value)), 0, most);

function itemsOf(travelling: Loose): Loose[] {
  // Rows without an id or a name go first, so they don't use up the 300 places. The ids pass
  // through safeKey because they become keys of itemNames.
  return rows(travelling.items)
    .filter(({ id, name }) => id && name)
    .slice(0, MOST_ITEMS)
    .map((item) => ({
      ...copied(item),
      id: safeKey(String(item.id).slice(0, ID)),
      name: String(item.name).slice(0, ITEM_NAME),
    }));
}

/** The hero's slots in their new campaign: the logs begin with what is brought along. */
function bundleOf(character: Loose, travelling: Loose, day: number): Loose {
  const items = itemsOf(travelling);
  const features: unknown[] = Array.isArray(travelling.features) ? travelling.features : [];
  const qty = isRecord(travelling.qty) ? travelling.qty : {};
  // Gold starts at 0 and the ledger empty, because addBrought books the gold and experience
  // afterwards. An item whose quantity is missing, zero or negative counts as one.
  return {
    character,
    features: copied(rows(features.slice(0, MOST_FEATURES))),
    items,
    itemNames: Object.fromEntries(items.map(({ id, name }) => [id, name])),
    materialLog: items.map(({ id }) => ({
      id: `BRING-${id}`,
      day,
      itemId: id,
      qty: whole(qty[String(id)], MOST_OF_ONE) || 1,
      reason: "Brought along",
      project: "SETUP",
    })),
    ledger: [],
    xpLog: [],
    caches: [],
    goldCarried: 0,
    openingGold: 0,
  };
}

/** Adds a hero's copy from another campaign, or from a friend's device; gives its new id. */
export function addBrought(state: CampaignState, given: unknown, player = ""): string {
  const party = ensure(state);
  const travelling = isRecord(given) ? given : {};
  // The keys are checked before anything of the hero is copied or read.
  assertDataKeys(travelling);
  if (!isRecord(travelling.character)) throw new Refusal("That hero could not be read.");
  // The keepHere mark is left behind; everything else on the character travels along as a copy.
  const { keepHere: _, ...character } = copied(travelling.character);
  const name = heroName(character.name);
  if (!name) throw new Refusal("Your hero needs a name.");
  const level = levelFrom(character.level);
  // The cleaned name and level replace the given ones, so the stored hero matches the name that is
  // compared below and the journal's text.
  Object.assign(character, { name, level });
  if (list(state).some((entry) => sameName(entry.name, name))) {
    throw new Refusal(
      `A hero named ${name} is already in this party. Rename yours or make a new one.`,
    );
  }
  const id = seqId(party.usedIds, "H");
  const from = typeof travelling.from === "string" ? travelling.from.slice(0, ORIGIN) : "";
  // A campaign without a day gives 0 here. The hero keeps that 0, while the item log starts at day
  // 1.
  const joined = num(state.meta.day);
  // Recorded at once, so that the next newcomer can't be given the same id.
  party.usedIds.push(id);
  party.heroes.push({
    id,
    player,
    color: color(undefined, party.heroes.length),
    // What a stranger's record lacks or has wrong, `migrate` mends.
    bundle: bundleOf(character, travelling, joined || 1) as unknown as Bundle,
    joined,
    from,
  });
  // Must run before gold and experience are booked, since those work on the bundle that it mends.
  migrate(state);
  withHero(state, id, (hero) => {
    // Nothing brought means no entry: a gold or experience figure of 0 is skipped.
    const change = whole(travelling.gold, MOST_COINS);
    const charXP = whole(travelling.xp, MOST_COINS);
    const notes = from ? `From ${from}` : "From another campaign";
    const gift = { category: "Gift", desc: "Gold brought along", purse: "carried" } as const;
    if (change) gold(hero, { ...gift, change, notes });
    const activity = "Experience from earlier adventures";
    if (charXP) xp(hero, { activity, charXP, smithXP: 0, notes: from });
  });
  const played = player ? ` (played by ${player})` : "";
  const kind = typeof character.classPath === "string" ? character.classPath : "";
  const who = `${name}, level ${level} ${kind}${played}`;
  journal(state, `${name} joins the party`, `${who}, arrives from ${from || "another adventure"}.`);
  return id;
}
