import { copied } from "../../basics/data";
import type { CampaignState } from "../record";
import { changedText, textInPieces } from "./pieces";

/**
 * The one open campaign, as the files of this folder share it. Everybody else reads it
 * through `get` and changes it through `commit`.
 */
export const open = {
  /** Empty until a campaign is loaded at start. */
  state: {} as CampaignState,
  /** Rises with every real change of data; never with a plain save or a roll. */
  version: 0,
  /** The storage key of the player's own open campaign. */
  key: "",
  /** A friend's campaign is on screen: nothing of it is written on this device. */
  remote: false,
  /** A mutator or a dry run is at work: figures can't be taken from the last time. */
  changing: false,
};

/**
 * The state's JSON text, made once and shared by undo, save and restore point. It is
 * thrown away by every change, so nobody may keep a change from `touched`.
 */
let text: string | null = null;
let figures = new Map<string, unknown>();

export function get(): CampaignState {
  return open.state;
}

export function version(): number {
  return open.version;
}

/** Every write to the state outside a commit calls this; commits do it themselves. */
export function touched(): void {
  text = null;
  figures = new Map();
}

export function setState(state: CampaignState): void {
  open.state = state;
  touched();
}

export function stateText(): string {
  // While a step is at work, a text kept now would be old by its next line.
  if (open.changing) return JSON.stringify(open.state);
  text ??= textInPieces(open.state);
  return text;
}

/** A copy of the open campaign, to try a change on. */
export function openCopy(): CampaignState {
  return copied(open.state);
}

/**
 * Makes the text of a step that has just been done. It throws when the state has none, such as a
 * record that holds itself: a step that can't be saved is refused like any that fails.
 */
export function writeStep(): void {
  if (!open.changing) text = textInPieces(open.state);
}

/**
 * Stamps the time of a write and gives the text that is written. The step has made it already, and
 * the next one takes the same text as its way back.
 */
export function stampedText(at: string): string {
  const { state } = open;
  state.meta.savedAt = at;
  text = text === null ? textInPieces(state) : changedText(text, state, "meta");
  return text;
}

/** The shared text as it stands, for the tests that hold it against a fresh one. */
export function sharedText(): string | null {
  return text;
}

/**
 * What `compute` gives for the open campaign, kept until the next change. Copies, hero
 * views and a state that is just being changed are always computed afresh.
 */
export function remembered<T>(state: unknown, name: string, compute: () => T): T {
  if (state !== open.state || open.changing) return compute();
  if (!figures.has(name)) figures.set(name, compute());
  return figures.get(name) as T;
}
