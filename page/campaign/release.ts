import { TW } from "../tw";
import { native } from "./saves/native";

/** Written by the build: date, time and edition. */
declare const __BUILD__: string | undefined;

/** The update number: it only ever rises. */
export const VERSION = "2.6.83";
/** The release name that players see. */
export const RELEASE = "Alpha 0.52";
export const BUILD = typeof __BUILD__ === "string" ? __BUILD__ : "dev";

declare module "../tw" {
  interface Modules {
    VERSION: string;
    RELEASE: string;
    BUILD: string;
    /** A phone or tablet in a browser: it is spared the large downloads. */
    lightDevice: boolean;
  }
}

Object.assign(TW, { VERSION, RELEASE, BUILD });

/** The desktop app is known by the bridge it gives the page. */
export const isDesktop = native() !== undefined;

export interface Device {
  userAgent: string;
  platform: string;
  maxTouchPoints: number;
}

export function isLightDevice(device: Device): boolean {
  if (isDesktop) return false;
  if (/iphone|ipad|ipod|android/i.test(device.userAgent)) return true;
  // A tablet that passes for a computer gives itself away by its touch points.
  return device.platform === "MacIntel" && device.maxTouchPoints > 1;
}
