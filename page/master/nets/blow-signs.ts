import { oneOf } from "./sentences";

/*
 * How a story says that a hero is struck. The sentences have been marked before: heroes stand
 * as "<you>" or "<H-002>", figures of damage as "#6". Most sentences with a figure tell of
 * foes, threats and old wounds, so a sign must name the one struck, and nobody else may stand
 * between them and the figure.
 */

const KIND = oneOf(`acid bludgeoning cold fire force lightning necrotic piercing poison psychic
  radiant slashing thunder`);
const PART = `\\d{1,3}(?: points? of)?(?: ${KIND})?`;
const PLUS = `(?: damage|(?<=${KIND}))(?: and| plus|, and|, plus) (?:another )?`;
/** "6 damage", or "4 piercing and 2 poison damage". */
export const FIGURE = new RegExp(
  `(?<![\\p{L}\\d.,+–-])${PART}(?:${PLUS}${PART})* damage(?![\\p{L}-])`,
  "giu",
);

export const BODY =
  oneOf(`arms? legs? shoulders? chest side ribs back thighs? calf ankles? foot feet
  hands? wrists? face head neck throat cheek belly stomach gut hip knees? forearms? flank skin
  flesh body ear nose jaw temple skull shins? fingers? elbow scalp mind`);
const WHICH = oneOf("left right upper lower bare exposed injured sword shield");
const WORN = oneOf("armor leathers mail coat sleeve boot glove cloak shirt helmet");
const THROUGH = "(?<= through (?:your|[^ ]+['’]s) (?:[a-z]+ )?)";
/** What is struck with its owner; a shield or a horse is not, and a coat only by what gets through. */
export const LIMB = `(?:${WHICH} ){0,2}(?:${BODY}|(?:[a-z]+ )?${THROUGH}${WORN})`;

const STRIKES = `${oneOf(`hit strik struck bit claw slash stab rak scratch catch caught punch slam
  pierc burn sting stung shoot shot gor trampl crush sear graz wound smash batter kick cut lash
  whip clip nick bash scorch blast engulf jolt shock freez froz knock tear tore rip sink sank driv
  drov plung impal scald squeez crash land fall fell snap clos explod burst clamp latch crack
  cleav clout`)}[a-z]*`;
const WEAPON = oneOf(`teeth fangs? claws? talons? blade sword spear dagger knife axe club mace
  horns? tusks? beak stinger fists? arrow bolt dart javelin tail pincers? hammer staff pike`);
const DEALS = oneOf(`deals? dealt dealing inflicts? inflicted inflicting does causes? caused
  causing`);
/** "You hit the rat that bit you", "the ghoul clawing at you": the figure is the ghoul's. */
const TELLS =
  "(?<!\\p{L})(?<!(?<!,) (?:that|who|which) (?:[a-z]+ly )?)(?:(?<=, )|(?!(?!sting )[a-z]+ing ))";
/** A blow that was only tried, or that the story looks back on, is none. */
const DONE = `(?<!${oneOf("not n['’]t never to nearly almost have has had nothing nobody one neither")} )`;

const MARK = "<[^<>]+>";
const WHO = `(?<who>${MARK}(?:(?:, | and |, and )${MARK})*)`;
const HOW = `(?: ${oneOf(`hard again twice full back down prone flat both all then now still also
  deep [a-z]+ly`)})*`;
const INTO = `(?: ${oneOf("into through across at on against over around between")})?`;
const AMOUNT = `(?: an?| another| the full| only| just| a total of)? ?#(?<amount>\\d+)(?! (?:off|out of|against) )`;
const WHERE = `(?: ${oneOf("in on across with from through by at along under near")}(?: (?!and |but |as |while |who )[\\p{L}'’-]+){1,5}?)`;
const FOR = `${HOW}${WHERE}{0,2} ?[,:;(–—-]*(?: and)?(?: for| ${DEALS})?${AMOUNT}`;

/** "The wolves beside Bram take 6 damage" hurts no Bram: the hero must begin the clause. */
const BEGINS = `(?:${[
  "^(?:(?:and|but|then|so|suddenly|this time),? )*",
  "(?<!>)[,:;–—] ?(?:and |but |so |then )?",
  "(?<!>) and (?:then )?",
  "(?<= as | while )",
].join("|")})`;
/** In "you watch the goblin fall and take 6 damage" it is the goblin who takes it. */
const AND = `(?: (?!watch|saw |sees? |let|ma[dk]e|hear|force|help|send|sent)[\\p{L}'’-]+){1,9},? (?:and|but)${HOW}`;

const SIGNS = [
  `${DONE}${TELLS}(?:${STRIKES}|c[ao]mes?(?= down))${HOW}(?: (?:its|his|her|their|an?|the) (?:[a-z]+ )?${WEAPON})?${HOW}${INTO} ${WHO}${FOR}`,
  `${DONE}${DEALS} ${WHO}${AMOUNT}`,
  `${DONE}${DEALS}${AMOUNT} to ${WHO}`,
  `${BEGINS}${WHO}${HOW} (?:takes?|took|suffers?|suffered|loses?|lost)${AMOUNT}`,
  `${BEGINS}(?<who><you>)${AND} (?:take|took|suffer|suffered|lose|lost)${AMOUNT}`,
  `${BEGINS}(?<who>${MARK})(?<!you>)${AND} (?:takes|took|suffers|suffered|loses|lost)${AMOUNT}`,
  `${BEGINS}${WHO} (?:are|is|were|was|gets?|got)${HOW} (?![a-z]+ing )${STRIKES}${FOR}`,
].map((sign) => new RegExp(sign, "iu"));

/** What only might happen, is long past, or is told as a joke. */
const DOUBTS = [
  "if|unless|whenever|until|would|could|might|may|should|will|shall|risk\\w*|or (?:take|suffer)",
  "on a (?:fail\\w*|miss)|on failure|when <you>",
  "(?:one|any|another) (?:more )?(?:step|move|touch|word)",
  `(?:each|every|per|next|last) ${oneOf("time turn round step night week month year fight winter spring summer autumn")}`,
  "earlier|already|yesterday|ago|so far|in total|in all|respectively|instead|half(?!-)",
  "remember\\w*|recall\\w*|remind\\w*|dream\\w*|nightmares?|illus\\w+|imagin\\w+|pretend\\w*",
  "as (?:if|though)|jok\\w+|jest\\w*|tales?|rumou?rs?|bets?|wager\\w*",
];
const UNSURE = new RegExp(`(?<!\\p{L})(?:${DOUBTS.join("|")})(?!\\p{L})`, "iu");

const TELLERS = oneOf(`the an? its? his her their he she they as with before in on from at then
  suddenly one two three several`);
/** "Touch it and you take 6 damage" is a warning: it has not happened yet. */
const WARNING = new RegExp(`^(?!${TELLERS} |<)[^,.]*,? (?:and|then) `, "iu");

export interface Struck {
  /** The marks, as they stand in the sentence. */
  who: string;
  amount: number;
}

/** Whom a marked sentence says to be struck; nobody when anything speaks against it. */
export function struckIn(sentence: string): Struck | undefined {
  if (!sentence.includes("#") || sentence.endsWith("?")) return undefined;
  if (UNSURE.test(sentence) || WARNING.test(sentence)) return undefined;
  for (const sign of SIGNS) {
    const { who, amount } = sign.exec(sentence)?.groups ?? {};
    if (who) return { who, amount: Number(amount) };
  }
  return undefined;
}
