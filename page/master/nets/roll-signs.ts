/*
 * How a story asks for a roll. "Barrels roll off the cart" and "save your strength" ask for none:
 * the player must be told to roll, and what to roll must follow at once.
 */

const VERB = "(?:roll|make|give me|attempt|try)";
const DUTY = "(?:must|should|need to|needs to|has to|have to|get to|gets to)";
/** "You crouch and make a Stealth check" tells of one: only an order may go on with "and". */
const ORDER = "(?<!(?:^|[^\\p{L}])(?:you|he|she|they|it|we|i)(?: [^ ]+){1,9}) and";
const START = `(?:^|[,;:–—(] ?|${ORDER} |(?<!\\p{L})(?:then|now|so|please|first|also|everyone|next|time to) )`;
const MARK = "<[^<>]+>";
const HEROES = `${MARK}(?:(?:, | and |, and )${MARK})*`;
/** Heroes have been marked before: "<H-002> must make a Stealth check". */
const ASKED = [
  START + VERB,
  `(?:(?<!\\p{L})you(?:'ll| will)?|${MARK}) ${DUTY} (?:${VERB}|succeed on|pass)`,
  `(?<!\\p{L})i(?:'ll| will|'d)? (?:need|want|like) you to ${VERB}`,
  `(?<!\\p{L})(?:i(?:'ll| will)? need|i'd like|i'll take|let(?:'s| me) (?:have|see)|time for|go for|(?:this|that|it)(?:'ll| will)? (?:calls? for|needs?|requires?|takes?))`,
].join("|");
const FILL = `(?: (?:${[
  "for|an?|your|the|that|this|another|one|both|me|with|dc ?\\d{1,2}|please",
  "quick|hard|easy|opposed|contested|group|new|single|straight|simple|final|secret|immediate",
].join("|")}),?)*`;

/** What a sentence asks to roll: all that follows the asking. */
export const REQUEST = new RegExp(`(?<asking>${ASKED})${FILL} (?<wanted>\\S.*)`, "iu");
/** Who is spoken to right before the asking. */
export const SPOKEN_TO = new RegExp(
  `(?<who>${HEROES})(?:,? ${DUTY}|, ?(?:and |then |now |please |so |you |go ahead,? )*)? ?${VERB}?$`,
  "iu",
);
/** Who is named as the one to roll after it. */
export const ASKED_OF = new RegExp(` (?:for|from) (?<who>${HEROES})(?=[.,;!]|$)`, "iu");

/** "Could you give me a Stealth check?" is a request all the same. */
export const POLITE =
  /^(?:(?:and|so|now|okay|ok),? )?(?:can|could|would|will) (?:you|i)(?: please)? (?:roll|make|give me|get|have)(?= )/i;
/** What may be rolled under a condition, or by somebody else, or has been. */
export const NOT_NOW = new RegExp(
  `(?<!\\p{L})(?:${[
    "if|unless|whenever|until|without|instead|or you|don't|do not|never|not|needn't|no need",
    "you (?:can|could|may|might)|when you|once you|each time|every time|next time|later|already",
  ].join("|")})(?!\\p{L})`,
  "iu",
);

const TEST = "(?:check|roll|test)s?";
/** "Roll Stealth" will do, but "I need medicine" asks for no roll. */
export const NAMED = new RegExp(`(?<!\\p{L})(?:${TEST}|save|saving throw)(?!\\p{L})`, "iu");
/** A request that names its subject alone ends there, or goes on to say why. */
const ENDS = `(?= ?(?:$|[.,!?;:)(–—])| (?:${[
  "to|for|with|against|and|plus|on|from|as|dc|now|again|please|at|using|versus|vs",
].join("|")})(?!\\p{L}))`;

export interface Patterns {
  skill: RegExp;
  ability: RegExp;
  save: RegExp;
}

/** The patterns for a hero's own skills and the six abilities, each as alternatives. */
export function patternsFor(skills: string, abilities: string): Patterns {
  const many = `(?:${skills})(?:(?:,? or (?:an? |your )?|, ?| ?/ ?)(?:${skills}))*`;
  return {
    skill: new RegExp(
      `^(?:(?:${abilities}) )?\\(?(?<skills>${many})\\)?(?:(?: saving)? ${TEST}(?!\\p{L})|${ENDS})`,
      "iu",
    ),
    ability: new RegExp(`^(?<ability>${abilities}) (?:ability )?${TEST}(?!\\p{L})`, "iu"),
    save: new RegExp(
      `^(?:(?<ability>${abilities}) (?:saving throw|save)(?!\\p{L})|(?:saving throw|save) ?(?:,|\\(|using|with|of)? ?(?<later>${abilities})(?!\\p{L}))`,
      "iu",
    ),
  };
}

const NAME = "(?<weapon>(?!for |to |an? |the )[\\p{L}][\\p{L}\\d'-]*(?: [\\p{L}\\d'-]+){0,3}?)";
const ARTICLE = "(?:your |the |an? )*";
export const DEATH = /^death(?: saving throw| save|-save)(?!\p{L})/iu;
export const INITIATIVE = new RegExp(`^initiative(?: ${TEST}(?!\\p{L})|${ENDS})`, "iu");
export const DAMAGE = new RegExp(`^(?:${NAME} )?damage(?: rolls?| dice)?${ENDS}`, "iu");
export const ATTACK = new RegExp(
  `^(?:to (?:hit|attack)|(?:${NAME} )?attack(?: roll)?)${ENDS}`,
  "iu",
);
/** The weapon that is named after the roll: "damage for your light crossbow". */
export const WITH = new RegExp(
  `^[^,.;:!?]*? (?:for|with|from|using) ${ARTICLE}${NAME}(?= attack|[.,;:!?]| and | plus | at | against |$)`,
  "iu",
);
/** Dice that are named themselves; with a result they have been thrown. */
export const DICE =
  /^(?:an? )?(?<expr>\d{0,2}d\d{1,3}(?: ?[+-] ?\d{1,2}(?:d\d{1,3})?)*)(?! ?(?:[\d=:+→-]|\(\d))(?: (?:for|to|on|points? of) )?(?: ?your )?(?<what>[^.,;:!?()]*)/iu;
