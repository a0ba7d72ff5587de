import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { backdrop, type End } from "../backdrop";
import { between } from "../graph/chance";
import type { Bus } from "../graph/mixer";
import { notesOf } from "../graph/note";
import { outlet } from "../graph/outlet";
import { play } from "../graph/player";
import { LAYERS, type Layer } from "./layers";
import { layersOf, type Soundscape } from "./places";

export const SURROUNDINGS = {
  threshold: -18,
  ratio: 3,
  room: { seconds: 2.4, power: 3, level: 0.5 },
};

const surroundings = outlet(SURROUNDINGS);

/** Plays what is heard now and then, until it is ended. */
function repeat({ every, event }: Layer, bus: Bus): () => void {
  if (!every || !event) return () => {};
  let timer: ReturnType<typeof setTimeout>;
  const wait = (share: number): void => {
    timer = setTimeout(next, between(...every) * share * 1000);
  };
  const next = (): void => {
    wait(1);
    // While the graph sleeps its clock stands: all of it would burst out afterwards.
    if (surroundings.isRunning) play(notesOf(event()), bus, bus.dry.context.currentTime);
  };
  wait(0.5);
  return () => clearTimeout(timer);
}

function surround(key: string, bus: Bus): End {
  const layers: Layer[] = layersOf(key).map(([name, level]) => LAYERS[name](level));
  const beds = layers.flatMap(({ bed }) => (bed ? notesOf(bed) : []));
  const endBeds = play(beds, bus, bus.dry.context.currentTime);
  const ends = layers.map((layer) => repeat(layer, bus));
  return (seconds) => {
    for (const end of ends) end();
    endBeds(seconds);
  };
}

/** Music brings drums of its own into a fight. */
function soundscape(): Soundscape | undefined {
  const state = get();
  if (!state.meta) return undefined;
  const { type, base, tod } = TW.sceneOf?.(state) ?? { type: "wild", base: "wild", tod: "day" };
  const hour = tod === "night" ? "night" : "day";
  return `${base || type}|${hour}|${state.combat.active && !prefs.get().music}`;
}

const played = backdrop({
  outlet: surroundings,
  preference: "ambience",
  volume: "ambienceVolume",
  most: 1.7,
  ducked: 0.35,
  follows: 0.2,
  fades: { in: 2.2, out: 1.6, off: 0.8 },
  choose: soundscape,
  start: surround,
});

/** What the place of the story sounds like. */
const sounds = {
  /** False where the device has no sound. */
  get available(): boolean {
    return surroundings.available;
  },
  /** What plays, such as "tavern|day|false"; empty when nothing does. */
  get now(): string {
    return played.now();
  },
  sync: played.sync,
  duck: played.duck,
  stop: () => played.stop(0.5),
  /** What comes out of the speakers just now, for whoever looks for a fault. */
  level: surroundings.level,
};

type Sounds = typeof sounds;

declare module "../../campaign/neighbours/services" {
  interface Ambience extends Sounds {}
}

export const ambience: typeof sounds = sounds;
TW.ambience = ambience;
