/*
 * Plays ninety random deeds on a workshop and keeps the same figures beside it as plain numbers,
 * then checks that both agree. A deed starts, works on, completes or abandons a job, takes in
 * material, or sells a sword under a contract. The random source is seeded, so a failing seed
 * plays out the same way again. The plain figures must follow the rules of the real code by
 * arithmetic alone and not read their results back from the state, or the comparison would prove
 * nothing.
 */
import { expect, test } from "vitest";
import { seededRandom } from "../../../../tests/fixtures/random";
import { parseTime } from "../../../campaign/figures/clock";
import { derive } from "../../../campaign/figures/derive";
import { material } from "../../actions/items";
import { completeContract } from "../contracts/deliver";
import { completeCraft } from "./complete";
import { forgePlan, startIssue } from "./plan";
import { SWORD, workshop } from "./samples";
import { startProject } from "./start";
import { abandon, hoursLeft, logWork } from "./work";

/** What lies in the workshop, counted by hand. */
const shelf = () => ({ iron: 20, coal: 15, handles: 1, swords: 0, gold: 50, xp: 750, hours: 0 });

test.each([1, 2, 3, 4, 5])("a smith's month is right to the pound and copper (seed %i)", (seed) => {
  const random = seededRandom(seed);
  const state = workshop();
  const plain = shelf();
  // Job id to the number of swords in it, for jobs under way; three times the booked count is
  // therefore the iron on reserve.
  const open = new Map<string, number>();
  const booked = () => [...open.values()].reduce((sum, count) => sum + count, 0);

  for (let deed = 0; deed < 90; deed++) {
    const job = state.crafting.find(({ id }) => open.has(id));
    const count = random.below(4) + 1;
    switch (random.below(6)) {
      case 0: {
        // Only handles that no open job has booked can serve a new one. With 1 handle, nothing
        // booked and a count of 3, two are bought and gold falls by 0.6.
        const free = Math.max(0, plain.handles - booked());
        const issue = startIssue(forgePlan(SWORD, count, {}, state), true);
        const short =
          plain.iron - booked() * 3 < count * 3 || plain.coal - booked() * 2 < count * 2;
        expect(issue !== "").toBe(short);
        if (issue) break;
        open.set(startProject(state, { recipe: SWORD, count }).id, count);
        plain.handles += Math.max(0, count - free);
        plain.gold -= Math.max(0, count - free) * 0.3;
        break;
      }
      case 1:
        if (!job || !hoursLeft(job)) break;
        // The hours are added before the work is logged, because logging changes what hoursLeft
        // returns.
        plain.hours += Math.min(2, hoursLeft(job));
        logWork(state, job.id, Math.min(2, hoursLeft(job)));
        break;
      case 2: {
        if (!job) break;
        const made = open.get(job.id)!;
        // Completing a job also works off the hours it still lacks, so the clock must move by
        // them.
        plain.hours += hoursLeft(job);
        const { iron, charcoal, handles, xp } = job.plan!;
        const goods = { outName: "Longsword", outQty: made, workLeft: hoursLeft(job) };
        completeCraft(state, job.id, { iron, charcoal, handles, xp, ...goods });
        open.delete(job.id);
        plain.iron -= 3 * made;
        plain.coal -= 2 * made;
        plain.handles -= made;
        plain.swords += made;
        plain.xp += 25 * made;
        break;
      }
      case 3:
        // The plain stock stays as it is: abandoning frees the reserved material but returns no
        // hours and sells no bought handles.
        if (!job || random.below(3)) break;
        abandon(state, job.id);
        open.delete(job.id);
        break;
      case 4:
        material(state, { itemId: "EQ-001", qty: 6 });
        material(state, { itemId: "EQ-002", qty: 4 });
        plain.iron += 6;
        plain.coal += 4;
        break;
      default: {
        if (!plain.swords) break;
        const sword = state.items.find(({ name }) => name === "Longsword")!;
        const order = { id: `COM-${deed}`, client: "Bo", objective: "A sword", status: "Accepted" };
        state.contracts.push({ ...order, pay: 15.35 });
        completeContract(state, order.id, { pay: 15.35, itemId: sword.id, itemQty: 1 });
        plain.swords -= 1;
        plain.gold += 15.35;
      }
    }
  }

  const { items, gold, smithXP } = derive(state);
  const held = (name: string) => items.find((item) => item.name === name)?.onHand ?? 0;
  const found = ["Workable iron", "Charcoal", "Ash handle", "Longsword"].map(held);
  expect(found).toEqual([plain.iron, plain.coal, plain.handles, plain.swords]);
  expect(items.find(({ name }) => name === "Workable iron")!.reserved).toBe(booked() * 3);
  expect([gold, smithXP]).toEqual([expect.closeTo(plain.gold, 6), plain.xp]);
  const { day, time } = state.meta;
  // The clock starts at 8 on day 1. After 20 hours of work it reads day 2, 4:00, and 24 + 4 equals
  // 8 + 20.
  expect((day - 1) * 24 + parseTime(time)! / 60).toBeCloseTo(8 + plain.hours, 6);
});
