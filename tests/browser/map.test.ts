/*
 * Drives the map as a player does, with places that tell puts in as a Game Master's update. One
 * place is followed from that update to its marker, its leaf, a new name and the text of the
 * brief. Dragging and zooming are judged by where the markers' boxes lie, and the last test looks
 * at what the map shows after a change of campaign and when its view is chosen anew.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

const map = (page: Page) => page.getByRole("region", { name: /^Map of/ });
/**
 * A marker's name holds the place and its status, as in "Mill, Unexplored", and must match in
 * full: once either changes, the old name finds nothing.
 */
const marker = (page: Page, name: string) => map(page).getByRole("button", { name, exact: true });
const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

/** The Game Master names places, as the block at a reply's end does. */
async function tell(page: Page, ...remember: object[]): Promise<void> {
  await page.evaluate((entries) => {
    const core = window.TW.core!;
    core.commitUpdate(core.previewUpdate({ remember: entries }).next);
    window.TW.go?.("map");
  }, remember);
}

/** Whether the land has come: before it, the sheet has one colour. */
const hasLand = (page: Page) =>
  map(page)
    .locator("#map-land")
    .evaluate((canvas: HTMLCanvasElement) => {
      // The land is drawn at 200 by 100 onto a canvas one pixel high, which keeps its top line
      // alone: 200 pixels, or 800 channel values. A sheet of one colour gives at most four
      // different values, one for each channel, so more than 30 means that something is drawn.
      const copy = new OffscreenCanvas(200, 1).getContext("2d")!;
      copy.drawImage(canvas, 0, 0, 200, 100);
      return new Set(copy.getImageData(0, 0, 200, 1).data).size > 30;
    });

test("a place that the Game Master names is on the map, is renamed there, and told in the next brief", async ({
  page,
}) => {
  await bringChecker(page);
  await play(page);
  await tell(
    page,
    { place: "Heron Weir", region: "Vesk", status: "safe", facts: ["Nine lanterns hang here"] },
    { place: "Gallows Wood", region: "Vesk", dir: "north of Heron Weir" },
  );
  await expect.poll(() => hasLand(page)).toBe(true);
  await marker(page, "Heron Weir, Safe").click();
  const leaf = page.getByRole("complementary", { name: "What the party knows" });
  await expect(leaf).toContainText("Nine lanterns hang here");
  await leaf.getByText("Danger", { exact: true }).click();
  await expect(marker(page, "Heron Weir, Danger")).toBeVisible();

  await press(page, "Edit facts");
  await page.getByLabel("Name", { exact: true }).fill("Drowned Weir");
  await press(page, "Save");
  await expect(leaf.getByRole("heading", { name: "Drowned Weir" })).toBeVisible();
  // The marker is still pressed under its new name: the choice follows the place and isn't lost
  // with the old name.
  await expect(marker(page, "Drowned Weir, Danger")).toHaveAttribute("aria-pressed", "true");
  expect(await accessFaults(page)).toEqual([]);
  await page.evaluate(() => window.TW.go?.("world"));
  // The count belongs to the button's name, so a rename that left the old place behind as a third
  // would not be found here.
  await press(page, "Places 2");
  expect(await accessFaults(page)).toEqual([]);
  const brief = await page.evaluate(() => String(window.TW.core!.brief!()));
  expect(brief).toContain("Drowned Weir [Danger]");
  expect(brief).toContain("Nine lanterns hang here");
  // The bracket limits this to an entry headed by the old name; the bare words in another place's
  // direction would not fail it.
  expect(brief).not.toContain("Heron Weir [");
});

test("dragging moves the land and picks nothing, and the wheel comes nearer to the pointer", async ({
  page,
}) => {
  await play(page);
  await tell(page, { place: "Mill" }, { place: "Ford", dir: "east of Mill" });
  const mill = marker(page, "Mill, Unexplored");
  const ford = marker(page, "Ford, Unexplored");
  const middle = async (one: typeof mill) => {
    const { x, y, width, height } = (await one.boundingBox())!;
    return { x: x + width / 2, y: y + height / 2 };
  };
  const before = await middle(mill);
  await page.mouse.move(before.x, before.y);
  await page.mouse.down();
  await page.mouse.move(before.x + 30, before.y + 20, { steps: 4 });
  await page.mouse.up();
  // The drag began on the marker and ended with a release, which must not count as a press on it.
  await expect(mill).toHaveAttribute("aria-pressed", "false");
  // A precision of -1 allows a difference of less than 5 pixels.
  await expect.poll(async () => (await middle(mill)).x).toBeCloseTo(before.x + 30, -1);

  const [at, far] = [await middle(mill), await middle(ford)];
  await page.mouse.move(at.x, at.y);
  await page.mouse.wheel(0, -100);
  // Mill lies under the pointer and must stay there within 5 pixels, while Ford, to the east, has
  // to move away by more than 10: the land grows around the pointer, not around the middle of the
  // sheet.
  await expect.poll(async () => (await middle(ford)).x).toBeGreaterThan(far.x + 10);
  expect((await middle(mill)).x).toBeCloseTo(at.x, -1);
  await mill.click();
  await expect(mill).toHaveAttribute("aria-pressed", "true");
});

test("another campaign never opens on the last one's place, and a phone opens on the party's", async ({
  page,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await play(page);
  await tell(
    page,
    { place: "Mill" },
    { place: "Ford", dir: "east of Mill" },
    { place: "Reef", dir: "east of Ford" },
    { place: "Cape", dir: "east of Reef" },
  );
  await marker(page, "Mill, Unexplored").press("Enter");
  await page.evaluate(() => {
    const { core } = window.TW;
    core!.addCampaign(core!.blankState({ name: "Elsewhere" }));
  });
  await tell(
    page,
    { place: "Alder" },
    { place: "Birch", dir: "east of Alder" },
    { place: "Cedar", dir: "east of Birch" },
    { place: "Elm", dir: "east of Cedar" },
  );
  await expect(page.getByRole("heading", { name: "The map" })).toBeVisible();
  await page.evaluate(() => {
    window.TW.core!.commit("On", ({ meta }) => {
      meta.location = "Elm";
    });
    window.TW.vs!.map = { cam: {} };
    window.TW.render?.();
  });
  // Four places in a row are too many for this width. Elm wholly inside and Alder outside show
  // that the view went to the party's location, not to the first place.
  await expect(marker(page, "Elm, Unexplored")).toBeInViewport({ ratio: 1 });
  await expect(marker(page, "Alder, Unexplored")).not.toBeInViewport();
});
