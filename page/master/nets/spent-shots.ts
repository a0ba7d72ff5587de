import { isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import type { HeroView, Item, RollRequest } from "../../campaign/record";
import { resolveAttack } from "../../rules/gear/ammunition";
import { idOf } from "../../rules/heroes/model";
import { byName } from "../../rules/party/names";
import { partsOf } from "../../rules/party/update-keys";
import { asksDamage } from "../rolls/wanted";
import { weaponAttack } from "../rolls/weapon";
import { lastRolls } from "./last-rolls";
import { anyOf } from "./sentences";

const AMMUNITION = anyOf("ammunition|ammo|cartridges?|bullets?|arrows?|bolts?|rounds?");
/** Ammunition that leaves the quiver in any other way than by the bow. */
const NO_SHOT = anyOf(
  "sold|sells?|selling|g[ai]v(?:es?|ing|en)|lost|loses?|broken?|breaks?|dropp?(?:s|ed)|burn\\w*|paid",
  "stolen?|trad\\w+|left|leaves?|craft\\w*|hid\\w*|stor(?:es?|ed|ing)|found|donat\\w+|destroy\\w*|confiscat\\w+",
);

const SHOT = anyOf(
  "loos\\w+|fir(?:es?|ed|ing)|shots?|shoot\\w*|spent|us(?:es?|ed)|attack\\w*|ammunition",
);

/** How many of the attacks spend a round of this hero's. */
function shotsOf(hero: HeroView, isOwner: boolean, rolls: readonly RollRequest[]): number {
  const isOwn = ({ hero: name, rollerId }: RollRequest): boolean =>
    name ? byName(hero, name)?.id === idOf(hero) : rollerId ? rollerId === idOf(hero) : isOwner;
  const spends = ({ attack }: RollRequest): boolean => {
    const weapon = attack && weaponAttack(hero, attack);
    return !!weapon && resolveAttack(hero, weapon).ammoRequired;
  };
  return rolls.filter((one) => !asksDamage(one) && isOwn(one) && spends(one)).length;
}

const isAmmunition = ({ name, category }: Item): boolean =>
  AMMUNITION.test(name) || AMMUNITION.test(category);

/**
 * The app spends a round when the attack is rolled: taken off by the same reply too, it would
 * be spent twice. Takes such rows out of the changes and gives a warning for each.
 */
export function dropShotAmmo(
  hero: HeroView,
  changes: Loose,
  rolls: readonly RollRequest[],
): string[] {
  const warnings: string[] = [];
  // The reply after a shot tells of the same arrow.
  const attacks = [...rolls, ...lastRolls(hero)];
  for (const [owner, entry] of partsOf(hero, changes)) {
    const shots = entry.items ? shotsOf(owner, owner === hero, attacks) : 0;
    if (!shots) continue;
    const isShot = ({ qty, reason }: Loose): boolean => {
      const isFew = -num(qty) <= shots || SHOT.test(textOf(reason));
      return num(qty) < 0 && isFew && !NO_SHOT.test(textOf(reason));
    };
    entry.items = listOf(entry.items).filter((row) => {
      const id = isRecord(row) && isShot(row) && (textOf(row.itemId) || textOf(row.id));
      const item = id && owner.items.find((one) => one.id === id);
      if (!item || !isAmmunition(item)) return true;
      const how = "not deducted by the GM: the app spends the round when the attack is rolled";
      const who = owner === hero ? "" : `${owner.character.name}: `;
      warnings.push(`${who}${item.name} ${how}`);
      return false;
    });
    if (!listOf(entry.items).length) delete entry.items;
  }
  return warnings;
}
