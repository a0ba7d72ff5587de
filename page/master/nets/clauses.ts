import { oneOf, TALE, UNDONE } from "./sentences";

/*
 * Most of a sentence tells of something else than its figure. So it is cut into clauses first,
 * each with its own subject, and what reads them looks at one clause with a few plain patterns.
 * Heroes stand there as marks, "<you>" or "<H-002>", and figures as "#6".
 */

export const MARK = "<[^<>]+>";
/** "<you>", or "<H-002>, <you> and <H-003>". */
export const MARKS = `${MARK}(?:(?:, | and |, and )${MARK})*`;

/** What somebody may go on to do after "and": it has the subject of the clause before. */
const DEEDS =
  `${oneOf(`take took taking suffer lose lost losing pay paid buy bought spend spent hand give gave
  giving toss slip press count sell sold get got find found receive earn collect gain pocket win won
  regain recover heal restor deal dealt hit strik struck leave left leaving put drop`)}` +
  "(?:p?(?:s|es|ed|ing|e))?";
/** Each word may fit one of them alone: a row of "finally" would be read in billions of ways. */
export const HOW = `(?:${oneOf("then also still now just both all even again [a-z]+ly")} )*`;
const GOES_ON = `${HOW}${DEEDS}(?!\\p{L})`;
const SOMEBODY = `(?:${MARK}|(?:the|an?|his|her|its|their|your) [\\p{L}'-]+)`;

const JOINTS = [
  " ?[;:–—()…]+ ?",
  // Not in a list of heroes, nor of what is bought.
  ", (?:and )?(?!<[^<>]+>(?:,| and | for )|(?:an?|some|two|three|four|five|ten) (?:[\\p{L}-]+ ){1,2}and )",
  `(?<!(?:^|[;:,–—] )${MARKS}) and (?=(?:he|she|it|they|${MARK}) (?!for |in |on |across |with )|(?:${SOMEBODY} )?${GOES_ON})`,
  "(?<!(?:one|body|all)),? but ",
  `,? (?=${oneOf("as while when who which that where because since until before after so then")} )`,
];
const JOINT = new RegExp(JOINTS.join("|"), "iu");
/** "The rat that bit you" was bitten off before: such a clause only says who is meant. */
const ASIDE = /^(?:that|who|which) /i;

/** No more than four such beginnings: "with with with" can be parted in billions of ways. */
const SUBJECT = new RegExp(
  `^(?:(?:and|as|while|so|then|suddenly|when|before|after) |(?:with|in|inside|at|on|from|under|behind) (?:[^ <]+ ){1,4}?){0,4}${HOW}(?<who>${MARKS}) `,
  "iu",
);
const WITHOUT_SUBJECT = new RegExp(`^${GOES_ON}`, "iu");
/** In "you watch the goblin fall and take 6 damage" it is the goblin who takes it. */
const WATCHES = /^(?:watch|see|saw|let|ma[dk]e|hear|force|help|sen[dt])(?:e?s|ed)? /i;

/** "Touch it and you take 6 damage" is a warning: it has not happened yet. */
const WARNING = new RegExp(
  `^(?!${oneOf("the an? its? his her their he she they as with before in on from at then suddenly")} |<)\\p{L}+(?: ${oneOf(
    "it them him her that this the an? its his their closer in into on onto through back away near past any",
  )}(?!\\p{L})[^,.]*)?,? and `,
  "iu",
);

export interface Clause {
  /** The heroes who do it, or to whom it is done; empty when somebody else does. */
  who: string;
  /** What follows them; the whole clause when they are none. */
  does: string;
}

/** The clauses of a marked sentence that tell what happens now. */
export function clausesOf(sentence: string): Clause[] {
  if (sentence.endsWith("?") || TALE.test(sentence) || WARNING.test(sentence)) return [];
  let who = "";
  return sentence.split(JOINT).flatMap((part) => {
    const clause = part.trim();
    const goesOn = WITHOUT_SUBJECT.test(clause);
    const subject = goesOn ? null : SUBJECT.exec(clause);
    if (!goesOn) who = subject?.groups?.who ?? "";
    const does = clause.slice(subject?.[0].length ?? 0);
    const seen = who;
    if (WATCHES.test(does)) who = "";
    return does && !UNDONE.test(does) && !ASIDE.test(clause) ? [{ who: seen, does }] : [];
  });
}
