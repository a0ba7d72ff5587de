import type { RollOptions } from "../campaign/figures/rolls";
import { prefs, reducedMotion } from "../campaign/saves/preferences";
import { type Card, changeTray, type ShownOutcome, tray } from "./tray";
import { tumble, wait } from "./tumble";

/** Without it the card would flicker. */
const LEAST_MS = 450;

/** Shows a decided roll; resolves once the player has had time to see it. */
export async function show(options: RollOptions, outcome: ShownOutcome): Promise<void> {
  const rolling = !reducedMotion();
  const card: Card = { options, outcome, rolling, at: Date.now() };
  // Several rolls may be in the air: only the newest has the card.
  const isNewest = (): boolean => tray.card === card;
  changeTray({ card, open: tray.open || !options.quiet });
  const landing = tumble(options, outcome).then((seen) => {
    // A quiet roll that no dice showed would leave nothing on the screen.
    if (!seen && options.quiet && isNewest() && !document.hidden) changeTray({ glance: true });
  });
  await Promise.all([landing, rolling && wait(LEAST_MS)]);
  if (!isNewest()) return;
  const landed = { ...card, rolling: false };
  changeTray({ card: landed });
  const leave = (): void => {
    if (tray.glance && tray.card === landed) changeTray({ glance: false });
  };
  setTimeout(leave, prefs.get().diceHold * 1000);
}
