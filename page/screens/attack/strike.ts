import { own } from "../../basics/data";
import { derive } from "../../campaign/figures/derive";
import type { RollOptions, RollResult } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Attack, HeroView } from "../../campaign/record";
import { dice } from "../../dice";
import { toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { gm } from "../../master";
import { material } from "../../rules/actions/items";
import { attackResourceIssue } from "../../rules/gear/ammunition";
import { guestLock } from "../../rules/party/keyboard";

/** An attack as it stands now: what it rolls and spends, and what speaks against it. */
export interface Strike {
  /** With the ammunition that it will spend. */
  attack: Attack;
  options: Pick<RollOptions, "expr" | "mode" | "why">;
  /** Why it can't be made; empty when it can. */
  issue: string;
}

function supply(hero: HeroView, { ammo }: Attack): string {
  if (!ammo) return "";
  const { itemName, onHand } = derive(hero);
  return `spends 1 of ${qty(onHand[ammo])} ${itemName(ammo)}`;
}

type Found = ReturnType<typeof gm.rollExpr>;

/** A roll that was read from the sheet, and why it goes as it does. */
export function rollOf(found: Found, ...more: readonly string[]): Strike["options"] {
  const { expr, adv, dis } = found;
  // It is made to follow the dice in a sentence.
  const mode = gm.modeWhy({}, found).replace(/^,? /, "");
  return {
    expr,
    // Without a condition that counts, the player's choice on the tray holds.
    ...((adv || dis) && { mode: gm.modeFor({}, found) }),
    why: [mode, ...more].filter(Boolean).join(" · "),
  };
}

/** Reads an attack of the sheet against the hero's gear and conditions. */
export function strikeOf(hero: HeroView, row: Attack): Strike {
  const found = gm.attackWith(hero, row);
  const { atk = row } = found;
  return {
    attack: atk,
    options: rollOf(found, supply(hero, atk)),
    issue: attackResourceIssue(hero, row),
  };
}

/** A shot is spent when it is fired, whether it hits or not. */
function fire({ ammo, name }: Attack): void {
  if (!ammo) return;
  const what = own(get().itemNames, ammo) ?? "shot";
  commit(
    `Fired 1 ${what}`,
    (state) => {
      const project = state.combat.active ? "Combat" : "";
      material(state, { itemId: ammo, qty: -1, reason: "Fired", project, evidence: name });
    },
    { silent: true },
  );
}

export interface Struck {
  attack: Attack;
  result: RollResult;
}

/**
 * Rolls to hit with an attack of the hero at the keyboard, and spends what it shoots. Nothing when
 * it can't be made, which the player is told.
 */
export function strike(row: Attack, extra: Partial<RollOptions> = {}): Struck | undefined {
  const { attack, options, issue } = strikeOf(get(), row);
  if (issue) {
    toast(issue, "bad");
    return undefined;
  }
  const result = dice.roll({
    label: `${attack.name} — attack`,
    weapon: attack,
    ...options,
    ...extra,
  });
  // A guest's dice are thrown by the host: the arrow is the guest's own.
  if (result || guestLock()) fire(attack);
  return result ? { attack, result } : undefined;
}
