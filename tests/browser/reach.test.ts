/*
 * Looks for controls that can't be pressed because something else lies over them, screen by screen
 * and in three window sizes. The game is first filled with campaigns, modules and heroes, so that
 * the screens have much to show. coveredControls then runs inside the browser and tests one point
 * of each visible control.
 */
import { expect } from "@playwright/test";
import { test } from "./game";
import { openStory, play } from "./playing";

test.use({ serviceWorkers: "block" });

/** Controls whose middle belongs to something else: a press there does what nobody wanted. */
function coveredControls(): string[] {
  const controls = document.querySelectorAll<HTMLElement>(
    "button, summary, a[href], input, select",
  );
  return [...controls].flatMap((control) => {
    if (!control.checkVisibility({ visibilityProperty: true, opacityProperty: true })) return [];
    // elementFromPoint finds nothing outside the window, so the control is brought in first. A
    // smooth scroll would still be moving when the box is measured.
    control.scrollIntoView({ block: "center", inline: "center", behavior: "instant" });
    const { left, top, width, height } = control.getBoundingClientRect();
    // Halfway down, but never deeper than 40 pixels: a control 30 high is tested at 15, one 300
    // high at 40.
    const hit = document.elementFromPoint(left + width / 2, top + Math.min(height / 2, 40));
    // Outside the window lies what the player drags into it.
    const isFree = !hit || control.contains(hit) || hit.contains(control);
    // The dice lie over the page's last lines, the open campaign's tab over those that are scrolled.
    const isMeant = hit?.closest(".dice-button, .camp-tab.on");
    // A press on a label reaches the control inside it, so such a hit is no cover.
    if (isFree || isMeant || hit.closest("label")?.contains(control)) return [];
    const name = control.ariaLabel || control.textContent?.trim() || control.className;
    return `${name} under ${hit.closest("[class]")?.outerHTML.slice(0, 80)}`;
  });
}

for (const [width, height] of [
  [1280, 800],
  [1024, 768],
  [390, 844],
] as const) {
  test(`in a window of ${width} pixels every control takes its own press`, async ({ page }) => {
    test.setTimeout(60_000);
    await page.setViewportSize({ width, height });
    await play(page);
    await page.evaluate(() => {
      const { core, campaigns, party } = window.TW;
      for (const name of "Ash Elm Fir Oak Yew".split(" ")) {
        core!.addCampaign(core!.blankState({ name, preset: "standard" }));
      }
      core!.commit("A full table", (state) => {
        state.campaign.modules = campaigns!.MODULES.map(({ id }) => id);
        state.holdings ??= campaigns!.newHoldings("town");
        state.guild ??= campaigns!.newGuild();
        for (const name of ["Birch", "Cedar", "Dahlia"]) party!.add(state, { hero: { name } });
      });
    });
    await openStory(page);
    // A toast that still lay over a control would be reported as its cover.
    await expect(page.locator(".toast")).toHaveCount(0);
    for (const id of await page.evaluate(() => window.TW.visibleViews!().map((one) => one.id))) {
      await page.evaluate((screen) => window.TW.go?.(screen), id);
      expect.soft(await page.evaluate(coveredControls), id).toEqual([]);
    }
  });
}
