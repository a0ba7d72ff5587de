/*
 * Runs loose records through coerce and compares the whole result, so that a field touched by
 * mistake shows up as well as one left wrong.
 */
import { expect, test } from "vitest";
import { coerce, textOf } from "./collections";

// A contract's other words only fill a gap: the title becomes the objective, but a given objective
// stays. A name without a collection, such as potions, changes nothing.
test.each([
  ["recipes", { iron: "3", price: "", hours: "x" }, { iron: 3, price: null, hours: 0 }],
  ["contracts", { pay: "1,200 gp", dueDay: null }, { pay: 1200, dueDay: null }],
  [
    "contracts",
    { title: "Clear the mine", giver: "Mayor Voss" },
    {
      title: "Clear the mine",
      giver: "Mayor Voss",
      objective: "Clear the mine",
      client: "Mayor Voss",
    },
  ],
  [
    "contracts",
    { objective: "Dig", name: "Other", client: "Ada", from: "Bo" },
    { objective: "Dig", name: "Other", client: "Ada", from: "Bo" },
  ],
  [
    "items",
    { name: ["kept"], props: ["light", { range: "20/60" }], desc: null, reserved: "2" },
    { name: ["kept"], props: "light · range 20/60", desc: "", reserved: 2 },
  ],
  ["potions", { price: "3" }, { price: "3" }],
])("a record of %s: %o", (name, given, made) => {
  // The copy keeps the table's row intact, since coerce writes into what it is given.
  const record: object = { ...given };
  expect(coerce(name, record)).toBe(record);
  expect(record).toEqual(made);
});

test("any value has plain words", () => {
  const damage = { damage: "1d6", none: null, type: "piercing", magic: true };
  // An empty value drops out together with its key.
  expect(textOf(damage)).toBe("damage 1d6 · type piercing · magic true");
  expect(textOf([1, "", [], undefined, "a"])).toBe("1 · a");
});
