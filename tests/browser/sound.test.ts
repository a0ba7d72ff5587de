import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

declare global {
  interface Window {
    /** Every audio graph that the page has made. */
    graphs: AudioContext[];
    /**
     * What document.hidden answers; look() sets it.
     */
    isAway: boolean;
  }
}

test.beforeEach(async ({ page }) => {
  // Init scripts run before the page's own, so this must be registered before play() opens the
  // page; later the page might already hold the real class.
  await page.addInitScript(() => {
    window.graphs = [];
    window.isAway = false;
    const Graph = window.AudioContext;
    // The graphs stay real, since the class only extends the browser's own: their states are true
    // ones.
    window.AudioContext = class extends Graph {
      constructor() {
        super();
        window.graphs.push(this);
      }
    };
    // A property on the document itself hides the browser's getter, which can't be set.
    Object.defineProperty(document, "hidden", { get: () => window.isAway });
  });
  await bringChecker(page);
  await play(page, "/#/settings");
  await page.getByRole("tab", { name: "Voice & sound", exact: true }).click();
});

const states = (page: Page) => page.evaluate(() => window.graphs.map(({ state }) => state));

const look = (page: Page, isAway: boolean) =>
  page.evaluate((away) => {
    window.isAway = away;
    // The flag alone tells nobody: the page learns of a change through this event.
    document.dispatchEvent(new Event("visibilitychange"));
  }, isAway);

const findGold = (page: Page) =>
  page.evaluate(() => {
    window.TW.core?.commit("Found", ({ meta }) => {
      meta.openingGold += 5;
    });
  });

test("a graph is made for the first sound, and sleeps when nothing sounds", async ({ page }) => {
  await page.getByLabel("Sound effects", { exact: true }).uncheck();
  await findGold(page);
  // The find would have had a sound. With effects off not even a silent graph may be made.
  expect(await states(page)).toEqual([]);
  // Who tries a sound out hears it all the same.
  await page.getByRole("button", { name: "Sword" }).click();
  await expect.poll(() => states(page)).toEqual(["running"]);
  // The list keeps one entry throughout: the graph falls asleep after the sword, and the hammer
  // wakes the same one.
  await expect.poll(() => states(page)).toEqual(["suspended"]);
  await page.getByRole("button", { name: "Hammer" }).click();
  await expect.poll(() => states(page)).toEqual(["running"]);
});

test("a hidden page stays quiet, whatever changes there", async ({ page }) => {
  await page.getByLabel("Music", { exact: true }).check();
  await expect(page.getByText("Now playing: Wanderer")).toBeVisible();
  await page.getByLabel("Ambient sound", { exact: true }).check();
  await expect(page.getByText("Now playing: town")).toBeVisible();
  // Music and ambient sound have one graph each.
  await expect.poll(() => states(page)).toEqual(["running", "running"]);
  await look(page, true);
  await expect.poll(() => states(page)).toEqual(["suspended", "suspended"]);
  await findGold(page);
  await page.evaluate(() => {
    window.TW.core?.commit("Fight", ({ combat }) => {
      combat.active = true;
    });
  });
  // That something does not happen can't be polled for, so a wrong start gets 300 ms to show
  // itself.
  await page.waitForTimeout(300);
  expect(await states(page)).toEqual(["suspended", "suspended"]);
  await look(page, false);
  await expect.poll(() => states(page)).toEqual(["running", "running"]);
  // The fight began while the page was hidden: its mood was taken over then, but is heard only
  // now.
  expect(await page.evaluate(() => window.TW.music?.mood)).toBe("battle");
});

/** Stands in for the voices: what they are told is noted. */
const bringVoices = (page: Page) =>
  page.evaluate(() => {
    const { TW } = window;
    const told: string[] = [];
    const pack = (id: string, name: string) => ({ id, name, desc: "Speaks", pitch: 1, rate: 1 });
    const packs = [pack("storyteller", "The Storyteller"), pack("custom", "My own")];
    Object.assign(TW, {
      voice: {
        ok: true,
        packs,
        // The pack follows the preference as the page does, and falls back to the first one.
        pack: () => packs.find(({ id }) => id === TW.prefs?.get().voicePack) ?? packs[0],
        voices: () => [{ name: "Ada" }],
        speak: (text: string) => told.push(text),
        stop: () => told.push("stop"),
      },
      voicePacks: {
        message: "Choose a voice and press Test voice.",
        files: {},
        status: (words: string) => told.push(words),
        preview: (id = "chosen") => told.push(id),
      },
      told,
    });
    TW.render?.();
  });
const told = (page: Page) => page.evaluate(() => (window.TW as unknown as { told: string[] }).told);

test("the page is set with the keyboard alone, and every control says its name", async ({
  page,
}) => {
  await bringVoices(page);
  expect(await accessFaults(page)).toEqual([]);
  const volume = page.getByRole("slider", { name: "Music volume" });
  await volume.press("ArrowRight");
  expect(await page.evaluate(() => window.TW.prefs?.get().musicVolume)).toBe(0.4);
  await page.keyboard.press("Tab");
  await expect(page.getByLabel("Sound effects", { exact: true })).toBeFocused();

  // To hear a voice is not to choose it.
  await page.getByRole("button", { name: "Hear My own" }).press("Enter");
  // The ^ matters: "Hear My own" contains the same words.
  const own = page.getByRole("button", { name: /^My own/ });
  await expect(own).toHaveAttribute("aria-pressed", "false");
  await own.press(" ");
  await expect(own).toHaveAttribute("aria-pressed", "true");
  await page.getByRole("combobox", { name: "Voice", exact: true }).selectOption("Ada");
  await page.getByRole("button", { name: "Test story reading" }).press("Enter");
  // The list also fixes the order: the status is shown before the text is spoken.
  expect(await told(page)).toEqual([
    "custom",
    "custom",
    "Starting story reading…",
    expect.stringContaining("[[Borin|m|adult|gruff]]"),
  ]);
  expect(await page.evaluate(() => window.TW.prefs?.get().voice)).toBe("Ada");
});
