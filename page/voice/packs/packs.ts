import type { VoicePack } from "../../campaign/neighbours";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import type { EffectName } from "../lifelike/effects";

export type Gender = "f" | "m" | "";

/** The narrator among the lifelike voices. */
export interface Lifelike {
  voice: string;
  speed: number;
  pitch?: number;
  fx: EffectName;
  /** It takes a longer breath after each line. */
  pause?: true;
}

/** A narrator: what its voice is like, and that of the people it tells of. */
export interface Pack extends VoicePack {
  /** Nobody's, where the player picks the voice. */
  want: Gender;
  /** Which of the matching voices it takes: two narrators shall not sound the same. */
  slot: number;
  accent?: string;
  /** It takes a breath after each sentence. */
  pause?: true;
  cast: { want: Gender; pitch: number; rate: number };
  kv?: Lifelike;
}

const cast = (want: Gender, pitch: number, rate: number) => ({ want, pitch, rate });

const ALL: readonly Pack[] = [
  {
    id: "chronicler",
    name: "The Chronicler",
    desc: "Clear, warm and natural — the easiest to listen to",
    want: "f",
    slot: 3,
    pitch: 1,
    rate: 1,
    cast: cast("m", 1, 1),
    kv: { voice: "af_heart", speed: 1, fx: "clean" },
  },
  {
    id: "storyteller",
    name: "The Storyteller",
    desc: "Warm, steady fireside narrator",
    want: "m",
    slot: 0,
    pitch: 0.95,
    rate: 0.98,
    cast: cast("f", 1.05, 1),
    kv: { voice: "am_michael", speed: 0.97, fx: "warm" },
  },
  {
    id: "sage",
    name: "The Old Sage",
    desc: "Slow, low and weathered — pauses between thoughts",
    want: "m",
    slot: 1,
    accent: "GB",
    pitch: 0.72,
    rate: 0.74,
    pause: true,
    cast: cast("f", 0.95, 0.9),
    kv: { voice: "bm_george", speed: 0.88, pitch: 0.97, fx: "room", pause: true },
  },
  {
    id: "dread",
    name: "The Dread Lord",
    desc: "Very deep, very slow, menacing",
    want: "m",
    slot: 2,
    pitch: 0.35,
    rate: 0.68,
    pause: true,
    cast: cast("m", 0.9, 0.95),
    kv: { voice: "am_onyx", speed: 0.9, pitch: 0.86, fx: "dungeon", pause: true },
  },
  {
    id: "herald",
    name: "The Royal Herald",
    desc: "Bright, proud and brisk",
    want: "m",
    slot: 3,
    accent: "GB",
    pitch: 1.2,
    rate: 1.15,
    cast: cast("f", 1.1, 1.1),
    kv: { voice: "bm_lewis", speed: 1.05, fx: "hall" },
  },
  {
    id: "bard",
    name: "The Tavern Bard",
    desc: "Quick, lively and playful",
    want: "f",
    slot: 0,
    pitch: 1.2,
    rate: 1.25,
    cast: cast("m", 1.05, 1.15),
    kv: { voice: "af_bella", speed: 1.1, fx: "tavern" },
  },
  {
    id: "fey",
    name: "The Fey Queen",
    desc: "High, airy and otherworldly",
    want: "f",
    slot: 1,
    accent: "GB",
    pitch: 1.6,
    rate: 0.88,
    pause: true,
    cast: cast("m", 0.9, 0.95),
    kv: { voice: "af_nicole", speed: 0.95, pitch: 1.05, fx: "shimmer", pause: true },
  },
  {
    id: "witch",
    name: "The Witch of the Wood",
    desc: "Low, slow and a little wicked",
    want: "f",
    slot: 2,
    pitch: 0.55,
    rate: 0.78,
    pause: true,
    cast: cast("m", 0.8, 0.95),
    kv: { voice: "af_kore", speed: 0.9, pitch: 0.93, fx: "forest", pause: true },
  },
  {
    id: "custom",
    name: "My own",
    desc: "Pick any voice installed on this computer",
    want: "",
    slot: 0,
    pitch: 1,
    rate: 1,
    cast: cast("", 1.1, 1),
  },
];

/** Phones have few voices: these two sound well with any. */
const ON_PHONES = ["bard", "herald"];

export const PACKS = TW.lightDevice ? ALL.filter(({ id }) => ON_PHONES.includes(id)) : ALL;

/** The pack with that id; else the chosen one, and the first where that one doesn't exist. */
export function packOf(id?: string | null): Pack {
  const { voicePack } = prefs.get();
  return (
    PACKS.find((one) => one.id === id) ?? PACKS.find((one) => one.id === voicePack) ?? PACKS[0]!
  );
}
