/*
 * Hands the update keys for scenes, sheets, items, money and the rest to registerKeys as a side
 * effect of being imported, and gathers reading, fingerprinting, applying, previewing and
 * committing into one object. Importing it for that object alone therefore registers the keys too.
 */
import { registerKeys } from "../keys/table";
import { applyUpdate } from "./apply";
import { fingerprint } from "./fingerprint";
import { inventoryKey } from "./inventory-key";
import { itemKeys } from "./item-keys";
import { moneyKeys } from "./money-keys";
import { parseUpdate } from "./parse";
import { commitUpdate, previewUpdate } from "./preview";
import { progressKeys } from "./progress-keys";
import { recordKeys } from "./record-keys";
import { restKeys } from "./rest-keys";
import { sceneKeys } from "./scene-keys";
import { sheetKeys } from "./sheet-keys";

registerKeys(
  ...sceneKeys,
  ...sheetKeys,
  ...itemKeys,
  inventoryKey,
  ...moneyKeys,
  ...progressKeys,
  ...recordKeys,
  ...restKeys,
);

/** How the Game Master's changes land. */
export const updates = { parseUpdate, fingerprint, applyUpdate, previewUpdate, commitUpdate };
