/*
 * Opens the Settings screen in a real browser and changes looks, page width and background through
 * the same buttons and tabs a player uses, then compares what is drawn or stored in the
 * preferences. A shared helper opens the screen with the server's answers cut off and declines the
 * wizard, so four of the tests start from one state. The report test goes its own way, since it
 * needs a server that signs a player up and takes the report.
 */
import { expect, type Page } from "@playwright/test";
import { THEMES } from "../../page/kit/themes";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { declineWizard } from "./playing";

const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
const tab = (page: Page, name: string) => page.getByRole("tab", { name, exact: true }).click();
const preference = (page: Page, key: "pageWidth" | "bg") =>
  page.evaluate((name) => window.TW.prefs?.get()[name], key);
const frameWidth = (page: Page) => page.locator("#frame").evaluate((frame) => frame.clientWidth);

/** Without its server no window asks the player to sign in. */
async function settings(page: Page): Promise<void> {
  // The route has to stand before the page is opened, or the first calls would still get through.
  await page.route("**/api/**", (route) => route.abort());
  await page.goto("/#/settings");
  await expect(page.locator("#boot")).toBeHidden();
  await declineWizard(page);
}

test("every page of Settings can be read in every theme", async ({ page }) => {
  await page.emulateMedia({ reducedMotion: "reduce" });
  await bringChecker(page);
  await settings(page);
  await tab(page, "Look & play");
  // The labels come from the theme table itself, so a theme that is added there is tested without
  // a change here.
  for (const { label } of Object.values(THEMES)) {
    await press(page, label);
    expect(await accessFaults(page), label).toEqual([]);
  }
  // The darkest colour there is must do as well.
  await page.getByLabel("Your colour").fill("#000000");
  expect(await accessFaults(page)).toEqual([]);
  await tab(page, "Saves & about");
  await page.getByText("Credits & licenses").click();
  expect(await accessFaults(page)).toEqual([]);
});

test("the page is as wide as its edges are dragged", async ({ page }) => {
  await page.setViewportSize({ width: 1600, height: 900 });
  await settings(page);
  await tab(page, "Look & play");
  const drag = async (to: number): Promise<void> => {
    // The edge moves with the frame, so its place is measured anew for every drag.
    const edge = (await page.locator(".frame-edge.right").boundingBox())!;
    await page.mouse.move(edge.x + 6, 400);
    await page.mouse.down();
    await page.mouse.move(to, 400);
    await page.mouse.up();
  };
  // The frame is centred in 1600 px, so an edge at 1300 is 500 from the middle and makes 1000.
  await drag(1300);
  expect(await frameWidth(page)).toBe(1000);
  await expect(page.getByText("Your own: 1000 px")).toBeVisible();
  // Here the sum would be 2 × 425 = 850, but the frame stops at its least width of 900.
  await drag(1225);
  expect(await frameWidth(page)).toBe(900);
  // Almost at the window's edge the width is no longer a number: the preference becomes a word.
  await drag(1599);
  expect(await preference(page, "pageWidth")).toBe("full");
  await page.locator(".frame-edge.left").dblclick({ position: { x: 6, y: 400 } });
  expect(await preference(page, "pageWidth")).toBe("normal");
});

test("a picture of the player's own is made small enough and lies behind the page", async ({
  page,
}) => {
  await settings(page);
  await tab(page, "Look & play");
  const picture = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 4000, height: 3000 });
    // The picture is drawn in the page, so no large file has to be kept; the part after the comma
    // is its base64 text.
    canvas.getContext("2d")!.fillRect(0, 0, 4000, 3000);
    return canvas.toDataURL().split(",")[1]!;
  });
  const upload = async (name: string, content: Buffer): Promise<void> => {
    // The wait starts before the press and is awaited after it, or the chooser could open
    // unnoticed.
    const chooser = page.waitForEvent("filechooser");
    await press(page, "Upload a picture");
    await (await chooser).setFiles({ name, mimeType: "image/png", buffer: content });
  };
  // Name and type claim a picture, but the content can't be decoded: the old background must stay.
  await upload("notes.png", Buffer.from("no picture"));
  await expect(page.getByRole("alert")).toHaveText("That file couldn't be opened as a picture");
  expect(await preference(page, "bg")).toBe("forge");

  await upload("hall.png", Buffer.from(picture, "base64"));
  await expect(page.getByText("Background set")).toBeVisible();
  // Only a picture that was really stored is still there after a reload.
  await page.reload();
  const size = await page.evaluate(async () => {
    const { backgroundImage } = getComputedStyle(document.getElementById("bg")!);
    const image = new Image();
    // The computed value reads url("…"): five characters go at the front and two at the end.
    image.src = backgroundImage.slice(5, -2);
    await image.decode();
    return [image.width, image.height];
  });
  // 4000 × 3000 shrinks to 1440 × 1080, which keeps the shape of 4 to 3.
  expect(size).toEqual([1440, 1080]);
});

test("the background follows the story from place to place", async ({ page }) => {
  await settings(page);
  await tab(page, "Look & play");
  await press(page, "Follow the story");
  const shown = () => page.locator("#bg").evaluate((layer) => layer.style.backgroundImage);
  const town = await shown();
  expect(town).toContain("data:image/svg+xml");
  await page.evaluate(() => {
    window.TW.core?.commit("Travel", ({ meta }) => {
      meta.location = "A cave in the hills";
    });
  });
  expect(await shown()).not.toBe(town);
});

test("a test report shows every word before it is sent", async ({ page }) => {
  await page.goto("/");
  await page.evaluate(async () => {
    await window.TW.cloud?.probe();
    await window.TW.cloud?.signUp("ada@example.org", "lantern light", "Ada");
  });
  await page.reload();
  await press(page, "Test report");
  await page.getByLabel("What happened?").fill("The clock didn't move");
  await press(page, "Preview report");
  const text = page.getByRole("textbox", { name: "The report" });
  // The s flag lets the dot cross line breaks, and the $ makes the end mark the last thing in the
  // box.
  await expect(text).toHaveValue(/The clock didn't move.*=== END REPORT ===$/s);
  await text.fill("Only this.");

  // The route fails one request and is then used up, so the second press reaches the server.
  await page.route("**/api/reports", (route) => route.abort(), { times: 1 });
  await press(page, "Send to the team");
  await expect(page.getByRole("alert")).toHaveText(/^Couldn't send it \(.*Use Copy or Download/);
  await expect(text).toHaveValue("Only this.");
  const sent = page.waitForResponse("**/api/reports");
  await press(page, "Send to the team");
  expect((await sent).ok()).toBe(true);
  await expect(page.getByText(/^Report sent to the Lanternfall team/)).toBeVisible();
  await expect(text).toBeHidden();
});
