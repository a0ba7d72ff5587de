import { undo } from "../campaign/live/commit";
import { toast } from "../kit/notices";
import { TW } from "../tw";

/** Takes the newest step back and says which it was. */
export function undoStep(): void {
  // While the Game Master answers, `undo` itself says why it doesn't.
  const isRefused = TW.gm?.busy;
  const label = undo();
  if (label) toast(`Undid: ${label}`);
  else if (!isRefused) toast("Nothing to undo");
}
