/*
 * Has the Game Master read the whole story into the world memory and reports how it went. The
 * progress text in world.reading also turns away a second press for as long as it is set.
 */
import { toldOf } from "../../basics/refusal";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { memory } from "./memory";

const NOTICE_MS = 6000;
const FAILED = "The Game Master could not read the story right now.";

/** Lets the keeper read the whole story, for a campaign that is older than its memory. */
export async function buildMemory(): Promise<void> {
  const { gm } = TW;
  const world = memory();
  if (!gm?.buildMemory || world.reading) return;
  if (gm.busy) return toast("Wait for the Game Master to finish this reply first.", "bad");
  const tell = (words: string): void => {
    world.reading = words;
    TW.render?.();
  };
  try {
    const gained = await gm.buildMemory((done, total) => {
      // done counts finished parts, so 0 of 5 reads "1/5" for the part in hand and 5 of 5 reads
      // "Done".
      tell(done < total ? `Reading the story… ${done + 1}/${total}` : "Done");
    });
    const words = gained
      ? `World memory: ${gained} places/people added or updated from the story.`
      : "World memory is already up to date with the story.";
    toast(words, "good", { ms: NOTICE_MS });
  } catch (error) {
    toast(toldOf(error, FAILED), "bad", { ms: NOTICE_MS });
  }
  // Reached after success and failure alike; the empty text lifts the block and redraws the
  // screen.
  tell("");
}
