type Rule = readonly [RegExp, string];

/** How a word sounds: what is pronounced alike is mostly written alike then. */
const SOUNDS: readonly Rule[] = [
  [/[^a-z]/g, ""],
  [/^kn/, "n"],
  [/^wr/, "r"],
  [/^wh/, "w"],
  [/ph/g, "f"],
  [/ck/g, "k"],
  [/c(?=[eiy])/g, "s"],
  [/c/g, "k"],
  [/q/g, "k"],
  [/x/g, "ks"],
  [/z/g, "s"],
  [/y/g, "i"],
  [/gh/g, "g"],
  [/dg/g, "j"],
  [/mb$/, "m"],
  [/(.)\1+/g, "$1"],
];

export function soundKey(text: string): string {
  return SOUNDS.reduce((key, [found, sound]) => key.replace(found, sound), text.toLowerCase());
}

/** Letters to change, add or drop until one text is the other. */
function distance(one: string, other: string): number {
  let row = Array.from({ length: other.length + 1 }, (_, index) => index);
  for (const [index, letter] of [...one].entries()) {
    const next = [index + 1];
    for (const [place, wanted] of [...other].entries()) {
      const changed = row[place]! + (letter === wanted ? 0 : 1);
      next.push(Math.min(changed, row[place + 1]! + 1, next[place]! + 1));
    }
    row = next;
  }
  return row.at(-1)!;
}

/** 1 for two keys that sound the same, and less the more they differ. */
export function similarity(one: string, other: string): number {
  return 1 - distance(one, other) / Math.max(one.length, other.length, 1);
}
