/*
 * Sorts a weapon, given as a record or as plain text, into the kind whose sounds it gets. What is
 * known of it is joined into one lower-case text, and an ordered table of patterns is tried on it
 * until one matches. Names stand above damage words, so the order of the rows is part of the
 * result.
 */
import { isRecord, type Loose } from "../../basics/data";
import type { WeaponKind } from "../effects/recipes";

type Row = readonly [kind: WeaponKind, words: RegExp];

/**
 * Edges around "gun" keep out "begun", and leave "blowgun" to the bows.
 */
const GUNS =
  /firearm|pistol|rifle|musket|blunderbuss|revolver|shotgun|carbine|\bguns?\b|arquebus|flintlock|handgonne|cannon|\bglock|\bar-?15|blaster|plasma/;
const BOWS = /crossbow|longbow|shortbow|\bbows?\b|arrow|quarrel|blowgun|\bdarts?\b|harpoon/;
const ROCKS = /\bsling\b|\brocks?\b|\bstones?\b|pebble|\bbricks?\b/;
const FISTS = /unarmed|\bfists?\b|\bpunch|\bkick|\bslam|headbutt|elbow|knee/;
const CLUBS =
  /hammer|\bmace|\bclub|cudgel|\bmaul|flail|morning ?star|quarterstaff|\bstaff\b|\bcosh|\bsap\b|\bchair|\bstool|\blogs?\b|\bplank|\bpan\b|\bpots?\b|shovel|candlestick|branch|stick|\bbite/;
const BLADES =
  /sword|blade|dagger|knife|knives|axe|hatchet|scimitar|rapier|sab(?:re|er)|glaive|halberd|scythe|sickle|spear|\bpike|lance|trident|javelin|katana|cutlass|machete|\bclaws?\b|talon|\bhorns?\b|\btusks?\b|\bstings?\b/;

/** What the weapon is called decides before the kind of its damage. */
const KINDS: readonly Row[] = [
  ["gun", GUNS],
  ["bow", BOWS],
  ["rock", ROCKS],
  ["unarmed", FISTS],
  ["blunt", CLUBS],
  ["blade", BLADES],
  ["gun", /ammunition/],
  ["blunt", /bludgeoning/],
  ["blade", /slashing|piercing/],
];

const THROWN = /thrown/;

/**
 * Empty fields are dropped, so that no "undefined" gets into the text.
 */
const textOf = ({ name, props, type, notes, category }: Loose): string =>
  [name, props, type, notes, category].filter(Boolean).join(" ");

/** What a weapon sounds like, by all that is known of it; empty when nothing tells. */
export function weaponKind(weapon: unknown): WeaponKind | "" {
  const isImprovised = isRecord(weapon) && !!weapon.improvised;
  const text = (isRecord(weapon) ? textOf(weapon) : String(weapon ?? "")).toLowerCase();
  // A thrown improvised chair stops at "rock", above the "blunt" row that its name would match. A
  // crossbow with ammunition stops at "bow", before "ammunition" could make it a gun.
  const found = KINDS.find(
    ([kind, words]) => words.test(text) || (kind === "rock" && isImprovised && THROWN.test(text)),
  );
  return found?.[0] ?? "";
}
