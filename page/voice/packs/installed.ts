import { prefs } from "../../campaign/saves/preferences";
import { canSpeak } from "../shown/narrator";
import type { Gender } from "./packs";

/* The voices that the device has. */

const WOMEN =
  /zira|hazel|susan|aria|jenny|eva|catherine|linda|heera|samantha|victoria|karen|moira|tessa|fiona|female|libby|sonia|emma|michelle|ava|allison|serena|clara|natasha|nancy|amber|ana(?!\w)|sara|elsie|maisie|mia|olivia|isabella|nicola|annette/i;
const MEN =
  /david|mark|george|guy|ryan|james|richard|daniel|alex|fred|tom(?!\w)|male|ravi|sean|eric|brian|christopher|roger|steffan|william|liam|thomas|andrew|oliver|connor|noah|alfie|ethan|kenneth|prabhat/i;

/** What a voice's name tells; "female" holds "male", so women are asked for first. */
export function gender({ name }: Pick<SpeechSynthesisVoice, "name">): Gender {
  if (WOMEN.test(name)) return "f";
  return MEN.test(name) ? "m" : "";
}

/** Those that speak English, and without sending the story anywhere. */
export function voices(): readonly SpeechSynthesisVoice[] {
  if (!canSpeak()) return [];
  return speechSynthesis
    .getVoices()
    .filter(({ lang, localService }) => /^en/i.test(lang) && localService !== false);
}

/** The player's own choice, or the device's. */
function chosen(all: readonly SpeechSynthesisVoice[]): SpeechSynthesisVoice | undefined {
  const { voice } = prefs.get();
  return all.find(({ name }) => name === voice) ?? all.find((one) => one.default) ?? all[0];
}

/** A voice of that gender, and with that accent if there is one; nothing where there is none at all. */
export function pick(
  want: Gender,
  avoid?: SpeechSynthesisVoice,
  slot = 0,
  accent = "",
): SpeechSynthesisVoice | undefined {
  const all = voices();
  if (!want) return chosen(all);
  const others = all.filter((one) => one !== avoid);
  const wanted = others.filter((one) => gender(one) === want);
  const region = new RegExp(`-${accent}\\b`, "i");
  const native = accent ? wanted.filter(({ lang }) => region.test(lang)) : [];
  const pool = [native, wanted, others].find(({ length }) => length > 0) ?? all;
  return pool[slot % pool.length];
}
