import { prefs } from "../../campaign/saves/preferences";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The chosen speakers and microphone; empty or absent for the system's own choice. */
    audioOut?: string;
    audioIn?: string;
  }
}

/** Whatever sounds: an audio graph or a player of recordings. Not every browser lets it choose. */
interface Target {
  setSinkId?(id: string): Promise<unknown>;
  /** Where it plays now, in the browsers that tell. */
  sinkId?: unknown;
  state?: string;
  resume?(): Promise<unknown>;
}

const targets = new Set<Target>();

const chosen = (): string => prefs.get().audioOut ?? "";

async function move(target: Target, id: string): Promise<void> {
  if (target.sinkId === id) return;
  const isRunning = target.state === "running";
  await target.setSinkId?.(id);
  // Some browsers let a graph fall asleep on its way.
  if (isRunning) await target.resume?.();
}

async function send(target: Target): Promise<void> {
  const id = chosen();
  try {
    await move(target, id);
  } catch {
    // Unplugged: it plays where the system likes. By now other speakers may have been chosen.
    if (id && id === chosen()) await move(target, "").catch(() => {});
  }
}

/** Sends whatever sounds to the speakers that the player chose, now and whenever they change. */
export function track<Sounding extends object | undefined>(sounding: Sounding): Sounding {
  const target: Target | undefined = sounding;
  if (target && "setSinkId" in target) {
    targets.add(target);
    void send(target);
  }
  return sounding;
}

export function applyAll(): void {
  for (const target of targets) {
    if (target.state === "closed") targets.delete(target);
    else void send(target);
  }
}

const canChoose = (kind: { prototype: object } | undefined): boolean =>
  !!kind && "setSinkId" in kind.prototype;

export const canPickOut = (): boolean =>
  canChoose(globalThis.AudioContext) || canChoose(globalThis.HTMLMediaElement);
