import { isDesktop } from "../campaign/release";

const DEVICES: readonly [agent: RegExp, name: string][] = [
  [/iPhone|iPad/, "iPhone/iPad"],
  [/Android/, "Android"],
];

/** How the account's list of devices names this one. */
export function deviceName(): string {
  if (isDesktop) return "Windows PC";
  return DEVICES.find(([agent]) => agent.test(navigator.userAgent))?.[1] ?? "Web browser";
}
