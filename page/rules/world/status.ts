import { own } from "../../basics/data";
import type { Contact } from "../../campaign/record";
import { type MapStatus, STATUS, STATUS_SIGNS } from "./tables";

/** The map status that the words of a status tell of; empty when they tell of none. */
export function statusOf(words: string): MapStatus | "" {
  const text = words.toLowerCase();
  return STATUS_SIGNS.find(([, sign]) => sign.test(text))?.[0] ?? "";
}

export function statusLabel({ mapStatus = "" }: Contact): string {
  return own(STATUS, mapStatus) ?? mapStatus;
}
