/*
 * Compares a campaign before and after an update and lists the differences as short lines with a
 * figure, a text and a tone. `befell` joins three comparisons in a fixed order: heroes, foes, then
 * the fight last recorded. Nothing here reads the update itself or changes either state, so
 * `before` must be a separate copy made before the update is applied.
 */
import { num } from "../../basics/numbers";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import { isBoon } from "../../campaign/figures/conditions";
import type { CampaignState, Change } from "../../campaign/record";
import { list } from "../heroes/list";
import { on } from "../heroes/model";

/**
 * The sign is written by hand and the number made positive, so −3 doesn't get a second minus.
 */
const pointsOf = (change: number): string => `${change < 0 ? "−" : "+"}${Math.abs(change)} HP`;

function heroes(before: CampaignState, after: CampaignState): Change[] {
  const then = new Map(list(before).map(({ id, view }) => [id, view.character]));
  return list(after).flatMap(({ id, name, view }) => {
    const old = then.get(id);
    // A hero who has just joined has no earlier state to compare with, so nothing is told of them.
    if (!old) return [];
    const { hp, conditions, inspiration } = view.character;
    const change = num(hp.cur) - num(old.hp.cur);
    const who = on(after) ? name : "";
    const now = change < 0 ? `${num(hp.cur)} left` : `now ${num(hp.cur)}`;
    // An empty name drops out with its comma: "now 10" alone, "Mira, now 10" when names are shown.
    const left = [who, now].filter(Boolean).join(", ");
    // Conditions are compared as whole texts, so one whose wording changes counts as both ended
    // and begun.
    const begun = conditions.filter((one) => !old.conditions.includes(one));
    const over = old.conditions.filter((one) => !conditions.includes(one));
    const told: (Change | false)[] = [
      change !== 0 && {
        kind: "hp",
        figure: pointsOf(change),
        text: left,
        tone: change < 0 ? "bad" : "good",
      },
      begun.length > 0 && {
        kind: "condition",
        figure: begun.join(", "),
        text: who,
        tone: begun.every(isBoon) ? "good" : "bad",
      },
      over.length > 0 && {
        kind: "condition",
        figure: `No longer ${over.join(", ")}`,
        text: who,
        tone: over.every(isBoon) ? "plain" : "good",
      },
      !!inspiration &&
        !old.inspiration && {
          kind: "xp",
          figure: "Inspiration",
          text: who,
          tone: "good",
        },
    ];
    return told.filter((one) => one !== false);
  });
}

function foes({ combat: before }: CampaignState, { combat: after }: CampaignState): Change[] {
  return before.list.filter(isFoe).flatMap((old): Change[] => {
    const now = after.list.find(({ id }) => id === old.id);
    // A foe that has left the list counts as unchanged, so clearing the list at the end of a fight
    // tells no false wounds.
    const change = now ? num(now.hp) - num(old.hp) : 0;
    if (!now || !change) return [];
    const standing = change < 0 ? `${num(now.hp)} left` : `now ${num(now.hp)}`;
    const left = isDefeated(now) ? "defeated" : standing;
    return [{ kind: "foe", figure: pointsOf(change), text: `${now.name}, ${left}`, tone: "plain" }];
  });
}

/** A fight that is over, and what it taught. */
function fight(before: CampaignState, after: CampaignState): Change[] {
  // Only the newest receipt is looked at, and only if its id is new; otherwise an old fight would
  // be told again after each update.
  const receipt = after.encounters?.at(-1);
  if (!receipt || before.encounters?.some(({ id }) => id === receipt.id)) return [];
  const { foes: all, credited, participants } = receipt;
  const beaten = all.filter(({ status }) => status === "defeated");
  // A win needs at least one foe and every one of them defeated. XP is told either way, as long as
  // some was credited.
  const isWon = beaten.length > 0 && beaten.length === all.length;
  const names = [...new Set(beaten.map(({ name }) => name))].join(", ");
  const each = participants.length > 1 ? "for each who fought" : "For the fight";
  const told: (Change | false)[] = [
    isWon && { kind: "foe", figure: "Fight won", text: names, tone: "great" },
    credited > 0 && { kind: "xp", figure: `+${credited} XP`, text: each, tone: "good" },
  ];
  return told.filter((one) => one !== false);
}

/** What an update did to heroes, foes and their fight, whichever of its keys did it. */
export function befell(before: CampaignState, after: CampaignState): Change[] {
  return [...heroes(before, after), ...foes(before, after), ...fight(before, after)];
}
