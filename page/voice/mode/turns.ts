import { wordsOf } from "../../basics/report";
import { onChange } from "../../campaign/live/events";
import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { owner } from "../../kit/owner";
import { stop } from "../reading/aloud";
import { fix } from "../repair/fix";
import { vocabulary } from "../repair/vocabulary";
import { talking } from "../shown/talk";
import { act } from "./act";
import { finishListening, hear, show, stopListening } from "./hear";
import { bound, isStoryShown, mode, turns } from "./state";

/* The player talks to the Game Master: one turn from the press to the move. */

const BREATH_MS = 500;

/** Hands-free: once the reply was read, it is the player's turn to speak. */
export function goOn(): void {
  const mine = bound(turns.now());
  const isPlayersTurn = (): boolean =>
    prefs.get().voiceAuto && talking.state === "off" && isStoryShown();
  if (!isPlayersTurn()) return;
  setTimeout(() => {
    if (mine.current && isPlayersTurn()) void talk();
  }, BREATH_MS);
}

export function cancel(): void {
  turns.end();
  mode.expect = false;
  stopListening();
  if (talking.state !== "off" || talking.message) show("off");
}

export async function talk(): Promise<void> {
  if (talking.state === "listening" && finishListening()) return;
  if (talking.state !== "off") {
    cancel();
    return;
  }
  const mine = bound(turns.begin());
  stop();
  try {
    const heard = await hear(mine);
    if (!mine.current || !heard) return;
    const text = fix(heard, vocabulary(get()));
    show("off", `You said: “${text}”`);
    act(text, goOn);
  } catch (error) {
    if (!mine.current) return;
    show("off");
    toast(wordsOf(error), "bad", { ms: 9000 });
  }
}

let lastOwner = owner();
let lastCampaign = get().campaign?.id;

/** Another campaign silences everybody; another hero of the same one lets the narrator end. */
function meetOwner(): void {
  if (owner() === lastOwner) return;
  const { id } = get().campaign;
  cancel();
  if (id !== lastCampaign) stop();
  lastOwner = owner();
  lastCampaign = id;
}

onChange(meetOwner);
