import { TW } from "../../tw";
import { hear } from "../shown/narrator";

/** Whoever speaks is heard: music and the sounds of the place step back meanwhile. */
export function speakUp(pack: string): void {
  hear(pack);
  TW.music?.duck(true);
  TW.ambience?.duck(true);
}

export function fallSilent(): void {
  hear();
  TW.music?.duck(false);
  TW.ambience?.duck(false);
}
