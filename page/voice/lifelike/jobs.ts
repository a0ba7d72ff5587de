import { clamp, num } from "../../basics/numbers";
import type { Speech } from "../../campaign/neighbours/desktop/records";
import { prefs } from "../../campaign/saves/preferences";
import type { Lifelike } from "../packs/packs";
import { voiceFor } from "../speakers/cast";
import type { Line } from "../speakers/lines";
import type { EffectName } from "./effects";

/** A line with the voice that says it, and how. */
export interface Job {
  text: string;
  voice: string;
  speed: number;
  pitch: number;
  fx: EffectName;
  /** Seconds of silence after it. */
  gap: number;
  speech?: Promise<Speech>;
}

const GAPS = { whole: 0.1, written: 0.12, breath: 0.28 };

/** A text that is still written keeps its voices dry: they are ready sooner. */
export function jobOf({ t: text, who }: Line, narrator: Lifelike, isWhole: boolean): Job {
  const rate = clamp(num(prefs.get().voiceRate) || 1, 0.6, 1.6);
  const gap = isWhole ? GAPS.whole : GAPS.written;
  const own = who ? voiceFor(who, narrator.voice) : undefined;
  const { voice, speed, pitch = 1 } = own ?? narrator;
  const job = { text, voice, speed: clamp(speed * rate, 0.6, 1.5), pitch };
  if (own) return { ...job, fx: own.fx ?? (isWhole ? "npc" : "clean"), gap };
  return { ...job, fx: narrator.fx, gap: isWhole && narrator.pause ? GAPS.breath : gap };
}
