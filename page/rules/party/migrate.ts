/*
 * Repairs the stored data of parked heroes. The party record is put in order by ensure first; then
 * each row gets a valid colour and each bundle its missing fields, a normal shape and current gear
 * and spells.
 */
import { isRecord } from "../../basics/data";
import { normalizeBelongings, normalizeHero } from "../../campaign/migrate/hero";
import { fillIn, recordIn, toNumbers } from "../../campaign/migrate/stored";
import type { CampaignState } from "../../campaign/record";
import { migrate as migrateGear } from "../gear/corrections";
import { enrich } from "../gear/enrich";
import { color } from "../heroes/colors";
import { withHero } from "../heroes/model";
import { migrate as migrateSpells } from "../spells/record";
import { ensure } from "./ensure";

/** Brings every parked hero to the shape of today, ready to take the keyboard. */
export function migrate(s: CampaignState): CampaignState {
  if (!s.party) return s;
  for (const [index, row] of ensure(s).heroes.entries()) {
    row.color = color(row.color, index);
    const { bundle } = row;
    // A hero without a bundle, such as the one in play, is left alone here.
    if (!isRecord(bundle)) continue;
    toNumbers(bundle, ["goldCarried", "openingGold"]);
    fillIn(recordIn(bundle, "character"), {
      name: "Hero",
      hp: { cur: 1, max: 1 },
      hitDice: { cur: 1, max: 1 },
      // Left out, these would become the first campaign's.
      attacks: [],
      skillProfs: [],
      saveProfs: [],
    });
    // Must precede the loop below: a stored bundle may have no item list, or one with null in it.
    normalizeBelongings(bundle);
    normalizeHero(bundle);
    for (const item of bundle.items) enrich(item);
    withHero(s, row.id, (view) => {
      migrateGear(view);
      migrateSpells(view);
    });
  }
  return s;
}
