const AFTER_ROLL =
  "for|an?|the|my|your|it|them|to|again|with|at|initiative|perception|investigation|stealth|insight|damage|dice|advantage|disadvantage";

/** Before these words nobody means a role or a rule. */
const ROLL = new RegExp(`\\b(r)(?:ole|ule|olle)(?=\\s+(?:${AFTER_ROLL})\\b)`, "gi");
const LETS_ROLL = /\b(lets|let[’']s|let us) (?:role|rule)\b/gi;

export function phrases(text: string): string {
  return text.replace(ROLL, "$1oll").replace(LETS_ROLL, "$1 roll");
}
