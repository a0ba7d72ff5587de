// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Device } from "../../campaign/release";

/**
 * The defaults stand for a machine without touch. "MacIntel" with 5 touch points is expected to
 * count as an iPhone below, with 0 as a computer.
 */
const device = (userAgent: string, platform = "", maxTouchPoints = 0): Device => ({
  userAgent,
  platform,
  maxTouchPoints,
});

const IPHONE = "Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Version/17.0 Safari/604.1";
const ANDROID = "Mozilla/5.0 (Linux; Android 14) Chrome/126.0 Mobile Safari/537.36";

/** The modules anew, as a start of the page has them. */
async function start({ userAgent, platform, maxTouchPoints }: Device) {
  // Importing index.ts is what starts its timers. Without the reset a second start would get the
  // loaded modules back, and nothing would run.
  vi.resetModules();
  // Must come before the imports, so that code which runs at load already meets this device.
  vi.stubGlobal("navigator", { userAgent, platform, maxTouchPoints });
  const [{ TW }] = await Promise.all([import("../../tw"), import(".")]);
  return TW;
}

/**
 * Undefined when no tab is marked, which the tests take as "the guide isn't open".
 */
const tab = () => document.querySelector("[data-browser][aria-pressed=true]")?.textContent;
/**
 * The label must match exactly; a missing button throws and fails the test.
 */
const press = (name: string) =>
  [...document.querySelectorAll<HTMLElement>(".modal-back button")]
    .find(({ textContent }) => textContent === name)!
    .click();

beforeEach(() => {
  // Must precede start(), since the timeout of index.ts is set during the import.
  vi.useFakeTimers();
  localStorage.clear();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  document.body.replaceChildren();
});

// The second row has "Android" in an iPhone's user agent, and CriOS must still win. The third has
// no tab of its own: the Chrome tab is marked, but the words are those of "ios-other".
test.each([
  [device(IPHONE), "iPhone · Safari", "top right corner"],
  [device(`${IPHONE} CriOS/126 Android`), "iPhone · Chrome", "next to the web address"],
  [device(`${IPHONE} FxiOS/126`), "iPhone · Chrome", "a square with an arrow"],
  [device("Macintosh", "MacIntel", 5), "iPhone · Safari", "sign in there"],
  [device(ANDROID), "Android · Chrome", "three dots"],
  [device(`${ANDROID} SamsungBrowser/25`), "Android · Samsung", "Add page to"],
])("a phone is shown its own browser's steps: %j", async (phone, name, words) => {
  await start(phone);
  vi.advanceTimersByTime(1200);
  expect(tab()).toBe(name);
  expect(document.querySelector(".modal-body")!.textContent).toContain(words);
});

test("a computer is shown them only when it asks", async () => {
  const TW = await start(device("Macintosh", "MacIntel"));
  vi.advanceTimersByTime(1200);
  expect(tab()).toBeUndefined();
  TW.homeScreenGuide!(true);
  expect(tab()).toBe("iPhone · Safari");
});

test("“Later” asks again at the next start, “I've added it” never", async () => {
  const TW = await start(device(IPHONE));
  vi.advanceTimersByTime(1200);
  press("Later");
  expect(TW.homeScreenDue!()).toBe(true);
  TW.homeScreenGuide!();
  press("I've added it");
  expect(TW.homeScreenDue!()).toBe(false);
});

test("the browser's own offer becomes a button, and a yes ends the guide for good", async () => {
  const TW = await start(device(ANDROID));
  vi.advanceTimersByTime(1200);
  const button = document.querySelector<HTMLElement>("[data-act=install]")!;
  expect(button.hidden).toBe(true);
  const prompt = vi.fn();
  // Without cancelable, preventDefault() would do nothing and defaultPrevented would stay false.
  const offer = Object.assign(new Event("beforeinstallprompt", { cancelable: true }), {
    prompt,
    userChoice: Promise.resolve({ outcome: "accepted" }),
  });
  dispatchEvent(offer);
  expect([offer.defaultPrevented, button.hidden]).toEqual([true, false]);
  button.click();
  // The click's handler goes on only after the promises of the offer, so the outcome has to be
  // waited for.
  await vi.waitFor(() => expect(TW.homeScreenDue!()).toBe(false));
  expect(prompt).toHaveBeenCalledOnce();
  expect(tab()).toBeUndefined();
});

test("at the old address the new one is told once a day", async () => {
  vi.stubEnv("VITE_HOME", "https://play.example.org");
  vi.stubEnv("VITE_OLD_HOST", "LOCALHOST");
  const title = () => document.querySelector(".modal h2")?.textContent;
  // Two starts on one day share localStorage: the first leaves the day's note, the second finds it
  // and stays silent.
  for (const shown of ["Lanternfall has a new home", undefined]) {
    const TW = await start(device(IPHONE));
    expect([TW.movedHome!(), TW.homeScreenDue!()]).toEqual([true, false]);
    vi.advanceTimersByTime(2500);
    expect(title()).toBe(shown);
    // The first round's dialog would otherwise still give a title in the second.
    document.body.replaceChildren();
  }
});
