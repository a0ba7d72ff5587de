import type { ShownDie } from "../../campaign/figures/rolls";
import { prefs } from "../../campaign/saves/preferences";
import { discard } from "../../kit/stage/renderer";
import { clack } from "../clack";
import { planThrow } from "../flight/plan";
import { hasLanded, type LiveDie, type Look, liveDie, move } from "./live";
import { toShow } from "./shown";
import { drawStill, fitWindow, lay, type Table, theTable } from "./table";

export interface ThrowLook extends Look {
  crit: boolean;
  fumble: boolean;
}

/** What the last throw cost, for the test report. */
export interface Frames {
  frames: number;
  worstMs: number;
  ms: number;
  pixels: number;
  t0: number;
}

interface Flying {
  table: Table;
  dice: LiveDie[];
  look: ThrowLook;
  frames: Frames;
  latest: number;
  /** Seconds after the throw at which all lay; 0 until then. */
  landed: number;
  settle(seen: boolean): void;
  /** Something to read has come in below: the dice go as soon as they were seen. */
  isInTheWay?: true;
}

const FADE_MS = 520;
const POOL = { from: 0.15, to: 0.65, strength: 0.55 };
const FLASH = { light: 30, halo: 0.75, left: 0.95 };
/** Seconds until light and rocking are gone after the last die has landed. */
const SETTLING = 1.2;
const LATE_MS = 30;
const BLUNTER = 0.75;
const BLUNTEST = 0.45;

/** The newest throw; an older one stops at its next frame. */
let current: Flying | undefined;

/** The frames of the last throw. */
let last: Frames | undefined;

export const flying = (): Flying | undefined => current;
export const lastFrames = (): Frames | undefined => last;

function clearDice({ table, dice }: Flying): void {
  for (const { mesh, dim, blot } of dice) {
    // Shape and surface stay for the next throw; a dark die has a copy of its own.
    if (dim) mesh.material.dispose();
    if (blot) discard(blot);
  }
  table.dice.clear();
  table.flash.intensity = 0;
  table.halo.material.opacity = 0;
  table.pool.material.opacity = 0;
}

/** A throw never takes longer on a slow device: it gets less sharp. */
function keepPace(table: Table, gap: number): void {
  if (gap < LATE_MS || table.sharpness <= BLUNTEST) return;
  table.sharpness = Math.max(BLUNTEST, table.sharpness * BLUNTER);
  fitWindow(table);
}

function measure({ frames, latest, table }: Flying, now: number): void {
  const gap = now - latest;
  if (frames.frames) frames.worstMs = Math.max(frames.worstMs, Math.round(gap));
  else frames.t0 = now;
  // The first ones bring the pictures of the faces along.
  if (frames.frames > 2) keepPace(table, gap);
  frames.frames++;
  frames.ms = Math.round(now - frames.t0);
}

/** Gold around a natural 20, red around a natural 1. */
function flash({ table: { flash: light, halo }, dice, look }: Flying): void {
  if (!look.crit && !look.fumble) return;
  const { position } = (dice.find(({ dim }) => !dim) ?? dice[0]!).mesh;
  const color = look.crit ? "#ffd36b" : "#ff3a2a";
  light.color.set(color);
  light.position.set(position.x, position.y + 2.2, position.z - 2.8);
  light.intensity = FLASH.light;
  halo.material.color.set(color);
  halo.material.opacity = FLASH.halo;
  halo.position.set(position.x, 0, position.z);
}

function fadeLight({ table: { flash: light, halo } }: Flying, seconds: number): void {
  const left = FLASH.left ** (60 * seconds);
  light.intensity *= left;
  halo.material.opacity *= left;
}

function leave(flight: Flying): void {
  const { canvas } = flight.table;
  canvas.classList.add("fade");
  setTimeout(() => {
    if (current !== flight) return;
    clearDice(flight);
    canvas.classList.add("idle");
    fitWindow(flight.table);
    current = undefined;
  }, FADE_MS);
}

/** Nothing moves any more: one last picture stays until the dice leave. */
function holdStill(flight: Flying): void {
  const { table } = flight;
  table.flash.intensity = 0;
  table.halo.material.opacity = 0;
  drawStill(table);
  const left = flight.isInTheWay ? 0 : prefs.get().diceHold - SETTLING;
  setTimeout(() => current === flight && leave(flight), 1000 * left);
}

/** The newest dice leave the page's text free, lying ones at once. */
export function makeRoom(): void {
  if (!current) return;
  current.isInTheWay = true;
  if (
    current.landed &&
    (performance.now() - current.frames.t0) / 1000 > current.landed + SETTLING
  ) {
    leave(current);
  }
}

function frame(flight: Flying, now: number): void {
  if (current !== flight) return;
  const { table, dice, frames } = flight;
  const passed = frames.frames ? (now - flight.latest) / 1000 : 0;
  measure(flight, now);
  flight.latest = now;
  const seconds = (now - frames.t0) / 1000;
  for (const die of dice) {
    const strength = move(die, seconds);
    if (strength) clack(strength);
  }
  const pool = (seconds - POOL.from) / (POOL.to - POOL.from);
  table.pool.material.opacity = POOL.strength * Math.min(1, Math.max(0, pool));
  if (flight.landed) fadeLight(flight, passed);
  else if (dice.every((die) => hasLanded(die, seconds))) {
    flight.landed = seconds;
    flash(flight);
    flight.settle(true);
  }
  table.renderer.render(table.scene, table.camera);
  if (flight.landed && seconds > flight.landed + SETTLING) holdStill(flight);
  else requestAnimationFrame((next) => frame(flight, next));
}

/** Shows decided dice. Resolves with true when the last one lies, with false if none was shown. */
export function throwDice(shown: readonly ShownDie[], look: ThrowLook): Promise<boolean> {
  const wanted = toShow(shown);
  if (!wanted.length) return Promise.resolve(false);
  const table = theTable();
  current?.settle(false);
  if (current) clearDice(current);
  const plan = planThrow(wanted, innerWidth / innerHeight);
  lay(table, plan);
  const dice = plan.flights.map((flight, index) =>
    liveDie(table, flight, look, wanted[index]!.dim),
  );
  fitWindow(table);
  table.canvas.classList.remove("fade", "idle");
  const { drawingBufferWidth, drawingBufferHeight } = table.renderer.getContext();
  return new Promise((settle) => {
    const frames = { frames: 0, worstMs: 0, ms: 0, t0: 0 };
    const pixels = drawingBufferWidth * drawingBufferHeight;
    const flight: Flying = {
      table,
      dice,
      look,
      latest: 0,
      landed: 0,
      settle,
      frames: { ...frames, pixels },
    };
    current = flight;
    last = flight.frames;
    requestAnimationFrame((now) => frame(flight, now));
  });
}
