/*
 * Checks the game in a touch window of 375 by 740 and, where layout is at stake, in other sizes
 * too. Some tests tap their way through the interface; others change the state through window.TW
 * and then measure the page for overflow, torn words and controls under the dice. The measuring
 * functions are handed to page.evaluate and run in the browser, so they can use nothing from this
 * module's scope.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { openStory, play } from "./playing";

test.use({ serviceWorkers: "block", viewport: { width: 375, height: 740 }, hasTouch: true });

test("a phone has big buttons, and everything else behind More", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await expect(page).toHaveTitle(/^Story/);
  const more = page.getByLabel("Screens").getByRole("button", { name: "More" });
  await more.tap();
  expect(await accessFaults(page)).toEqual([]);
  await page
    .getByRole("dialog")
    .getByRole("button", { name: /^Overview/ })
    .tap();
  await expect(page).toHaveTitle(/^Hub/);
  await expect(page.getByRole("dialog")).toBeHidden();
  // The Hub was reached through More, so More carries the mark of the current screen.
  await expect(more).toHaveAttribute("aria-current", "page");
  await page.getByLabel("Screens").getByRole("button", { name: "Story" }).tap();
  await expect(page).toHaveTitle(/^Story/);
});

/** A model that loses its thread, or a player who tries it out, writes such names. */
function nameEndlessly(page: Page): Promise<void> {
  return page.evaluate(() =>
    window.TW.core!.commit("Named", ({ character, meta, items, features }) => {
      // Nine letters eighteen times make 162 without a space or hyphen, so a line can't break
      // there unless the styles allow it inside a word.
      const name = "Zizuzirul".repeat(18);
      Object.assign(character, { name, ancestry: name });
      Object.assign(meta, { location: name, situation: name });
      for (const one of [...items, ...features, ...character.attacks]) one.name = name;
    }),
  );
}

for (const [width, height] of [
  [375, 740],
  [320, 568],
  [1280, 800],
] as const) {
  test(`nothing is wider than a window of ${width} pixels`, async ({ page }) => {
    await page.setViewportSize({ width, height });
    await play(page);
    await nameEndlessly(page);
    const widths = await page.evaluate(() =>
      window.TW.visibleViews!().map(({ id }) => {
        window.TW.go?.(id);
        // Read in the same call as go, so the measurement relies on the screen being drawn by the
        // time go returns.
        return [id, document.documentElement.scrollWidth];
      }),
    );
    // The expected list is made from the measured one with the window's width put in, so a failure
    // names the screens at fault, say ["story", 412] against ["story", 375].
    expect(widths).toEqual(widths.map(([id]) => [id, width]));
  });
}

/** The words whose letters stand on two lines; what only a screen reader reads is left out. */
function tornWords(): string[] {
  const torn: string[] = [];
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { data, parentElement } = texts.currentNode as Text;
    // Inline elements report a clientWidth of 0, not 1, and so are still measured.
    if (!parentElement?.checkVisibility() || parentElement.clientWidth === 1) continue;
    // A word is a run of three or more plain letters. A hyphen ends it, so a line that breaks
    // after a hyphen tears nothing.
    for (const { 0: word, index } of data.matchAll(/[a-z]{3,}/gi)) {
      const letters = document.createRange();
      letters.setStart(texts.currentNode, index);
      letters.setEnd(texts.currentNode, index + word.length);
      // A range gives a separate box for each line that it crosses. "Lantern" broken after "Lan"
      // has two tops and is reported; rounding keeps fractions of a pixel from passing as a second
      // line.
      const lines = new Set(Array.from(letters.getClientRects(), ({ top }) => Math.round(top)));
      if (lines.size > 1) torn.push(word);
    }
  }
  return torn;
}

test("no screen tears a word that has room elsewhere", async ({ page }) => {
  await play(page);
  await page.evaluate(() => {
    const { core, party, campaigns } = window.TW;
    core!.commit("Much", (state) => {
      // Done before the screens are listed below, so that the list is the one for a campaign with
      // all modules on.
      state.campaign.modules = campaigns!.MODULES.map(({ id }) => id);
      state.meta.location = "Saltmarrow, the Drowned Lantern";
      const costs = { iron: 3, charcoal: 2, handles: 1, hours: 3, price: 15, xp: 25 };
      state.recipes = [{ id: "R-001", name: "Longsword", ...costs, notes: "" }];
      for (const name of ["Borin Ashhand", "Dorji", "Wen"]) party!.add(state, { hero: { name } });
    });
  });
  for (const id of await page.evaluate(() => window.TW.visibleViews!().map(({ id }) => id))) {
    await page.evaluate((screen) => {
      window.TW.go?.(screen);
      for (const box of document.querySelectorAll<HTMLDetailsElement>("#view details")) {
        // Text in a closed box isn't visible, and tornWords would pass over it.
        box.open = true;
      }
    }, id);
    // A soft check lets the loop go on, so one run reports the torn words of all the screens, each
    // under its id.
    expect.soft(await page.evaluate(tornWords), id).toEqual([]);
  }
  await page.evaluate(() => window.TW.party?.compareDialog?.());
  expect(await page.evaluate(tornWords)).toEqual([]);
});

for (const [width, height] of [
  [375, 740],
  [1024, 700],
] as const) {
  test(`in a window of ${width} × ${height} the dice lie beside the typing box`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height });
    await play(page);
    await openStory(page);
    // At the very foot of the window, where the dice are.
    const lowest = page.getByRole("button", { name: "Roll a check…" });
    await lowest.evaluate((button) => button.scrollIntoView(false));
    await expect(page.getByTitle("Dice roller (R)")).toBeInViewport({ ratio: 1 });
    expect(await page.evaluate(coveredByDice)).toEqual([]);
  });
}

/** What of the typing box and the moves at hand lies under the dice button. */
function coveredByDice(): string[] {
  const dice = document.querySelector(".dice-button")!.getBoundingClientRect();
  const controls = document.querySelectorAll(".composer *, .options *, .quick *");
  return [...controls].flatMap((control) => {
    const { left, right, top, bottom } = control.getBoundingClientRect();
    // Boxes that merely touch are apart: with dice that begin at 300, a control to their left may
    // end at 300 but not at 301. A control that isn't displayed has a box of zeros and counts as
    // apart as well.
    const isApart =
      right <= dice.left || left >= dice.right || bottom <= dice.top || top >= dice.bottom;
    // The selectors take in nested elements, so one covered button can be listed several times,
    // once for itself and again for the parts inside it.
    return isApart ? [] : (control.textContent ?? control.tagName);
  });
}

test("the clock calls up no keyboard before the player wants to type", async ({ page }) => {
  await play(page);
  await page.getByTitle("Advance or set the in-world clock").tap();
  // The focus is on a button and not on a text field, since a focused field is what brings up a
  // phone's keyboard.
  await expect(page.getByRole("button", { name: "+10 min" })).toBeFocused();
});

test("a section that was folded stays so after a restart", async ({ page }) => {
  await play(page);
  const fold = () => page.locator(".fold-toggle").first();
  await page.evaluate(() => window.TW.go?.("home"));
  await fold().tap();
  await expect(fold()).toHaveAttribute("aria-expanded", "false");
  await page.reload();
  await expect(fold()).toHaveAttribute("aria-expanded", "false");
});

test("over the story a strip and a word open everything else from below", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await page.evaluate(() =>
    window.TW.core!.commit("Friends join", (state) => {
      for (const name of ["Birch", "Cedar"]) window.TW.party!.add(state, { hero: { name } });
      state.meta.location = "The old lock";
    }),
  );
  await openStory(page);
  const sheet = page.getByRole("dialog");
  const party = page.getByRole("region", { name: "The party" });
  await party.getByRole("button", { name: /^Birch/ }).tap();
  expect(await accessFaults(page)).toEqual([]);
  await sheet.getByRole("button", { name: "Inspiration of Birch" }).tap();
  const inspired = sheet.getByRole("button", { name: "Inspiration of Birch", pressed: true });
  await expect(inspired).toBeVisible();
  await sheet.getByRole("button", { name: "Play", exact: true }).tap();
  await expect(sheet).toBeHidden();
  // The typing box asks for Birch by name, which shows that Play changed who acts and didn't
  // merely close the sheet.
  await expect(page.getByPlaceholder("What does Birch do?")).toBeVisible();

  await page.getByRole("button", { name: "The old lock" }).tap();
  await sheet.getByText("Game Master", { exact: true }).tap();
  await expect(sheet.getByRole("button", { name: "Copy story" })).toBeVisible();
  expect(await accessFaults(page)).toEqual([]);
  await sheet.getByRole("button", { name: "Close" }).tap();

  // In a fight: who acts, then the others in their order; the fallen foe has no place in it.
  await page.evaluate(() =>
    window.TW.core!.commit("A fight", ({ character, combat }) => {
      // One hit point left is what the "Low HP: 1" button further down depends on.
      character.hp.cur = 1;
      const foe = (name: string, init: number, hp: number) => ({
        id: name,
        name,
        init,
        hp,
        maxHp: 9,
        initBonus: 0,
        ac: 12,
        conditions: [],
      });
      const list = [foe("Wolf", 15, 9), foe("Bear", 12, 9), foe("Boar", 9, 0), foe("Crow", 3, 9)];
      // turn counts from 0, so 1 is Bear. After Bear comes Boar, who has 0 hp and is passed over,
      // then Crow, and then the order starts again with Wolf: Bear, Crow, Wolf.
      Object.assign(combat, { active: true, turn: 1, list });
    }),
  );
  const order = page.getByRole("region", { name: "The order of battle" }).getByRole("button");
  await expect(order).toContainText(["Bear", "Crow", "Wolf"]);
  await page.getByRole("button", { name: /^Low HP: 1/ }).tap();
  expect(await accessFaults(page)).toEqual([]);
  await sheet.getByRole("button", { name: "Heal" }).tap();
  // The first dialog must be gone while the locator for any dialog still finds one: Heal leads on
  // to another sheet and doesn't just close this one.
  await expect(page.getByRole("dialog", { name: "What needs you now" })).toBeHidden();
  await expect(sheet).toBeVisible();
});
