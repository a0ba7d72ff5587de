import { isRecord, listOf } from "../../basics/data";
import type { UpdateName } from "./table";

/** How a change is written that a model often sends in another shape. */
export const EXAMPLES = {
  items: '"items": [{"itemId": "EQ-001", "qty": -1, "reason": "Used"}]',
  newItems: '"newItems": [{"name": "Bronze sickle", "qty": 1}]',
  gold: '"gold": [{"desc": "A sickle", "change": -3}]',
  character: '"character": {"hp": {"cur": 5}, "conditions": ["Prone"]}',
  combat: '"combat": {"foes": [{"name": "Giant rat", "count": 2}]}',
  quests: '"quests": [{"title": "The lost mine", "giver": "Bo"}]',
  time: '"time": {"advanceMinutes": 15}',
  spells: '"spells": {"slots": {"1": -1}, "learn": ["Bless"]}',
} as const satisfies Partial<Record<UpdateName, string>>;

/** The fields by which a change is known, the surest first. */
const SIGNS: readonly (readonly [key: keyof typeof EXAMPLES, fields: readonly string[]])[] = [
  ["items", ["itemId"]],
  ["newItems", ["qty", "quantity", "count"]],
  ["gold", ["change", "gp", "sp", "cp"]],
  ["character", ["hp", "conditions"]],
  ["quests", ["title", "giver", "reward"]],
  ["time", ["minutes", "hours"]],
];

/** The example that fits a change with fields like these records'. */
export function exampleFor(value: unknown): string | undefined {
  const fields = listOf(value).filter(isRecord).flatMap(Object.keys);
  const sign = SIGNS.find(([, names]) => names.some((name) => fields.includes(name)));
  return sign && EXAMPLES[sign[0]];
}
