import { clamp, num } from "../basics/numbers";
import { prefs } from "../campaign/saves/preferences";
import { type Bus, type Fader, fader } from "./graph/mixer";
import type { Outlet } from "./graph/outlet";
import { SILENT } from "./graph/player";

/** Ends what plays: at once what it would begin yet, and after so many seconds what sounds. */
export type End = (seconds: number) => void;

interface Kind {
  outlet: Outlet;
  /** Its switch and its slider among the preferences. */
  preference: "music" | "ambience";
  volume: "musicVolume" | "ambienceVolume";
  /** Its level with the slider at its end, and the part of it that is left while somebody speaks. */
  most: number;
  ducked: number;
  /** How quickly it follows the slider. */
  follows: number;
  /** Seconds in which it comes, gives way to the next, and is turned off. */
  fades: { in: number; out: number; off: number };
  /** What fits the moment; nothing when nobody can tell. */
  choose(): string | undefined;
  start(key: string, bus: Bus): End;
}

const DUCKING = 0.25;
/** Notes that were begun before the end sound on. */
const RINGING = 4;

/** What plays behind the story as long as it fits: music, or the sounds of the place. */
export function backdrop(kind: Kind) {
  const { outlet, fades } = kind;
  let main: Fader | undefined;
  let playing: { key: string; bus: Fader; end: End } | undefined;
  let isDucked = false;

  function level(seconds: number): void {
    const volume = clamp(num(prefs.get()[kind.volume]), 0, 1);
    main?.near(volume * kind.most * (isDucked ? kind.ducked : 1), seconds);
  }

  function stop(seconds: number): void {
    if (!playing) return;
    const { bus, end } = playing;
    playing = undefined;
    end(seconds);
    bus.fade(SILENT, seconds);
    setTimeout(bus.remove, (seconds + RINGING) * 1000);
    outlet.until(bus.dry.context.currentTime + seconds);
    outlet.hold(false);
  }

  function start(key: string, into: Fader): void {
    const bus = fader(into, SILENT);
    bus.fade(1, fades.in);
    playing = { key, bus, end: kind.start(key, bus) };
  }

  /** Plays what the preferences and the scene ask for. */
  function sync(): void {
    // A hidden page stays quiet, whatever changes there. It catches up when it is seen again.
    if (document.hidden) return;
    const graph = prefs.get()[kind.preference] && outlet.open();
    if (!graph) {
      stop(fades.off);
      return;
    }
    main ??= fader(graph, 0);
    level(kind.follows);
    const key = kind.choose();
    if (key !== undefined && key !== playing?.key) {
      stop(fades.out);
      start(key, main);
    }
    outlet.hold(!!playing);
  }

  document.addEventListener("visibilitychange", sync);

  return {
    /** Empty when nothing plays. */
    now: () => playing?.key ?? "",
    sync,
    stop,
    /** Steps back while somebody speaks. */
    duck(isOn: boolean): void {
      isDucked = isOn;
      level(DUCKING);
    },
  };
}
