import { type Clause, clausesOf, HOW, MARKS } from "./clauses";
import { oneOf } from "./sentences";

/*
 * How a story says that a hero is struck. Most sentences with a figure of damage tell of foes,
 * threats and old wounds, so a sign must name the one struck, in the clause of the figure.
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
  cleav clout slic gash tak`)}[a-z]*`;
const WEAPON = oneOf(`teeth fangs? claws? talons? blade sword spear dagger knife axe club mace
  horns? tusks? beak stinger fists? arrow bolt dart javelin tail pincers? hammer staff pike`);
const DEALS = oneOf(`deals? dealt dealing inflicts? inflicted inflicting does causes? caused
  causing`);
/** "Hits you, dealing a total of 6 damage" and "hits you: 6 damage" say "for" as well. */
const FOR = new RegExp(
  `(?:(?: ?[,:(–—]+| and)(?: and)?(?: ${DEALS})?| for)(?: (?:an?|another|only|just|a total of|the full))? ?(?=#\\d+(?! to <))`,
  "giu",
);

const DEEP = `(?: ${oneOf("hard again twice full back down prone flat both all then now still also deep [a-z]+ly")})*`;
/** "Sinks its teeth deep into": any other thing would be what is struck. */
const INTO = `${DEEP}(?: (?:its|his|her|their|an?|the) (?:[a-z]+ )?${WEAPON})?${DEEP}(?: ${oneOf("into through across at on against over around between")})?`;
/** A clause may begin with "raking you", but "the ghoul clawing at you" is struck itself. */
const STRIKING = `(?<!\\p{L})(?:^|(?!(?!sting )[a-z]+ing ))(?:${STRIKES}|c[ao]mes?(?= down))`;
const AMOUNT = "#(?<amount>\\d+)";

const signs = (...sources: readonly string[]): RegExp[] =>
  sources.map((source) => new RegExp(source, "iu"));

const STRUCK = signs(
  `${STRIKING}${INTO} (?<who>${MARKS})[^<#]* for ${AMOUNT}`,
  `(?<!\\p{L})${DEALS} (?<who>${MARKS}) ${AMOUNT}`,
  `(?<!\\p{L})${DEALS} ${AMOUNT} to (?<who>${MARKS})`,
);
/** What a hero suffers who is the subject; "you" and several heroes have another form. */
const IS_STRUCK = `${DEEP} ${STRIKES}(?<!(?<!st)ing)(?= )[^<#]* for ${AMOUNT}`;
const TAKEN = {
  one: signs(
    `^${HOW}(?:takes|taking|suffers|loses|losing|took|suffered|lost) ${AMOUNT}`,
    `^(?:is|was|gets?|got)${IS_STRUCK}`,
  ),
  more: signs(
    `^${HOW}(?:take|taking|suffer|lose|losing|took|suffered|lost) ${AMOUNT}`,
    `^(?:are|were|gets?|got)${IS_STRUCK}`,
  ),
};

export interface Struck {
  /** The marks, as they stand in the sentence. */
  who: string;
  amount: number;
}

function struckBy({ who, does }: Clause): Struck[] {
  const suffered = who ? TAKEN[/^<(?!you>)[^<>]+>$/.test(who) ? "one" : "more"] : [];
  for (const sign of [...suffered, ...STRUCK]) {
    const found = sign.exec(does)?.groups;
    // "You drive your knee into the bandit."
    if (!found || (who && who === found.who)) continue;
    return [{ who: found.who ?? who, amount: Number(found.amount) }];
  }
  return [];
}

/** Whom a marked sentence says to be struck; nobody when anything speaks against it. */
export function struckIn(sentence: string): Struck | undefined {
  if (!sentence.includes("#")) return undefined;
  return clausesOf(sentence.replace(FOR, " for ")).flatMap(struckBy)[0];
}
