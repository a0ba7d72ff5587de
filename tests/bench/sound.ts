/** Music and effects in the built page, while a long campaign is played. */
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

const STEPS = 20;
const PAUSE_MS = 250;
/** The dice warm up while the page is idle: that must have come to its end. */
const SETTLING_MS = 20_000;

export default (): Promise<Figure[]> =>
  inBrowser(async (browser, baseURL) => {
    const page = await pageWith(browser, baseURL, longCampaign());
    await page.evaluate(() => window.TW.go?.("story"));
    await page.waitForTimeout(SETTLING_MS);
    const measured = await page.evaluate(
      async ([steps, pause]) => {
        const { core, go, prefs, sfx } = window.TW;
        const wait = (ms: number): Promise<unknown> => new Promise((done) => setTimeout(done, ms));
        const timed = (name: string): number => {
          const begun = performance.now();
          sfx?.play(name, true);
          return performance.now() - begun;
        };
        const first = timed("fire:crit");
        await wait(500);
        const others: number[] = [];
        for (let count = 0; count < 30; count++) {
          others.push(timed(["fire:crit", "blade:hit", "gun:crit"][count % 3]!));
          await wait(20);
        }

        // A fight's music has a note on every step of its bar: a greater gap is a note that came late.
        const starts = new Set<number>();
        const { start } = OscillatorNode.prototype;
        OscillatorNode.prototype.start = function (when = 0) {
          if (this.type === "sawtooth") starts.add(when);
          start.call(this, when);
        };
        prefs?.set({ music: true, sfx: false });
        core?.commit("Fight", ({ combat }) => {
          combat.active = true;
        });
        go?.("story");
        // The whole story is laid out once; the steps come after.
        const painted = (): Promise<unknown> =>
          new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
        await painted();
        await wait(2000);
        await painted();
        starts.clear();
        // The longest that the page was busy, whatever with.
        let longest = 0;
        let last = performance.now();
        const watch = setInterval(() => {
          longest = Math.max(longest, performance.now() - last);
          last = performance.now();
        }, 10);
        for (let count = 0; count < steps; count++) {
          core?.commit(`Step ${count}`, ({ meta }) => {
            meta.headline = `Step ${count}`;
          });
          core?.flushSave();
          await wait(pause);
        }
        clearInterval(watch);
        const times = [...starts].sort((one, other) => one - other);
        const gaps = times.slice(1).map((time, index) => time - times[index]!);
        return { first, others, longest, late: Math.max(...gaps) - 60 / 140 / 4 };
      },
      [STEPS, PAUSE_MS] as const,
    );
    const { first, others, longest, late } = measured;
    const sorted = others.sort((one, other) => one - other);
    return [
      { name: "the first sound of a visit", value: first, unit: "ms" },
      { name: "a roll's sound", value: sorted[15]!, unit: "ms", goal: "2" },
      { name: "the slowest of thirty", value: sorted[29]!, unit: "ms" },
      { name: "the longest that saving and drawing took", value: longest, unit: "ms" },
      {
        name: "music's latest note meanwhile",
        value: Math.max(0, late * 1000),
        unit: "ms",
        goal: "20",
      },
    ];
  });
