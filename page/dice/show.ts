import type { RollOptions } from "../campaign/figures/rolls";
import { prefs, reducedMotion } from "../campaign/saves/preferences";
import { tellReader } from "../kit/heard";
import { spokenResult } from "./card";
import { nextRoll } from "./hero-rolls";
import { coversPlay, isPhone } from "./space";
import { type Card, changeTray, type ShownOutcome, tray } from "./tray";
import { canTumble, tumble, wait } from "./tumble";

/** Without it the card would flicker. */
const LEAST_MS = 450;

/** How the tray meets a new roll: open, as the result alone, or not at all. */
function opening({ quiet }: RollOptions): Partial<typeof tray> {
  // On a phone the open tray would hide the dice.
  if (tray.open) return { folded: isPhone() && canTumble() };
  if (quiet) return {};
  return coversPlay() ? { glance: true } : { open: true };
}

/** Shows a decided roll; resolves once the player has had time to see it. */
export async function show(options: RollOptions, outcome: ShownOutcome): Promise<void> {
  const rolling = !reducedMotion();
  const card: Card = { options, outcome, rolling, at: Date.now() };
  // Several rolls may be in the air: only the newest has the card.
  const isNewest = (): boolean => tray.card === card;
  changeTray({ card, ...opening(options) });
  const landing = tumble(options, outcome).then((seen) => {
    // A quiet roll that no dice showed would leave nothing on the screen.
    if (!seen && options.quiet && isNewest() && !document.hidden) changeTray({ glance: true });
  });
  await Promise.all([landing, rolling && wait(LEAST_MS)]);
  const landed = { ...card, rolling: false };
  tellReader(spokenResult(landed));
  if (!isNewest()) return;
  changeTray({ card: landed });
  const leave = (): void => {
    if (tray.card !== landed) return;
    // The damage that follows an attack waits for the player.
    if (tray.folded || (tray.glance && !nextRoll(landed))) {
      changeTray({ glance: false, folded: false });
    }
  };
  setTimeout(leave, prefs.get().diceHold * 1000);
}
