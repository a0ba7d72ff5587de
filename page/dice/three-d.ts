import { isKeyOf } from "../basics/data";
import { report, wordsOf } from "../basics/report";
import type { DiceStyle, ShownDie } from "../campaign/figures/rolls";
import { prefs, reducedMotion } from "../campaign/saves/preferences";
import { idle } from "../kit/idle";
import { late } from "../kit/stage/late";
import { graphics } from "../kit/stage/webgl";
import { TW } from "../tw";
import { clack } from "./clack";
import type { Frames } from "./scene/throw";
import { setCustom, themeFor } from "./sets";
import { CUSTOM_DEFAULT, FINISHES, FONTS, PATTERNS } from "./sets/choices";
import { THEMES } from "./sets/themes";
import type { Kind } from "./solids/kinds";

type Scene = typeof import("./scene");

declare module "./tumble" {
  interface Dice3d {
    /** Resolves with true once dice can be drawn. */
    ready?(): Promise<boolean>;
    /** What is on the table now, for tests. */
    _debug?(): ReturnType<Scene["screenReport"]>;
  }
}

interface ThrowOptions {
  crit?: boolean;
  fumble?: boolean;
  /** Whose dice they are. */
  style?: DiceStyle;
  /** A set, where no style names one. */
  theme?: string;
}

const ERROR_LENGTH = 160;
/** Later, the dice would tumble after their number is known. */
const LATEST_MS = 1200;

const drawing = late(() => import("./scene"));
let failure: string | undefined;

const isAvailable = (): boolean => !failure && graphics().works;

/** Work on the table: a fault in it costs one picture, and without a renderer there is no table. */
function attempt<T>(stage: Scene, work: () => T): T | undefined {
  try {
    stage.theTable();
  } catch (error) {
    failure = wordsOf(error).slice(0, ERROR_LENGTH);
    return undefined;
  }
  try {
    return work();
  } catch (error) {
    report(error);
    return undefined;
  }
}

const soon = (): Promise<undefined> =>
  new Promise((resolve) => setTimeout(() => resolve(undefined), LATEST_MS));

const breath = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve));

/**
 * Where the processor draws, the first picture of each kind of die holds the page: it gets room to
 * answer between two of them.
 */
async function warmed(
  stage: Scene,
  look: Parameters<Scene["warmUp"]>[0],
  kinds?: readonly Kind[],
  pause: () => Promise<unknown> = breath,
): Promise<boolean> {
  for (const step of stage.warmUp(look, kinds)) {
    await pause();
    if (!isAvailable()) return false;
    await attempt(stage, step)?.catch(report);
  }
  return true;
}

let newest = 0;

async function throwThem(dice: readonly ShownDie[], options: ThrowOptions = {}): Promise<boolean> {
  const { diceTheme, diceFont, dice3d: isWanted } = prefs.get();
  if (!isWanted || !dice?.length || !isAvailable()) return false;
  const number = ++newest;
  const stage = drawing.here ?? (await Promise.race([drawing.load(), soon()]));
  if (!stage || number !== newest) return false;
  const { style, theme, crit = false, fumble = false } = options;
  const set = themeFor(style) ?? theme ?? diceTheme ?? "hoard";
  const font = stage.fontOf(isKeyOf(FONTS, style?.font) ? style!.font : diceFont);
  if (graphics().isSoftware) {
    const kinds = stage.toShow(dice).map(({ kind }) => kind);
    const isWarm = await Promise.race([warmed(stage, { set, font }, kinds), soon()]);
    if (!isWarm || number !== newest) return false;
  }
  return attempt(stage, () => stage.throwDice(dice, { set, font, crit, fumble })) ?? false;
}

/** An empty text also while the library is on its way: who wants pictures waits for `ready`. */
function thumbnail(set: string, kind: Kind = 20, size = 160): string {
  const stage = drawing.here;
  if (!stage || !isAvailable()) return "";
  const look = { set, font: stage.fontOf(prefs.get().diceFont) };
  return attempt(stage, () => stage.pictureOf(kind, look, size)) ?? "";
}

/** Where the processor draws, warming up holds the page for a moment: the first clicks go first. */
const SETTLED_MS = 15_000;

/** Makes the first throw as quick as the second, while the player reads. */
export async function prepare(): Promise<void> {
  await idle();
  if (!prefs.get().dice3d || reducedMotion() || !isAvailable()) return;
  if (graphics().isSoftware) await new Promise((resolve) => setTimeout(resolve, SETTLED_MS));
  const stage = await drawing.load();
  if (!stage) return;
  const { diceTheme: set, diceFont } = prefs.get();
  await warmed(stage, { set, font: stage.fontOf(diceFont) }, undefined, idle);
}

async function ready(): Promise<boolean> {
  const stage = isAvailable() && (await drawing.load());
  if (!stage || !graphics().isSoftware) return !!stage;
  const { diceTheme, diceFont } = prefs.get();
  return warmed(stage, { set: diceTheme ?? "hoard", font: stage.fontOf(diceFont) }, [20]);
}

/** The dice that tumble across the window, and the sets they come in. */
export const dice3d = {
  THEMES,
  FINISHES,
  PATTERNS,
  FONTS,
  CUSTOM_DEFAULT,
  setCustom,
  themeFor,
  get available() {
    return isAvailable();
  },
  get error() {
    return failure ?? graphics().error;
  },
  get lastRoll(): Frames | undefined {
    return drawing.here?.lastFrames();
  },
  ready,
  throw: throwThem,
  makeRoom: () => drawing.here?.makeRoom(),
  busy: () => !!drawing.here?.flying(),
  clack,
  thumbnail,
  _debug: () => drawing.here?.screenReport(),
  _dropTextures: (set: string) => drawing.here?.dropSet(set),
};

TW.dice3d = dice3d;
