import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { speak, stop } from "../reading/aloud";
import { type Command, commandOf } from "./commands";
import { bound, isStoryShown, mode, turns } from "./state";

/* What becomes of the player's words: a command, or a move in the story. */

const TO_STORY_MS = 120;

/** Sends what was said, and leaves what stands half typed in the box. */
function move(text: string): void {
  const mine = bound(turns.now());
  if (!isStoryShown()) TW.go?.("story");
  setTimeout(() => {
    if (!mine.current) return;
    if (!document.getElementById("storyIn")) {
      toast("Open the Story to talk to the Game Master.", "bad");
      return;
    }
    mode.expect = true;
    TW.sendMove?.(text);
  }, TO_STORY_MS);
}

/** `goOn` is for whoever reads an answer: it is the player's turn afterwards. */
const DO: Record<Command, (goOn: () => void) => void> = {
  roll() {
    const owed = TW.gm?.openRequest();
    if (!owed) {
      toast("Nothing to roll right now.", "bad");
      return;
    }
    mode.expect = true;
    void TW.gm?.rollAll(owed.id);
  },
  repeat(goOn) {
    const reply = get().saga.turns.findLast(({ role }) => role === "gm");
    if (reply) speak(reply.text, undefined, goOn);
  },
  stop,
  stopListening() {
    prefs.set({ voiceAuto: false });
  },
};

/** Does what was said, or tells it as a move. */
export function act(text: string, goOn: () => void): void {
  const command = commandOf(text);
  if (command) DO[command](goOn);
  else move(text);
}
