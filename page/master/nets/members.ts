import { booksCheck } from "./books-told";
import { splitOptions } from "./choices";
import { claimsChange, claimsRoll } from "./claims";
import { countCheck } from "./counts-told";
import { fixBooks, fixCount, fixItem } from "./fixes";
import { missingDamage, unrecordedDamage } from "./forgotten-damage";
import { unrecordedGoldMove } from "./gold-moved";
import { itemCheck } from "./items-parted";
import { lastAttackWeapon, lastRolls } from "./last-rolls";
import { detectRolls } from "./rolls-told";
import { dropShotAmmo } from "./spent-shots";

/** What was told and forgotten, and how the player settles it. */
export const caught = {
  detectRolls,
  lastAttackWeapon,
  lastRolls,
  missingDamage,
  dropShotAmmo,
  unrecordedDamage,
  unrecordedGoldMove,
  splitOptions,
  claimsRoll,
  claimsChange,
  itemCheck,
  booksCheck,
  countCheck,
  fixItem,
  fixBooks,
  fixCount,
};
