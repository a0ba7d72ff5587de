import { quotesIn } from "../words/quotes";
import { attribution, subjectOf } from "./attribution";
import { addLines, type Line } from "./lines";
import { isSame, type Speaker, someone, speaker } from "./speaker";

/** What a reply that is still written told of its speakers until now. */
export interface Context {
  lastWho?: Speaker | undefined;
  /** The narration since the last quote. */
  gap: string;
}

export const newContext = (): Context => ({ gap: "" });

const FENCED = /```[\s\S]*?```/g;
const TAG = /\[\[(?<inside>[^[\]\n]{1,80})\]\]\s*$/;
/** After so much narration somebody else may speak. */
const SHORT_GAP = 260;
const LONGEST_GAP = 300;

function tagged(inside: string): Speaker {
  const [name = "", gender = "", age = "", tone = ""] = inside.split("|").map((one) => one.trim());
  const g = gender.charAt(0).toLowerCase();
  return speaker(name, { g, age: age.toLowerCase(), tone: tone.toLowerCase() });
}

type GenderOf = (who: Speaker) => string;

/** Who says a quote that neither a tag nor the words around it give a name. */
function unnamed(
  narration: string,
  clue: { g: string; hint: string },
  { lastWho }: Context,
  genderOf: GenderOf,
  count: number,
): Speaker {
  const subject = subjectOf(narration);
  const g = clue.g || subject.g;
  if (subject.name) {
    const isLast = lastWho && isSame(lastWho.name, subject.name);
    return isLast ? lastWho : speaker(subject.name, { g, hint: subject.hint });
  }
  const known = lastWho && genderOf(lastWho);
  if (lastWho && narration.trim().length < SHORT_GAP && (!g || !known || known === g)) {
    return lastWho;
  }
  return speaker(someone(count), { g, hint: clue.hint });
}

/**
 * A reply as lines, each with who says it. `context` carries the speakers from one piece of a
 * reply to the next.
 */
export function parts(
  raw: string,
  hasCast: boolean,
  context: Context = newContext(),
  genderOf: GenderOf = ({ g }) => g,
): Line[] {
  const text = raw.replace(FENCED, " ");
  const lines: Line[] = [];
  if (!hasCast) {
    addLines(lines, text);
    return lines;
  }
  let told = 0;
  for (const { start, end } of quotesIn(text)) {
    const before = text.slice(told, start);
    const tag = TAG.exec(before);
    const narration = context.gap + before;
    let who = tag && tagged(tag.groups!.inside!);
    if (!who) {
      const clue = attribution(text.slice(0, start), text.slice(end, end + 100));
      who = clue.name
        ? speaker(clue.name, { g: clue.g, hint: clue.hint })
        : unnamed(narration, clue, context, genderOf, lines.length);
    }
    addLines(lines, tag ? before.slice(0, tag.index) : before);
    addLines(lines, text.slice(start + 1, end - 1), who);
    Object.assign(context, { lastWho: who, gap: "" });
    told = end;
  }
  const rest = text.slice(told);
  addLines(lines, rest);
  context.gap += rest;
  if (context.gap.length > LONGEST_GAP) Object.assign(context, { lastWho: undefined, gap: "" });
  return lines;
}
