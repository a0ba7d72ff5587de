import { isRecord, type Loose } from "../basics/data";
import { prefs } from "../campaign/saves/preferences";
import { changed } from "./session";

declare module "../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The game's server, when the player has named one. */
    cloudServer?: string;
  }
}

/** Set when the page is built; empty for a page that its own server serves. */
export const DEFAULT_SERVER: string = import.meta.env.VITE_GAME_SERVER ?? "";

const HEALTH_MS = 6000;

/** The page's own origin, once a game server has answered there. */
let ownServer = "";
/** The servers asked so far, and whether a Game Master stands behind them, by their own word. */
const masters = new Map<string, boolean>();

const trimmed = (address: unknown): string => String(address ?? "").replace(/^\s+|[\s/]+$/g, "");

/** The address in use, or the one that a choice of the player's would bring into use. */
export function server(chosen: unknown = prefs.get().cloudServer): string {
  return [chosen, ownServer, DEFAULT_SERVER].map(trimmed).find(Boolean) ?? "";
}

export const hasMaster = (): boolean => masters.get(server()) !== false;

async function knock(address: string, milliseconds: number): Promise<Response | null> {
  if (!address) return null;
  try {
    const signal = AbortSignal.timeout(milliseconds);
    const response = await fetch(`${address}/api/health`, { cache: "no-store", signal });
    return response.ok ? response : null;
  } catch {
    return null;
  }
}

async function healthOf(address: string, milliseconds: number): Promise<Loose | null> {
  const known = masters.get(address) ?? true;
  masters.set(address, known);
  const response = await knock(address, milliseconds);
  const answer: unknown = await response?.json().catch(() => null);
  if (!isRecord(answer)) return null;
  masters.set(address, answer.gm !== false);
  if (known !== masters.get(address)) changed();
  return answer;
}

/** The server's own word on how it is; null when it can't be reached. */
export function health(milliseconds: number = HEALTH_MS): Promise<Loose | null> {
  return healthOf(server(), milliseconds);
}

export async function reachable(milliseconds: number = HEALTH_MS): Promise<boolean> {
  return (await knock(server(), milliseconds)) !== null;
}

async function findOwnServer(): Promise<void> {
  const { protocol, origin } = location;
  if (ownServer || !/^https?:$/.test(protocol)) return;
  if ((await healthOf(origin, HEALTH_MS))?.ok !== true) {
    // The page may have been opened without a connection: the next to ask tries again.
    probing = undefined;
    return;
  }
  ownServer = origin;
  changed();
}

let probing: Promise<void> | undefined;

/** Asks whether a game server serves this page, until one has answered. */
export function probe(): Promise<void> {
  probing ??= findOwnServer();
  return probing;
}

export const whenProbed = (): Promise<void> => probing ?? Promise.resolve();

/** Gets to know a server that hasn't been asked yet. */
function meetServer(): void {
  if (!masters.has(server())) void health();
}

async function lookAgain(): Promise<void> {
  if (server() || document.hidden) return;
  await probe();
  // That may have been a question from before the connection was back.
  if (!server()) await probe();
  meetServer();
}

/** Called once the page is ready. */
export function start(): void {
  void probe().then(meetServer);
  prefs.onChange(meetServer);
  for (const event of ["online", "visibilitychange"]) {
    globalThis.addEventListener?.(event, lookAgain);
  }
}
