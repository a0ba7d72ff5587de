import { has, isRecord, type Loose, listOf } from "../../basics/data";

/** The fields of a record, each with its other names. Other spellings need no entry. */
export type Names = Readonly<Record<string, readonly string[]>>;

export const SHEET: Names = {
  hp: ["hitPoints"],
  tempHp: ["temporaryHp", "temporaryHitPoints"],
  ac: ["armorClass"],
};
export const ITEM: Names = {
  name: ["item"],
  qty: ["quantity", "count"],
  category: ["type"],
  desc: ["description"],
};
export const FOES = ["enemies", "monsters", "opponents", "hostiles"];
const BLOW: Names = { amount: ["damage", "hp"], name: ["target"] };

/** The fields of each record of an update, by the way to it. */
const FIELDS: Readonly<Record<string, Names>> = {
  meta: { location: ["place"] },
  quests: {
    where: ["location", "place"],
    note: ["notes", "description", "details", "progress"],
  },
  rolls: {
    label: ["name", "reason"],
    attack: ["weapon"],
    expr: ["dice", "formula"],
    dc: ["difficulty"],
  },
  character: SHEET,
  "character.hp": { cur: ["current", "now"], max: ["maximum"] },
  newItems: ITEM,
  inventory: ITEM,
  // A "quantity" may be what is left.
  items: { qty: ["change"] },
  give: { qty: ["quantity", "count"] },
  remember: { person: ["npc"], place: ["location"], kind: ["type"] },
  companions: { species: ["race"], leave: ["left", "leaves"] },
  combat: { foes: FOES, end: ["ended", "over"] },
  "combat.foes": {
    hp: ["hitPoints"],
    ac: ["armorClass"],
    count: ["quantity"],
    dist: ["distance"],
  },
  "combat.damage": BLOW,
  "combat.heal": BLOW,
  rest: { type: ["kind", "rest"] },
  spells: { learn: ["learned"], forget: ["forgotten"] },
};

/** A name in all its spellings: "new_items", "NewItems" and "newItems". */
export const folded = (key: string): string => key.toLowerCase().replace(/[^a-z]/g, "");

/** Gives the fields their own names, in place; what stands there by its own name stays. */
export function nameFields(row: Loose, names: Names): void {
  for (const [name, others] of Object.entries(names)) {
    const spellings = [name, ...others].map(folded);
    const said = Object.keys(row).find((key) => key !== name && spellings.includes(folded(key)));
    if (said === undefined || row[said] == null || row[name] != null) continue;
    row[name] = row[said];
    delete row[said];
  }
}

const rowsOf = (record: Loose, key: string): Loose[] =>
  has(record, key) ? listOf(record[key]).filter(isRecord) : [];

/** The same for every record of an update. */
export function nameAllFields(update: Loose): void {
  for (const [way, names] of Object.entries(FIELDS)) {
    const [first = "", second] = way.split(".");
    const records = rowsOf(update, first);
    for (const row of second ? records.flatMap((one) => rowsOf(one, second)) : records) {
      nameFields(row, names);
      // {"Rat": {"hitPoints": 5}} has its rows under their names.
      for (const inner of Object.values(row).filter(isRecord)) nameFields(inner, names);
    }
  }
}
