import type { Run } from "../../basics/runs";
import { hasHearingModel } from "../shown/models";
import { showTalk, type TalkState } from "../shown/talk";
import { isReady, load, transcribe } from "./ears";
import { type Hearing, hearInBrowser } from "./hearing";
import { listen } from "./microphone";
import { withoutNoise } from "./noise";

/* From the press on Talk to the player's words. */

/** Who listens just now. */
let hearing: Hearing<unknown> | undefined;

export const show = (state: TalkState, message = ""): void =>
  showTalk({ state, message, isLoud: false });

/** Ends the listening and keeps what was heard; false when nobody listens yet. */
export function finishListening(): boolean {
  hearing?.finish();
  return !!hearing;
}

export function stopListening(): void {
  hearing?.cancel();
  hearing = undefined;
}

/** Somebody listens until the player pauses, or until the turn ends. */
async function listenWith<Heard>(one: Hearing<Heard>): Promise<Heard> {
  hearing = one;
  try {
    return await one.heard;
  } finally {
    if (hearing === one) hearing = undefined;
  }
}

/** With the browser's own recogniser. */
async function hearThere(mine: Run): Promise<string> {
  show("listening", "Listening… say what you do, then pause (or tap Talk when you're done).");
  const text = withoutNoise(await listenWith(hearInBrowser()));
  if (mine.current && !text) show("off", "Didn’t hear anything — tap Talk and speak.");
  return text;
}

/** With the model on this device. */
async function hearHere(mine: Run): Promise<string> {
  if (!isReady()) show("loading", "Getting the voice ears ready (only slow the first time)…");
  await load();
  if (!mine.current) return "";
  show("listening", "Listening… say what you do, then pause (or click Talk when you're done).");
  const samples = await listenWith(await listen(() => mine.current));
  if (!mine.current) return "";
  if (!samples) {
    show("off", "Didn’t hear anything — click Talk and speak.");
    return "";
  }
  show("thinking", "Hearing you…");
  const text = withoutNoise(await transcribe(samples));
  if (mine.current && !text) {
    show("off", "Couldn’t make that out — try again a little closer to the mic.");
  }
  return text;
}

/** What the player says; nothing when that was nothing, and then they know. */
export const hear = (mine: Run): Promise<string> =>
  hasHearingModel() ? hearHere(mine) : hearThere(mine);
