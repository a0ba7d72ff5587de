import { clamp } from "../../basics/numbers";
import { prefs } from "../../campaign/saves/preferences";
import { type Fader, fader } from "../graph/mixer";
import { type Note, notesOf, secondsOf } from "../graph/note";
import { play as playNotes } from "../graph/player";
import { soundtrack } from "../soundtrack";
import { SFX } from "./recipes";

/** Notes are handed over a moment before they sound: what comes late is cut. */
const SOON = 0.02;
/** What sounds so many seconds later can wait until the dice that have just landed are drawn. */
const CAN_WAIT = 0.25;
const DRAWN_MS = 30;
const VOLUME = 0.6;

export const NAMES: readonly string[] = [...SFX.keys()];

let bus: Fader | undefined;

/**
 * Plays a sound of that name; `force` also where effects are turned off, for whoever tries them
 * out. Gives the seconds that it lasts: 0 when nothing is heard.
 */
export function play(name: string, force = false): number {
  const { sfx, sfxVolume } = prefs.get();
  const recipe = SFX.get(name);
  // Who looks elsewhere isn't called back by a reply that ends.
  if (!recipe || document.hidden || !(sfx || force)) return 0;
  const graph = soundtrack.open();
  if (!graph || soundtrack.isWaiting) return 0;
  try {
    bus ??= fader(graph, VOLUME);
    bus.set(clamp(sfxVolume ?? VOLUME, 0, 1));
    const start = graph.dry.context.currentTime + SOON;
    const notes = notesOf(recipe());
    const canWait = ({ at = 0 }: Note): boolean => at > CAN_WAIT;
    playNotes(
      notes.filter((note) => !canWait(note)),
      bus,
      start,
    );
    setTimeout(playNotes, DRAWN_MS, notes.filter(canWait), bus, start);
    const seconds = secondsOf(notes);
    soundtrack.until(start + seconds);
    return seconds;
  } catch (error) {
    // A sound never breaks the game.
    console.warn("Sound effect failed:", name, error);
    return 0;
  }
}
