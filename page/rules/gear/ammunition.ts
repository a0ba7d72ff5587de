import { num } from "../../basics/numbers";
import { folded } from "../../basics/texts";
import type { Attack, HeroView, Item } from "../../campaign/record";
import { canBeMade, weaponOf } from "./attack-rows";
import { type Belongings, belongingsOf } from "./belongings";
import { lookup } from "./catalogue/lookup";
import { classify } from "./classify";
import { GUN, isUsualAmmunition, type Shooter, shooterIn } from "./shooting";

/** What a weapon of the usual kinds shoots, as a test of its name; nothing for any other. */
export function ammoKind(weapon: string): RegExp | undefined {
  const kind = shooterIn(weapon);
  return kind === GUN ? undefined : kind?.ammunition;
}

/** What shoots and has no known name is a gun of some age. */
const kindOf = (weapon: string): Shooter => shooterIn(weapon) ?? GUN;

const isAmmoName = (name: string): boolean => classify({ name }).kind === "ammunition";

export const isAmmo = (item: Item): boolean => classify(item).kind === "ammunition";

const FOR_GUNS =
  /\b(?:cartridges?|rounds?|bullets?|shells?|magazines?|mags?|clips?|cells?|charges?)\b/i;

const MARK = /^(matches|ammunition for|ammo for|for)\s+(?:(?:the|an?)\s+)?([^·;,(]*)/i;
const KIND_MARK =
  /^(?:(?:all|any) )?(?:(?:cross|long|short)?bows|bow|crossbow|slings?|blowguns?|firearms?|guns?|muskets|pistols|revolvers|rifles|shotguns)$/;

/** What is written on ammunition: a weapon's name, which keeps all others from it, or kinds of weapons. */
interface Mark {
  text: string;
  weapon?: boolean;
  kinds?: readonly Shooter[];
}

/** Whether only one weapon shoots it. */
export const isForOneWeapon = (item: Pick<Item, "props">): boolean => !!markOf(item).weapon;

function markOf({ props }: Pick<Item, "props">): Mark {
  const [, word = "", rest = ""] = MARK.exec(props.trim()) ?? [];
  const text = folded(rest.trim().replace(/\.$/, ""));
  const parts = text.split(/ (?:and|or) /);
  if (parts.every((part) => KIND_MARK.test(part))) return { text, kinds: parts.map(kindOf) };
  // "For hunting deer" names no weapon.
  const isWeapon = word.toLowerCase() !== "for" || !!shooterIn(text);
  return { text, weapon: !!text && isWeapon };
}

/** What a mark may call the weapon: a "+1 Longbow" is a longbow too. */
function namesOf(weapon: Item | null): string[] {
  if (!weapon) return [];
  const known = lookup(weapon.name);
  return [weapon.name, ...(known && !known.guessed ? [known.base.name] : [])].map(folded);
}

/** "Matches Longbow", "for hand crossbows". */
const isMarkFor = ({ text }: Mark, weapon: readonly string[]): boolean =>
  weapon.some((name) => text === name || text === `${name}s` || text.startsWith(`${name} `));

const isNamedFor = (item: Item, weapon: readonly string[]): boolean =>
  isMarkFor(markOf(item), weapon) ||
  weapon.some((name) => {
    const own = folded(item.name);
    return own.startsWith(`${name} `) && isAmmoName(own.slice(name.length));
  });

/** Whether the weapon can shoot it. */
function fits(item: Item, weapon: readonly string[], text: string): boolean {
  const mark = markOf(item);
  const kind = kindOf(text);
  if (mark.weapon) return isMarkFor(mark, weapon);
  if (mark.kinds) return mark.kinds.includes(kind);
  return kind.ammunition.test(item.name);
}

const available = ({ onHand }: Belongings, item: Item): number =>
  onHand(item.id) - num(item.reserved);

const canShoot = (belongings: Belongings, item: Item): boolean =>
  belongings.isHere(item) && available(belongings, item) > 0;

function candidates(belongings: Belongings, weapon: Item | null, text: string): Item[] {
  const names = namesOf(weapon);
  const pool = belongings.state.items.filter((item) => item !== weapon && isAmmo(item));
  const named = pool.filter((item) => isNamedFor(item, names));
  const isThere = (item: Item): boolean => canShoot(belongings, item);
  if (named.some(isThere)) return named;
  const free = pool.filter((item) => fits(item, names, text));
  // What was made for the weapon is used up or elsewhere: what was bought since does as well.
  return named.length && !free.some(isThere) ? named : free;
}

/** The ammunition that the weapon can shoot, in the order of the items. */
export const ammoFor = (state: HeroView, weapon: Item | null, text: string): Item[] =>
  candidates(belongingsOf(state), weapon, text);

/** All that is known of the weapon: its name, its own figures and those of the catalogue. */
const textOf = (weapon: Item | null): string =>
  weapon ? [weapon.name, weapon.props, lookup(weapon.name)?.base.props].join(" ") : "";

function needsAmmo({ ammo, natural }: Attack, weapon: Item | null): boolean {
  if (ammo) return true;
  if (natural) return false;
  const text = textOf(weapon);
  if (/ammunition/i.test(text)) return true;
  return !!shooterIn(text) && !/^\s*thrown|thrown \(/i.test(weapon?.props ?? "");
}

/** Ammunition of no known kind fits where the player puts it. */
function inSlot({ worn }: Belongings): Item[] {
  const item = worn("ammo");
  if (!item || !isAmmo(item)) return [];
  const { weapon, kinds } = markOf(item);
  const isKnown = FOR_GUNS.test(item.name) || isUsualAmmunition(item.name);
  return weapon || kinds || isKnown ? [] : [item];
}

function choose(belongings: Belongings, weapon: Item | null): Item | undefined {
  const text = textOf(weapon);
  const fitting = candidates(belongings, weapon, text);
  const all = fitting.length ? fitting : inSlot(belongings);
  const usable = all.filter((item) => canShoot(belongings, item));
  const ready = usable.find((item) => item === belongings.worn("ammo"));
  if (ready) return ready;
  if (usable.length === 1) return usable[0];
  return all.length === 1 ? all[0] : undefined;
}

/** What was chosen for the attack wins, until the last of it is spent. */
function chosenBefore(belongings: Belongings, id: string, weapon: Item | null): Item | undefined {
  const own = belongings.current(id);
  if (own && belongings.onHand(own.id) > 0) return own;
  const next = choose(belongings, weapon);
  return next && canShoot(belongings, next) ? next : own;
}

function resolve<Known extends Attack>(
  belongings: Belongings,
  attack: Known,
): Known & { ammoRequired: boolean } {
  const weapon = weaponOf(belongings, attack);
  const resolved = { ...attack, ammoRequired: needsAmmo(attack, weapon) };
  if (!resolved.ammoRequired) return resolved;
  const chosen = attack.ammo
    ? chosenBefore(belongings, attack.ammo, weapon)
    : choose(belongings, weapon);
  if (chosen) resolved.ammo = chosen.id;
  return resolved;
}

/** The attack with the ammunition that it will spend, or none; the sheet stays as it is. */
export function resolveAttack<Known extends Attack>(
  state: HeroView,
  attack: Known,
): Known & { ammoRequired: boolean };
export function resolveAttack(state: HeroView, attack: null): null;
export function resolveAttack(state: HeroView, attack: Attack | null): Attack | null {
  return attack && resolve(belongingsOf(state), attack);
}

/** Why the attack can't be made now; empty when it can. */
export function attackResourceIssue(state: HeroView, attack: Attack): string {
  const belongings = belongingsOf(state);
  if (!canBeMade(belongings, attack)) return "That weapon is no longer with this hero.";
  const { ammoRequired, ammo } = resolve(belongings, attack);
  if (!ammoRequired) return "";
  if (!ammo) {
    return `Choose the ammunition for ${attack.name} in Character → Edit attack, or record the ammunition actually carried.`;
  }
  const item = belongings.find(ammo);
  if (item && belongings.isHere(item) && available(belongings, item) >= 1) return "";
  return `No available, carried ${item?.name ?? "ammunition"} remains for ${attack.name}.`;
}
