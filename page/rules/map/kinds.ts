import { literally } from "../../basics/texts";
import type { Contact } from "../../campaign/record";

const words = (list: string): RegExp => new RegExp(`\\b(?:${list})\\b`, "i");

/** What a place is, by the words of its name and role; the first that fits holds. */
const KINDS = {
  keep: words(
    "castle|keep|fort|fortress|manor|hall|palace|citadel|stronghold|tower|estate|mansion",
  ),
  chapel: words("church|chapel|temple|monastery|shrine|abbey|cathedral|priory|sanctuary"),
  mill: words("mill|windmill|watermill"),
  grave: words("grave|graveyard|cemetery|tomb|crypt|barrow|mausoleum"),
  cave: words(
    "cave|cavern|mine|tunnel|sewer|dungeon|pit|lair|den|burrow|steps|cut|chamber|vault|ruins?",
  ),
  tent: words("camp|campsite|encampment|outpost|bivouac"),
  trees: words("forest|woods?|grove|thicket|orchard|glade|tree ?line"),
  water: words(
    "river|lake|harbou?r|docks?|pier|bridge|ford|pond|well|wharf|port|landing|bank|shore|coast|beach",
  ),
  town: words("town|village|city|hamlet|market|square|street|district|quarter|settlement"),
  house: words(
    "house|home|shack|cottage|inn|tavern|shop|store|bakery|smithy|forge|workshop|farm|barn|hut|cabin|lodge|warehouse|office|school|hospital|station|yard|stall",
  ),
  pass: words("road|route|path|gully|ridge|pass|trail|crossing|gate|track"),
  peak: words("mountain|peak|hill|crag|summit|cliff|bluff|tor"),
} as const;

export type Kind = keyof typeof KINDS | "site";

const KIND_LIST = Object.entries(KINDS) as [Kind, RegExp][];

/** What a place may merely lie at: a harbor town is a town. */
const LAND: readonly Kind[] = ["water", "trees", "pass", "peak"];
const SETTLED = words("town|village|city|hamlet|settlement");

/** "Saltmere, the Lantern Coast" is Saltmere: a region's words tell nothing of a place in it. */
export function withoutRegion(text: string, region = ""): string {
  const name = region.trim().replace(/^the\s+/i, "");
  if (!name) return text;
  const rest = text.replace(new RegExp(`\\b(?:the\\s+)?${literally(name)}(?!\\w)`, "gi"), " ");
  // Some places are called like their region.
  return /\w/.test(rest) ? rest : text;
}

/** A place that holds others and says nothing of itself is a town. */
export function kindOf({ name, role, region }: Contact, hasInside = false): Kind {
  const text = `${withoutRegion(name, region)} ${withoutRegion(role, region)}`;
  const kind = KIND_LIST.find(([, sign]) => sign.test(text))?.[0] ?? (hasInside ? "town" : "site");
  return LAND.includes(kind) && SETTLED.test(text) ? "town" : kind;
}
