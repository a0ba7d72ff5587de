/** Recap and storybook of a story of years, in the built page. */
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

export default function keepsakes(): Promise<Figure[]> {
  return inBrowser(async (browser, url) => {
    const page = await pageWith(browser, url, longCampaign());
    const [recap, held, book] = await page.evaluate(async () => {
      // The recap and the storybook are used only once this promise has settled, so waiting for it
      // stays out of the times.
      await window.TW.whole;
      const pressed = performance.now();
      window.TW.recap!.play({ whole: true });
      const recap = performance.now() - pressed;
      document.querySelector<HTMLElement>(".recap [data-act=close]")!.click();

      let held = 0;
      let since = performance.now();
      // The clock should tick about every millisecond. Work that blocks the page delays the next
      // tick, so the longest gap between two ticks is the longest wait: a block of 80 ms shows up
      // as a gap of at least 80.
      const clock = setInterval(() => {
        held = Math.max(held, performance.now() - since);
        since = performance.now();
      }, 1);
      const begun = performance.now();
      // The download is awaited with the clock still running, so that its pauses are seen up to
      // the end.
      await window.TW.storybook!.download();
      clearInterval(clock);
      return [recap, held, performance.now() - begun] as const;
    });
    return [
      { name: "the recap stands after the press", value: recap, unit: "ms", goal: "< 100" },
      { name: "the page waits at most while the book is written", value: held, unit: "ms" },
      { name: "the book is written", value: book, unit: "ms" },
    ];
  });
}
