import { type ChangeEvent, changeEvent } from "../../basics/change-event";

/**
 * Why the campaign changed: "commit", "save", "roll", "library", "switch", "remote",
 * "replace", "undo", "update", or the reason a commit names for itself.
 */
export type ChangeReason = string;

export const { onChange, changed: emit }: ChangeEvent<[reason: ChangeReason]> = changeEvent();
