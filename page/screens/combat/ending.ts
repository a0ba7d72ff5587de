/*
 * Ends an encounter through a form and settles what it leaves behind. Opening the form works out
 * from each hero's material log what was fired, and prefills half of it along with the XP. Saving
 * first checks that the same fight is still open. Then a single commit returns the ammunition
 * found, writes the journal, awards the XP and clears the table, in an order that matters because
 * the later steps wipe what the earlier ones read.
 */
import { own } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import { noCombat } from "../../campaign/figures/combatants";
import { combatXP } from "../../campaign/figures/foes";
import { queueLine } from "../../campaign/figures/queued-lines";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Combat, HeroView } from "../../campaign/record";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { actions } from "../../rules/actions";
import { close } from "../../rules/combat/receipts";
import { list } from "../../rules/heroes/list";
import { on, withHero } from "../../rules/heroes/model";

const MOST_TEXT = 1800;

/** Tells whether the same creatures still fight. */
const keyOf = ({ list: rows }: Combat): string =>
  rows
    .map(({ id }) => id)
    .sort()
    .join("|");

/**
 * One kind of ammunition shot by one hero. The count is above 0, as firedBy filters out the rest.
 */
interface Fired {
  heroId: string;
  hero: string;
  itemId: string;
  item: string;
  count: number;
}

/** What a hero has shot since the fight began, or since they joined it. */
function firedBy(
  { materialLog, itemNames }: HeroView,
  from: number,
): Omit<Fired, "heroId" | "hero">[] {
  const counts = new Map<string, number>();
  for (const { itemId, reason, qty } of materialLog.slice(from)) {
    // Shots are logged with a negative quantity, so subtracting adds them up: entries of -1 and -4
    // give 5.
    if (reason === "Fired") counts.set(itemId, (counts.get(itemId) ?? 0) - num(qty));
  }
  return [...counts]
    .filter(([, count]) => count > 0)
    .map(([itemId, count]) => ({ itemId, count, item: own(itemNames, itemId) ?? itemId }));
}

function firedIn(state: CampaignState): Fired[] {
  const { startMat, startMats } = state.combat;
  return list(state).flatMap(({ id, name, active, view }) => {
    // A hero's own starting position in the log comes first. Without one, only the active hero is
    // counted, from the shared startMat; anyone else is left out.
    const from = startMats ? own<number>(startMats, id) : undefined;
    if (from === undefined && !active) return [];
    return firedBy(view, from ?? num(startMat)).map((one) => ({ ...one, heroId: id, hero: name }));
  });
}

const CHANGED = "That encounter changed. Open End encounter again.";

/** Closes the fight's books: arrows found again, the journal, the XP, and an empty table. */
export function endCombat(): void {
  const state = get();
  const campaign = state.campaign.id;
  // Remembered when the form opens, to be compared on saving.
  const key = keyOf(state.combat);
  const fired = firedIn(state);
  const isParty = on(state);
  const { total, names } = combatXP(state);
  // Keys use the place in the list, because two heroes may have fired the same item. Default
  // values and onSave rely on the same order.
  const shots = fired.map(({ hero, item, count }, place): FormField => {
    const whose = isParty ? `${hero}: ` : "";
    const label = `${whose}${item} recovered (${count} fired; about half can be found again)`;
    return { key: `shot${place}`, label, type: "number", full: true };
  });
  form({
    title: "End encounter",
    submit: "End combat",
    wide: true,
    fields: [
      { key: "activity", label: "Outcome", full: true },
      {
        key: "charXP",
        label: `XP for defeating them${isParty ? " (shared by the heroes who fought)" : ""}`,
        type: "number",
        help: "Total encounter XP before the sharing rule. Uses recorded challenge ratings or a known standard stat block; unknown values need review. Change it if your table does it differently; 0 = none.",
      },
      ...shots,
      { key: "note", label: "Loot / aftermath note for the journal", type: "textarea" },
    ],
    value: {
      activity: names.length ? `Defeated ${names.join(", ")}` : "Defeated foes",
      charXP: total,
      ...Object.fromEntries(
        fired.map(({ count }, place) => [`shot${place}`, Math.floor(count / 2)]),
      ),
    },
    onSave(values) {
      const now = get();
      // Only the campaign, the active flag and the ids of the combatants are compared. A wound
      // dealt while the form was open does not stop the fight from being ended.
      if (now.campaign.id !== campaign || !now.combat.active || keyOf(now.combat) !== key) {
        toast(CHANGED, "bad");
        return;
      }
      let each = 0;
      commit("Combat ended", (open) => {
        for (const [place, one] of fired.entries()) gather(open, one, num(values[`shot${place}`]));
        // Has to run before combat is replaced below, since it reads the round and the log from
        // it.
        tell(open, String(values.activity), String(values.note));
        const xp = Math.max(0, Math.round(num(values.charXP)));
        // An unchanged sum is left for close to work out; only another one is passed on. With 50
        // computed and 75 typed, close gets a totalXP of 75.
        const receipt = close(open, xp === combatXP(open).total ? {} : { totalXP: xp });
        open.combat = noCombat();
        each = receipt?.credited ?? 0;
        // Else it would award them in its next reply, and find the foes still standing.
        const told = `Fight ended in the app: ${values.activity}, ${each} XP each already awarded`;
        if (open.saga.turns.length) queueLine(open, told);
      });
      if (each) toast(`+${each} XP${isParty ? " for each hero who fought" : ""}`, "good");
    },
  });
}

function gather(state: CampaignState, { heroId, itemId, count }: Fired, wanted: number): void {
  // Keeps the number between none and all that was fired: 9 typed for 5 shots gives 5.
  const found = clamp(Math.round(wanted), 0, count);
  // Who has left the party takes nothing along, and nobody gets it in their stead.
  if (!found || !list(state).some(({ id }) => id === heroId)) return;
  withHero(state, heroId, (hero) =>
    actions.material(hero, {
      itemId,
      qty: found,
      reason: "Recovered",
      project: "Combat",
      evidence: "Gathered after the fight",
    }),
  );
}

function tell(state: CampaignState, outcome: string, aftermath: string): void {
  const { round, log } = state.combat;
  // The log holds the newest line first, so it is reversed for the journal to read in order of
  // events.
  const lines = log.toReversed().map(({ r, text }) => `R${r}: ${text}`);
  const rounds = `${round} ${round === 1 ? "round" : "rounds"}. `;
  const text = `${rounds}${aftermath && `${aftermath} `}${lines.join(" | ")}`;
  // Rounds and aftermath stand in front, so when the text is too long it is the last blows that
  // are cut.
  actions.journal(state, `Combat: ${outcome}`, text.slice(0, MOST_TEXT));
}
