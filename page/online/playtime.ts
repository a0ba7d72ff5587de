import { TW } from "../tw";
import { cloud } from "./cloud";

const EVERY = 60_000;
const IDLE = 10 * 60_000;

/** True while somebody sits before the page: it is on screen and was used a short while ago. */
const active = (): boolean => !document.hidden && Date.now() - playtime.lastInput < IDLE;

/** Tells the server that this minute was played. Nothing of the story goes along. */
async function beat(): Promise<boolean> {
  if (!cloud.signedIn() || !cloud.server() || !active()) return false;
  const { said } = playtime;
  playtime.said = 0;
  try {
    await cloud.call("POST", "/api/heartbeat", { said, guest: TW.coop?.role === "guest" });
    return true;
  } catch {
    playtime.said += said;
    return false;
  }
}

/** How long is played, and how much is said, for the owners' statistics. */
export const playtime = { said: 0, lastInput: Date.now(), EVERY, IDLE, active, beat };

declare module "../tw" {
  interface Modules {
    playtime: typeof playtime;
  }
}

TW.playtime = playtime;

for (const event of ["keydown", "pointerdown", "wheel", "touchstart"]) {
  const note = (): void => {
    playtime.lastInput = Date.now();
  };
  addEventListener(event, note, { passive: true, capture: true });
}

const { gm } = TW;
if (gm) {
  const { send } = gm;
  gm.send = (...words) => {
    playtime.said += 1;
    return send(...words);
  };
}

setInterval(beat, EVERY);
