/*
 * Moves a foe on the battle table by mouse, finger and keyboard, and checks its square, the
 * distance on show and the way back by undo. `openFight` puts a hero and a wolf without squares
 * into the campaign and waits until the table can tell where the wolf is. `placeOf` asks the table
 * for a point to aim the pointer at, while `squareOf` reads `pos` from the campaign, which is
 * undefined until the wolf is moved.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ hasTouch: true });

/** A hero against one foe, looked at on the Combat screen. */
async function openFight(page: Page): Promise<void> {
  await play(page);
  await page.evaluate(() => {
    const { core, go } = window.TW;
    core?.commit("A fight", ({ combat, character }) => {
      const row = { init: 10, initBonus: 0, ac: 12, conditions: [] };
      combat.list = [
        { ...row, id: "pc", pc: true, name: character.name },
        { ...row, id: "wolf", name: "Wolf", hp: 9, maxHp: 9 },
      ];
    });
    go?.("combat");
  });
  await expect.poll(() => placeOf(page, "wolf")).toBeTruthy();
}

const placeOf = (page: Page, id: string) =>
  page.evaluate((one) => window.TW.tabletop?._placeOf(one), id);

const squareOf = (page: Page) =>
  page.evaluate(() => window.TW.core?.get().combat.list.find(({ id }) => id === "wolf")?.pos);

type Point = NonNullable<Awaited<ReturnType<typeof placeOf>>>;

async function byMouse(page: Page, from: Point, to: Point): Promise<void> {
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  // In three steps, so that the page sees a drag and not one jump.
  await page.mouse.move(to.x, to.y, { steps: 3 });
  await page.mouse.up();
}

async function byFinger(page: Page, from: Point, to: Point): Promise<void> {
  const session = await page.context().newCDPSession(page);
  // Playwright's own touchscreen can only tap, so a drag goes through the browser's protocol. The
  // end of a touch must carry no points, hence the rest parameter that may stay empty.
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: Point[]) =>
    session.send("Input.dispatchTouchEvent", { type, touchPoints });
  await touch("touchStart", from);
  await touch("touchMove", { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 });
  await touch("touchMove", to);
  await touch("touchEnd");
}

test("a foe is moved by mouse and by finger, and undo takes it back", async ({ page }) => {
  await bringChecker(page);
  await openFight(page);
  // The mouse works in coordinates of the viewport, so the table has to be in view before any
  // place is read.
  await page.locator(".battle-table").scrollIntoViewIfNeeded();
  expect(await accessFaults(page)).toEqual([]);
  for (const drag of [byMouse, byFinger]) {
    const from = (await placeOf(page, "wolf"))!;
    const hero = (await placeOf(page, "pc"))!;
    expect(await squareOf(page)).toBeUndefined();
    // Half of the way to the hero.
    await drag(page, from, { x: (from.x + hero.x) / 2, y: (from.y + hero.y) / 2 });
    // The two stand 30 ft apart, so halfway is 15 ft; the label may also say 10 or 20.
    await expect.poll(() => squareOf(page)).toMatchObject({ x: 0 });
    await expect(page.locator(".tt-dist")).toHaveText(/^Wolf .+ (10|15|20) ft\s*$/);
    await page.evaluate(() => window.TW.core?.undo());
    expect(await squareOf(page)).toBeUndefined();
    await expect.poll(() => placeOf(page, "wolf")).toEqual(from);
  }
});

test("without a mouse the arrow keys move who was taken up with the space bar", async ({
  page,
}) => {
  await openFight(page);
  const table = page.getByRole("application");
  await table.press("Space");
  await table.press("Space");
  await expect(page.locator(".tt-dist")).toHaveText(/^Wolf .+ 30 ft\s*$/);
  // Two presses of the space bar have taken up the wolf at 30 ft; one step of 5 ft towards the
  // hero leaves 25.
  await table.press("ArrowDown");
  await expect(page.locator(".tt-dist")).toHaveText(/^Wolf .+ 25 ft\s*$/);
  await expect(table).toBeFocused();
  await table.press("Control+z");
  await expect.poll(() => squareOf(page)).toBeUndefined();
});
