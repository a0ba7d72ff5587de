import type { Loose } from "../../basics/data";
import { Refusal } from "../../basics/refusal";

const FENCE = "```";

/** The update block in a text: what its first pair of fences holds, or else the whole text. */
export function parseUpdate(text: unknown): Loose {
  const whole = String(text ?? "");
  const [, fenced, closed] = whole.split(FENCE, 3);
  const block = closed === undefined ? whole : fenced!;
  const from = block.indexOf("{");
  const to = block.lastIndexOf("}");
  if (from < 0 || to < from) throw new Refusal("There is no update block in this text.");
  const json = block.slice(from, to + 1);
  try {
    return JSON.parse(json);
  } catch (error) {
    return parseRepaired(json, error as SyntaxError);
  }
}

/** Forgives what language models get wrong most: trailing commas and typographic quotes. */
function parseRepaired(json: string, fault: SyntaxError): Loose {
  const repaired = json
    .replace(/,\s*([}\]])/g, "$1")
    .replace(/[“”]/g, '"')
    .replace(/[‘’]/g, "'");
  try {
    return JSON.parse(repaired);
  } catch {
    throw new Refusal(`The update block is not valid JSON: ${fault.message}`);
  }
}
