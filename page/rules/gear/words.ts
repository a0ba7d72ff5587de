/* How the gear rules read names: in whole words, and never a part for the whole. */

/** What makes a name mean something that only belongs to the thing: an axe handle is no axe. */
const BELONGINGS =
  "arrow|ammunition|ammo|bag|belt|bolt|book|box|bracket|buckle|bullet|case|cartridge|clasp|design|fragment|grip|haft|handle|head|hilt|holder|holster|hook|kit|lace|maker|mould|mold|needle|oil|part|pattern|piece|pin|plan|polish|pommel|pouch|quiver|rack|recipe|scabbard|scrap|shaft|shard|sheath|sketch|stand|stone|strap|string|wax";

const NOT_ITSELF = `(?![ -](?:${BELONGINGS})(?:e?s)?\\b)`;

/** Finds any of the words, whole, as the name of the thing itself: a bowl holds no bow. */
export function whole(words: string): RegExp {
  return new RegExp(`\\b(?:${words})\\b${NOT_ITSELF}`, "i");
}

/** The same at every place where a word begins, the longest of the names first. */
export function everyStart(names: readonly string[]): RegExp {
  const longestFirst = [...names].sort((one, other) => other.length - one.length);
  return new RegExp(`\\b(?=(${longestFirst.join("|")})\\b${NOT_ITSELF})`, "g");
}

/** These tell of a thing, or carry its power: a scroll of Shield stops no blow. */
const TELLING =
  /\b((?:amulet|book|deed|figurine|key|letter|manual|map|note|painting|recipe|ring|scroll|song|statue|tale|tome|wand)s?) (?:about|for|of|with)\b.*/i;

/** A name without what the thing only tells of. */
export const itself = (name: string): string => name.replace(TELLING, "$1");

const MOST_REMEMBERED = 5000;

/** Answers each text once: names come back with every redraw, and reading them is slow. */
export function remembering<Answer>(read: (text: string) => Answer): (text: string) => Answer {
  const known = new Map<string, Answer>();
  return (text) => {
    if (known.has(text)) return known.get(text)!;
    const answer = read(text);
    if (known.size >= MOST_REMEMBERED) known.clear();
    known.set(text, answer);
    return answer;
  };
}
