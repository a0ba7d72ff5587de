/*
 * Tells from the browser's own details which set of Home Screen steps fits a device.
 */
import type { Device } from "../../campaign/release";

export type Browser = "ios-safari" | "ios-chrome" | "ios-other" | "android-chrome" | "samsung";

/**
 * An iPad can report itself as a Mac; more than one touch point tells it apart from a computer.
 */
export const isApple = ({ userAgent, platform, maxTouchPoints }: Device): boolean =>
  /iPhone|iPad|iPod/.test(userAgent) || (platform === "MacIntel" && maxTouchPoints > 1);

/** The browser whose steps fit; nothing on a computer. */
export function browserOf(device: Device): Browser | undefined {
  const { userAgent } = device;
  if (isApple(device)) {
    if (userAgent.includes("CriOS")) return "ios-chrome";
    return /FxiOS|EdgiOS/.test(userAgent) ? "ios-other" : "ios-safari";
  }
  if (!/Android/i.test(userAgent)) return undefined;
  return /SamsungBrowser/i.test(userAgent) ? "samsung" : "android-chrome";
}
