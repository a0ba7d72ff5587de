import { afterEach, expect, test, vi } from "vitest";
import { seededRandom } from "../../../tests/fixtures/random";
import { derive } from "../../campaign/figures/derive";
import { validateSave } from "../../campaign/migrate";
import type { KitChoice, Loadout } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import { BACKGROUNDS } from "../creation/backgrounds";
import { blankState } from "../creation/blank-state";
import { CLASSES } from "../creation/classes";
import { SPECIES } from "../creation/species";
import "../spells";
import { survival } from "../survival";
import { startingGear } from ".";

afterEach(() => {
  vi.useRealTimers();
  delete TW.equipment;
});

const { ERAS, KITS } = startingGear;

/** Wears what it is told to, and gives every worn thing an attack. */
function dressingRoom(): void {
  const attack = (itemId: string) => ({ name: itemId, itemId, bonus: 0, damage: "1", type: "" });
  Object.assign(TW, {
    equipment: {
      equip({ character }: CampaignState, slot: string, id: string) {
        character.equipped[slot] = id;
        if (slot === "mainHand") character.attacks.push(attack(id));
      },
      attackFor: ({ character }: CampaignState, { id }: { id: string }) =>
        character.attacks.find(({ itemId }) => itemId === id),
      gearAC: () => ({ ac: 18, parts: [] }),
      migrate: (state: CampaignState) => state,
    },
  });
}

const made = (hero: KitChoice) => blankState({ hero: { name: "Ash", ...hero } });

const bag = ({ items, materialLog }: CampaignState): string[] =>
  items.map(({ id, name }) => {
    const events = materialLog.filter(({ itemId }) => itemId === id);
    return `${name} ×${events.reduce((sum, { qty }) => sum + qty, 0)}`;
  });

test.each([
  ["prehistoric", "w0 a3 o0 p2", "w4 a4 o1 p3", "w2 a2 none p0", "w0 a0 o0 p0"],
  ["ancient", "w0 a0 o0 p2", "w4 a4 o1 p1", "w1 a2 none p0", "w0 a1 o0 p0"],
  ["medieval", "w0 a0 o0 p0", "w1 a4 o1 p1", "w1 a5 none p0", "w0 a1 o0 p0"],
  ["sail", "w0 a2 o0 p0", "w4 a3 o1 p2", "w1 a0 none p0", "w0 a0 o0 p0"],
  ["industrial", "w0 a2 o0 p0", "w1 a3 o1 p2", "w0 a0 none p0", "w0 a0 none p1"],
  ["modern", "w0 a2 o0 p0", "w1 a1 o1 p2", "w0 a0 none p1", "w1 a1 none p0"],
])("the usual kits of the %s era", (era, ...expected) => {
  const kits = ["warrior", "mage", "scout", "traveller"].map((id) => startingGear.kit(era, id));
  expect(kits.map(({ weapon, armor, offhand, pack }) => [weapon, armor, offhand, pack].join(" ")))
    // The table above, in its own order.
    .toEqual(expected);
});

test("a warrior of old begins dressed, with food for five days", () => {
  dressingRoom();
  const state = made({ era: "medieval", loadout: startingGear.kit("medieval", "survivor") });
  expect(bag(state)).toEqual([
    "Longsword ×1",
    "Chain mail ×1",
    "Shield ×1",
    "Explorer's pack ×1",
    "Rations ×5",
  ]);
  expect(state.character).toMatchObject({
    ac: 18,
    equipped: { mainHand: "EQ-001", body: "EQ-002", offHand: "EQ-003" },
  });
  expect(state.materialLog[4]).toMatchObject({ id: "START-EQ-005", project: "SETUP", day: 1 });
  expect(state.settings.resources.food).toBe("EQ-005");
  expect(state.rules.at(-1)?.v).toMatch(
    /^Medieval\. Classic fantasy equipment: .* based on class\.$/,
  );
});

test("a weapon for two hands leaves the shield in the bag and brings its ammunition", () => {
  dressingRoom();
  const { character, items } = made({ era: "modern" });
  expect(character.equipped).toEqual({ mainHand: "EQ-001", body: "EQ-003" });
  expect(character.attacks).toMatchObject([{ itemId: "EQ-001", ammo: "EQ-002" }]);
  expect(items[1]).toMatchObject({ category: "Ammunition", props: "Matches AR-15" });
});

test("items of the player's own come first, and serve where they were chosen", () => {
  dressingRoom();
  vi.useFakeTimers({ now: 0 });
  const loadout = startingGear.kit("modern", "scout");
  const add = (name: string, category: string, props: string, qty: unknown = 1) =>
    startingGear.addCustom(loadout, { name, category, props, qty });
  add(" Ray gun ", "Weapon", "2d6 fire");
  add("Lamp", "Toy", "");
  expect(() => add("Ray gun", "Weapon", "hot")).toThrow("Add a game damage die");
  expect(() => add("Coat", "Armor", "warm")).toThrow("Add an armor class");
  expect(() => add("Lamp", "Equipment", "", 1.5)).toThrow("Enter a name and quantity");
  Object.assign(loadout, { weapon: "c00", armor: "a99", pack: "c99" });
  const state = made({ era: "modern", loadout });
  expect(bag(state)).toEqual(["Ray gun ×1", "Lamp ×1", "Rations ×5", "Night-vision goggles ×1"]);
  expect(state.character.equipped).toEqual({ mainHand: "EQ-001" });
});

test("the class's own gear stays, and no gear is none", () => {
  const custom = [{ key: "c0", name: "Lamp", category: "Equipment", qty: 2, props: "" }];
  const own = made({ era: "medieval", loadout: { kit: "class", custom } });
  expect(bag(own).slice(-2)).toEqual(["Rations ×5", "Lamp ×2"]);
  const bare = made({ era: "medieval", loadout: { kit: "empty", custom } });
  expect(bag(bare)).toEqual(["Lamp ×2"]);
  expect(bare.settings.resources.food).toBe("");
  expect(bare.character).toMatchObject({ attacks: [], equipped: {}, ac: 12 });
});

test("each hero eats their own food, whatever its id means to the others", () => {
  const state = made({ era: "sail", loadout: startingGear.kit("sail", "scout") });
  expect(bag(state)[1]).toBe("Pistol cartridges ×20");
  state.settings.resources.food = "EQ-002";
  expect(survival.rations(state)?.name).toBe("Rations");
  expect(derive(state).res.food).toBe(5);
  state.items = state.items.filter(({ name }) => name !== "Rations");
  expect(survival.rations(state)).toBeUndefined();
});

test("a hero of any species, class, era and kit is made and loads again", () => {
  const random = seededRandom(7);
  const complaints: string[] = [];
  const [species, backgrounds] = [SPECIES, BACKGROUNDS].map((table) => Object.keys(table));
  let next = 0;
  for (const era of Object.keys(ERAS)) {
    for (const { id } of KITS) {
      for (const cls of Object.keys(CLASSES)) {
        const loadout: Loadout = startingGear.kit(era, id);
        const hero = {
          name: "Ash",
          cls,
          era,
          loadout,
          lineage: random() < 0.5,
          species: species![next++ % species!.length]!,
          background: random.pick(backgrounds!),
          drawbacks: random() < 0.5,
        };
        const saved = JSON.parse(JSON.stringify(blankState({ hero })));
        const told = validateSave(saved);
        if (told.length) complaints.push(`${JSON.stringify(hero)}: ${told}`);
      }
    }
  }
  expect(complaints).toEqual([]);
});
