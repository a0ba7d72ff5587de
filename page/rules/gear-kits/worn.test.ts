import { expect, test } from "vitest";
import { seededRandom } from "../../../tests/fixtures/random";
import { migrate, validateSave } from "../../campaign/migrate";
import type { CampaignState } from "../../campaign/record";
import { blankState } from "../creation/blank-state";
import { CLASS_CHOICES } from "../creation/class-choices";
import { CLASSES, type ClassName } from "../creation/classes";
import { SPECIES } from "../creation/species";
import { equipment } from "../gear";
import "../spells";
import { startingGear } from ".";

/** What is wrong with what the hero wears, and with what the sheet says of it. */
function complaints(state: CampaignState): unknown[] {
  const { ac, attacks, equipped } = state.character;
  const worn = Object.values(equipped).filter(Boolean);
  const armor = equipment.gearAC(state).ac;
  const unlike = attacks.filter((attack) => {
    const item = state.items.find(({ id }) => id === attack.itemId);
    const made = item && equipment.attackFromItem(state, item);
    // A class's own weapon follows the class.
    return attack.auto && made?.bonus !== attack.bonus;
  });
  return [
    ...validateSave(state),
    ...equipment.invalid(state).map((misfit) => JSON.stringify(misfit)),
    ...worn.filter((id) => !state.items.some((item) => item.id === id)),
    ...unlike.map(({ name, bonus }) => `${name} ${bonus}`),
    ...(ac === armor ? [] : [`AC ${ac}, the gear gives ${armor}`]),
  ];
}

test("a hero of any species, class, era and kit begins dressed as the sheet says", () => {
  const random = seededRandom(11);
  const species = Object.keys(SPECIES);
  const found: string[] = [];
  for (const era of Object.keys(startingGear.ERAS)) {
    for (const { id } of startingGear.KITS) {
      if (id === "class" && era !== "medieval") continue;
      for (const cls of Object.keys(CLASSES) as ClassName[]) {
        const options = Object.keys(CLASS_CHOICES[cls]?.options ?? { "": "" });
        const hero = {
          name: "Ash",
          cls,
          era,
          species: random.pick(species),
          loadout: startingGear.kit(era, id),
          choice: { main: random.pick(options) },
          drawbacks: random() < 0.5,
          scores: { STR: 8 + random.below(8), DEX: 8 + random.below(8), CON: 8 + random.below(8) },
        };
        const state = migrate(JSON.parse(JSON.stringify(blankState({ hero }))));
        const told = complaints(state);
        if (told.length) found.push(`${JSON.stringify(hero)}: ${told.join("; ")}`);
      }
    }
  }
  expect(found).toEqual([]);
});
