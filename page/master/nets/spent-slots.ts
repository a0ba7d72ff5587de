import { isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { literally } from "../../basics/texts";
import type { HeroView } from "../../campaign/record";
import { partsOf } from "../../rules/party/update-keys";
import { withSlot } from "../../rules/spells/casting";

/** What the app has told since the last reply: the Cast button spends its slot itself. */
function toldSince({ saga }: HeroView): string {
  const last = saga.turns.findLastIndex(({ role }) => role === "gm");
  const told = saga.turns.slice(last + 1).filter(({ role }) => role === "roll");
  return told.map(({ text }) => text).join(" · ");
}

/** Takes out of the changes the slots that were spent by the Cast button: no spell costs two. */
export function dropCastSlots(hero: HeroView, changes: Loose): void {
  const told = toldSince(hero);
  if (!told) return;
  for (const [{ character }, entry] of partsOf(hero, changes)) {
    const { slots, ...others } = isRecord(entry.spells) ? entry.spells : {};
    if (!isRecord(slots)) continue;
    const castsAt = (level: string): number => {
      const line = `${literally(character.name)} cast [^·]+ ${withSlot(Number(level))}`;
      return told.match(new RegExp(line, "g"))?.length ?? 0;
    };
    const left = Object.entries(slots)
      .map(([level, change]) => {
        const isSpent = num(change) < 0;
        return [level, isSpent ? Math.min(0, num(change) + castsAt(level)) : change] as const;
      })
      .filter(([, change]) => change !== 0);
    if (left.length) others.slots = Object.fromEntries(left);
    if (Object.keys(others).length) entry.spells = others;
    else delete entry.spells;
  }
}
