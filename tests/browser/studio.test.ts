/*
 * Runs the character studio in a browser whose artwork requests are answered from memory.
 * `drawings` cuts the pictures that `LOOK` needs and writes the table describing them;
 * `openStudio` serves both on the art route and then loads the studio page. The route has to be
 * set before the page loads, because the table is requested by name like the pictures. After that
 * the tests work through the dialog or directly through `window.TW`, and compare markup, image
 * sizes or pixels.
 */
import { expect, type Page, type Route } from "@playwright/test";
import { catalogue } from "../../page/studio/catalogue";
import { picturesOf } from "../../page/studio/catalogue/pictures";
import { picture } from "../../page/studio/text/svg";
import { cutOut } from "../../studio/cut-out";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { openStory, play } from "./playing";

// Requests that a service worker answers would bypass `page.route`, and the artwork would no
// longer come from `openStudio`.
test.use({ serviceWorkers: "block" });

const LOOK = {
  version: 1,
  body: "halfelf_f_medium",
  skin: "blue",
  hair: "long",
  hairColor: "auburn",
  clothing: "leather",
  head: "circlet",
  background: "forest",
};

/** Only what one look needs is drawn; whatever else is asked for is empty. */
async function drawings(): Promise<{ tables: string; files: Map<string, Buffer> }> {
  const { text } = picture(LOOK, 512);
  const cuts: Record<string, object> = {};
  const files = new Map<string, Buffer>();
  // The slash and the closing quote tie the match to a whole file name: `/long.png"` does not
  // match a drawing that merely refers to `/very-long.png"`.
  for (const one of picturesOf(catalogue).filter(({ file }) => text.includes(`/${file}"`))) {
    const { data, place } = await cutOut(one);
    // A picture `x.png` is served as `x-cut.webp`. The map uses the new name because the route
    // looks files up by it, while the table keeps the old name as its key and gives the new one in
    // `file`.
    const file = one.file.replace(".png", "-cut.webp");
    files.set(file, data);
    cuts[one.file] = { file, ...place };
  }
  return { tables: `globalThis.TW_APPEARANCE_CUTS=${JSON.stringify(cuts)};`, files };
}

const EMPTY = Buffer.from(
  "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==",
  "base64",
);

/** `answer` decides about the pictures: they may come, wait or be lost. */
async function openStudio(page: Page, answer = (_: Route, send: () => Promise<void>) => send()) {
  const { tables, files } = await drawings();
  await page.route("**/art/appearance/**", (route) => {
    // Taking the last part of the path drops folders and any query, which leaves the form of name
    // that `files` has as its keys.
    const name = new URL(route.request().url()).pathname.split("/").at(-1) ?? "";
    // The table is sent without asking `answer`, so a test that aborts pictures still gets a
    // working table.
    if (name === "tables.js")
      return route.fulfill({ contentType: "text/javascript", body: tables });
    const body = files.get(name);
    // A name outside the map is still answered successfully, with `EMPTY`; a picture fails to load
    // only when `answer` decides so.
    const type = body ? "image/webp" : "image/png";
    return answer(route, () => route.fulfill({ contentType: type, body: body ?? EMPTY }));
  });
  await play(page, "/studio.html");
}

test("the game's own page never asks for the studio", async ({ page }) => {
  const asked: string[] = [];
  // Listening starts before the page is opened, so that requests made during loading are counted
  // too.
  page.on("request", (request) => asked.push(request.url()));
  await play(page);
  expect(await page.evaluate(() => "appearance" in window.TW)).toBe(false);
  expect(asked.filter((url) => /studio|appearance/.test(url))).toEqual([]);
});

test("from the portrait to a saved look, and back by Undo", async ({ page }) => {
  // The route callback reads this flag at every request, so changing it later in the test loses or
  // restores pictures without a new route.
  let isLost = false;
  await bringChecker(page);
  await openStudio(page, (route, send) => (isLost ? route.abort() : send()));
  await page.evaluate(() => window.TW.go?.("home"));
  const face = page.locator(".hub-face svg");
  // Taken before the dialog opens; the last line compares the markup after Undo with it, character
  // for character.
  const before = await face.innerHTML();
  await page.locator(".hub-face").click();
  const dialog = page.getByRole("dialog", { name: "Character appearance" });
  const stage = dialog.locator(".studio-stage");
  await expect(stage.locator("svg")).toBeVisible();
  for (const tab of ["Hair", "Outfit", "Body & build"]) {
    await dialog.getByRole("button", { name: tab, exact: true }).click();
    // A soft failure lets the remaining tabs be checked as well, and the tab's name in the message
    // tells which one failed.
    expect.soft(await accessFaults(page), tab).toEqual([]);
  }
  isLost = true;
  await dialog.getByRole("button", { name: "Scene", exact: true }).click();
  await dialog.getByRole("button", { name: "Tavern" }).click();
  await expect(stage).toContainText("Some artwork could not load.");
  // With a picture missing, saving must leave the dialog open. The same button closes it further
  // down, once the retry has succeeded.
  await dialog.getByRole("button", { name: "Save look" }).click();
  await expect(dialog).toBeVisible();
  isLost = false;
  await dialog.getByRole("button", { name: "Retry preview" }).click();
  await expect(stage.locator("svg")).toBeVisible();
  await dialog.getByRole("button", { name: "Save look" }).click();
  await expect(dialog).toBeHidden();
  await expect(face.locator('[data-item="tavern"]')).toHaveCount(1);
  await page.getByRole("button", { name: "Undo" }).first().click();
  expect(await face.innerHTML()).toBe(before);
});

test("a hero dressed in the studio has a face in the story's margin", async ({ page }) => {
  await openStudio(page);
  // The function runs inside the page and cannot see this module's variables, so `LOOK` is handed
  // over as an argument.
  await page.evaluate((realistic) => {
    window.TW.core!.commit("Dress", ({ character }) => {
      character.portrait = { ...character.portrait, realistic };
    });
  }, LOOK);
  await openStory(page);
  const face = page.locator(".story-side .hexagon img").first();
  // `naturalWidth` is 0 while an image is loading and stays 0 if it is broken, so polling for more
  // than 0 proves that a real picture arrived.
  const width = () => face.evaluate((image: HTMLImageElement) => image.naturalWidth);
  await expect.poll(width).toBeGreaterThan(0);
});

test("the battle table's bust is the same from its layers as from the studio", async ({ page }) => {
  await openStudio(page);
  const difference = await page.evaluate(async (realistic) => {
    const { appearance, tabletop } = window.TW;
    const pixelsOf = (canvas: HTMLCanvasElement): Uint8ClampedArray =>
      canvas.getContext("2d")!.getImageData(0, 0, 512, 512).data;
    const whole = pixelsOf(await appearance!.toCanvas(realistic, 512));
    const bust = tabletop!.layers!({ portrait: { realistic } })!;
    // `studioCanvas` hands its canvas to a callback; the promise makes it something to await.
    const layered = pixelsOf(
      await new Promise((done) => tabletop!.studioCanvas!(bust, done, true)),
    );
    // The mean difference over all colour and alpha values, 512 × 512 × 4 of them. If a quarter of
    // the values are off by 4, the result is 1 and passes; if half of them are, it is 2 and fails.
    // Summing in the page means that a single number crosses to the test instead of two pixel
    // arrays.
    return whole.reduce((sum, value, at) => sum + Math.abs(value - layered[at]!), 0) / whole.length;
  }, LOOK);
  expect(difference).toBeLessThan(1.5);
});
