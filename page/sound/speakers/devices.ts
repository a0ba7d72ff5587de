import { prefs } from "../../campaign/saves/preferences";

/** What the last listing found. */
export const found: {
  outs: MediaDeviceInfo[];
  ins: MediaDeviceInfo[];
  /** Browsers hide the names until the microphone was allowed once. */
  named: boolean;
  error?: string | undefined;
} = { outs: [], ins: [], named: false };

/** The system's own choices, which stand in the list a second time. */
const ALIASES = ["", "default", "communications"];
const REFUSED = "The microphone was not allowed, so device names are hidden.";

/** Missing where the page isn't served safely. */
const media = (): Partial<MediaDevices> | undefined => navigator.mediaDevices;

export const canPickIn = (): boolean => !!media()?.enumerateDevices && !!media()?.getUserMedia;

async function allow(): Promise<void> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  for (const one of stream.getTracks()) one.stop();
}

/** Lists the devices again; with `askNames` the player is asked to let their names be known. */
export async function list(askNames = false): Promise<void> {
  if (!canPickIn()) return;
  try {
    if (askNames) await allow();
    const devices = await navigator.mediaDevices.enumerateDevices();
    const own = devices.filter(({ deviceId }) => !ALIASES.includes(deviceId));
    found.outs = own.filter(({ kind }) => kind === "audiooutput");
    found.ins = own.filter(({ kind }) => kind === "audioinput");
    found.named = devices.some(({ label }) => label);
    found.error = undefined;
  } catch {
    found.error = REFUSED;
  }
}

export const micId = (): string => prefs.get().audioIn ?? "";

/** How the chosen microphone is asked for, on top of the caller's own wishes. */
export function micConstraints(base: MediaTrackConstraints = {}): MediaTrackConstraints {
  const id = micId();
  return { ...base, ...(id && { deviceId: { exact: id } }) };
}
