/*
 * Turns what is known of a speaker into a voice, a pitch and a speed, and keeps nothing between
 * calls. The words of the name, hint, tone and age settle the gender first, then a kind; the two
 * together name a list in `POOL`, and a hash of the name picks from it. Small creatures, beasts,
 * children and the old then get changes to that choice, and the first of these that matches wins.
 */
import { keyOf, type Speaker } from "./speaker";
import { TELLS } from "./words";

/** The voice of one character. */
export interface Choice {
  voice: string;
  /** Factors; 1 is as the voice is. */
  pitch: number;
  speed: number;
  fx: "beast" | null;
  g: "f" | "m";
}

/**
 * The hash picks by position, so adding or moving a voice can give other voices to names that had
 * one. Each list needs at least two, so that one is left when the narrator's is taken out.
 */
const KINDS = {
  m: {
    young: ["am_puck", "am_liam", "am_echo"],
    adult: ["am_eric", "am_adam", "bm_daniel", "bm_fable", "am_michael", "am_liam"],
    old: ["bm_george", "am_santa", "bm_fable"],
    gruff: ["am_fenrir", "am_onyx", "am_adam"],
    noble: ["bm_lewis", "bm_george", "bm_daniel"],
    sinister: ["am_onyx", "bm_lewis", "am_echo"],
  },
  f: {
    young: ["af_sky", "af_jessica", "af_nova", "bf_lily"],
    adult: ["af_sarah", "af_river", "af_alloy", "bf_emma", "af_bella", "af_aoede"],
    old: ["bf_alice", "af_kore", "af_aoede"],
    gruff: ["af_kore", "af_river"],
    noble: ["bf_isabella", "bf_emma", "af_heart"],
    sinister: ["af_nicole", "af_kore", "bf_isabella"],
  },
};
export const POOL: Record<"f" | "m", Record<Kind, readonly string[]>> = KINDS;
type Kind = keyof (typeof KINDS)["m"];

/** The same number for the same name, on every device. */
function hashOf(name: string): number {
  let hash = 2_166_136_261;
  // `>>> 0` makes the product unsigned again; a negative hash would give `at` a negative index.
  for (const letter of name) hash = Math.imul(hash ^ letter.charCodeAt(0), 16_777_619) >>> 0;
  return hash;
}

function genderOf({ g }: Speaker, described: string, hash: number): "f" | "m" {
  if (g === "f" || g === "m") return g;
  const isMan = TELLS.man.test(described);
  if (TELLS.woman.test(described) && !isMan) return "f";
  // Words for both make a man. With words for neither the hash decides: that of "guard" is even,
  // so "f".
  return isMan || hash % 2 ? "m" : "f";
}

/**
 * Later steps overrule earlier ones: an "old king" is first old, then noble, and a sinister word
 * beats them all.
 */
function kindOf({ age, tone }: Speaker, described: string): Kind {
  let kind: Kind = "adult";
  if (/old/.test(age) || TELLS.old.test(described)) kind = "old";
  else if (/young|child/.test(age) || TELLS.young.test(described)) kind = "young";
  const isNoble = /noble|regal/.test(tone) || TELLS.noble.test(described);
  if (isNoble && kind !== "young") kind = "noble";
  const isGruff = kind === "adult" && TELLS.gruff.test(described);
  if (isGruff || /gruff|rough|harsh/.test(tone)) kind = "gruff";
  const isSinister = TELLS.sinister.test(described);
  return isSinister || /sinister|cold|menac/.test(tone) ? "sinister" : kind;
}

const at = (list: readonly string[], hash: number): string => list[hash % list.length]!;

/** The voice that fits what the story tells of somebody; never the narrator's own. */
export function pickVoice(who: Speaker, narrator: string): Choice {
  const name = keyOf(who.name) || "someone";
  const described = [name, who.hint, who.tone, who.age].join(" ");
  const hash = hashOf(name);
  const g = genderOf(who, described, hash);
  const kind = kindOf(who, described);
  const others = POOL[g][kind].filter((voice) => voice !== narrator);
  // Higher bits of the hash move the pitch between 0.95 and 1.05 and the speed between 0.96 and
  // 1.04, so two who share a voice can still differ.
  const choice: Choice = {
    voice: others.length ? at(others, hash) : POOL[g].adult[0]!,
    pitch: 0.95 + ((hash >>> 8) % 11) / 100,
    speed: 0.96 + ((hash >>> 12) % 9) / 100,
    fx: null,
    g,
  };
  const small = (hash >>> 4) % 6;
  const big = (hash >>> 4) % 5;
  if (/creature|small|tiny/.test(who.tone) || TELLS.creature.test(described)) {
    return { ...choice, voice: at(POOL[g].young, hash), pitch: 1.16 + small / 100, speed: 1.12 };
  }
  if (/monster|beast|huge|demon|dragon/.test(who.tone) || TELLS.beast.test(described)) {
    return { ...choice, pitch: 0.8 + big / 100, speed: 0.9, fx: "beast" };
  }
  if (kind === "young" && /child/.test(described)) return { ...choice, pitch: 1.1 };
  return kind === "old" ? { ...choice, speed: 0.9 } : choice;
}
