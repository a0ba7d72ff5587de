import { type ChangeEvent, changeEvent } from "../../basics/change-event";

/**
 * Why the campaign changed: "commit", "save", "roll", "library", "switch", "remote",
 * "replace", "undo", "update", or the reason a commit names for itself.
 */
export type ChangeReason = string;

const change: ChangeEvent<[reason: ChangeReason]> = changeEvent();
const settled: ChangeEvent<[reason: ChangeReason]> = changeEvent();

export const { onChange } = change;

/** For drawing: told once every other listener was, whenever that one came. */
export const afterChange = settled.onChange;

export function emit(reason: ChangeReason): void {
  change.changed(reason);
  settled.changed(reason);
}
