/*
 * Describes each kind of weapon by three sounds, and combines them into the outcomes of a blow.
 * The delay between the shot or swing and its landing is kept in the landing itself, so an outcome
 * can simply play both from the same start. A heavy landing is louder, and sometimes has more
 * layers. Everything is made at the call, with fresh random pitches.
 */
import { between } from "../graph/chance";
import { later, type Score } from "../graph/note";
import { kick } from "../instruments";
import { clang, hiss, sparkle, thud, tone, whoosh } from "./blocks";

/**
 * The outcomes take these methods out of their object before calling them, so none may rely on
 * `this`.
 */
interface Weapon {
  /** The shot or the swing. */
  fire(): Score;
  /** The blow lands, heavier on a critical hit. */
  land(isHeavy: boolean): Score;
  /** It goes past. */
  whiz(): Score;
}

/**
 * The noise is at its loudest within a millisecond: a slower rise would soften the bang.
 */
const SHOT = { rise: 0.001 };

export const WEAPON = {
  gun: {
    fire: () => [
      hiss(["highpass", 900], 0.42, 0.09, SHOT),
      hiss(["lowpass", [2400, 300]], 0.3, 0.35, { ...SHOT, wet: true }),
      kick(0.45),
    ],
    land: (isHeavy) => later(0.07, thud(isHeavy ? 0.36 : 0.22)),
    whiz: () => later(0.08, tone([between(2600, 3200), 900], 0.04, 0.4)),
  },
  bow: {
    fire: () => [
      tone([between(170, 210), 140], 0.16, 0.28, { wave: "triangle", rise: 0.002 }),
      tone([420, 300], 0.05, 0.15),
      later(0.04, whoosh(0.08, 0.18)),
    ],
    // It lands 0.22 seconds after the string, where a gun needs 0.07.
    land: (isHeavy) =>
      later(
        0.22,
        tone([230, 90], isHeavy ? 0.32 : 0.24, 0.09),
        hiss(["lowpass", 700], isHeavy ? 0.16 : 0.1, 0.07),
      ),
    whiz: () => later(0.2, whoosh(0.05, 0.3)),
  },
  blade: {
    fire: () => whoosh(0.13, 0.17),
    land: (isHeavy) =>
      later(
        0.13,
        hiss(["highpass", [2200, 7000]], 0.12, 0.12, { rise: 0.002 }),
        clang(isHeavy ? 0.15 : 0.09),
        isHeavy ? thud(0.25) : [],
      ),
    whiz: () => later(0.06, whoosh(0.06, 0.3)),
  },
  blunt: {
    fire: () => hiss(["bandpass", [260, 1200, 0.25], 1.4], 0.17, 0.17, { rise: 0.15 }),
    land: (isHeavy) =>
      later(
        0.24,
        thud(isHeavy ? 0.55 : 0.45),
        hiss(["lowpass", 900], 0.15, 0.16),
        tone([80, 38], isHeavy ? 0.4 : 0.28, 0.35),
      ),
    whiz: () => later(0.3, thud(0.12)),
  },
  rock: {
    fire: () => whoosh(0.07, 0.2),
    land: (isHeavy) =>
      later(
        0.2,
        tone([between(280, 340), 150], isHeavy ? 0.26 : 0.18, 0.07),
        hiss(["bandpass", 900, 2], 0.08, 0.05),
      ),
    // It bounces away.
    whiz: () => {
      // Time and level of each bounce: the gaps shrink from 0.11 to 0.07 seconds while it grows
      // quieter.
      const bounces = [[0.32, 0.06] as const, [0.43, 0.03] as const, [0.5, 0.02] as const];
      return bounces.map(([at, level]) => later(at, tone([between(500, 700), 300], level, 0.04)));
    },
  },
  unarmed: {
    fire: () => whoosh(0.08, 0.13),
    land: (isHeavy) => later(0.1, thud(isHeavy ? 0.34 : 0.24), hiss(["lowpass", 1200], 0.1, 0.05)),
    whiz: () => later(0.04, whoosh(0.05, 0.2)),
  },
} satisfies Record<string, Weapon>;

/** What may come of a blow, with any weapon. */
export const BLOW = {
  swing: ({ fire }) => fire(),
  hit: ({ fire, land }) => [fire(), land(false)],
  // No swing is heard here, so the landing comes 0.1 seconds sooner. A blade lands at 0.03; a gun
  // gets -0.03, and the player begins at once what would lie in the past.
  damage: ({ land }) => later(-0.1, land(false)),
  miss: ({ fire, whiz }) => [fire(), whiz()],
  // The flourish waits until the blow has landed, at 0.24 seconds for the slowest weapon.
  crit: ({ fire, land }) => [fire(), land(true), later(0.35, sparkle())],
} satisfies Record<string, (weapon: Weapon) => Score>;
