/*
 * Tests a spoken recap, a downloaded storybook, polls between accounts and the guide to the Home
 * Screen. Recap and storybook start from the same four replies, committed straight into the
 * campaign inside the page. The recap speaks through a stub voice, so the test decides when a
 * narration ends, while a fake clock moves the slides that wait for time. For the polls each
 * player signs up over HTTP and gets a browser context of their own, so no sign-in leaks into
 * another.
 */
import { type Browser, expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { arrive, declineWizard, play } from "./playing";

declare global {
  interface Window {
    said: string[];
    /** The narrator has come to the end. */
    finish(): void;
  }
}

// The owner's address is the one signedIn builds from the username oda, which makes that account
// the one that may post polls.
test.use({
  serviceWorkers: "block",
  actionTimeout: 30_000,
  settings: { owners: ["oda@example.org"] },
});

/** An evening of four replies, in as many places. */
function playAnEvening(): void {
  // Playwright sends this function to the page as source text, so it can use nothing from the
  // module around it.
  const places = ["The bean fields", "The weir", "Old Manor", "The river lock"];
  window.TW.core!.commit("An evening", ({ campaign, saga }) => {
    campaign.name = "The Drowned Bells";
    places.forEach((loc, index) => {
      // Holds bold marks, a quotation and raw HTML, because the recap and the storybook each have
      // to deal with all three.
      const text = `They reach **${loc}**. "Who rings?" <b>Nobody</b> answers.`;
      // The index keeps the four times apart and ascending, even if the clock returns the same
      // millisecond for each.
      const at = Date.now() + index;
      const turn = {
        id: `T${index}-test`,
        role: "gm",
        text,
        at,
        day: 11 + index,
        time: "9:00 p.m.",
      };
      saga.turns.push({ ...turn, loc } as (typeof saga.turns)[0]);
    });
  });
}

test("a recap is led by keys, by the narrator and by the clock", async ({ page }) => {
  // Installed before the page loads, so that the page's timers are the fake ones which runFor can
  // push ahead.
  await page.clock.install();
  await bringChecker(page);
  await play(page);
  await page.evaluate(playAnEvening);
  await page.evaluate(() => {
    window.said = [];
    // Nothing is spoken: each text is noted and its callback kept, so a narration lasts until the
    // test calls finish. A new text overwrites the callback, and finish then belongs to the latest
    // one.
    const voice = {
      ok: true,
      speak(text: string, _: unknown, done: () => void) {
        window.said.push(text);
        window.finish = done;
      },
      stop() {},
    };
    Object.assign(window.TW, { voice });
    window.TW.go!("chronicle");
  });
  await page.getByRole("button", { name: "Story recap" }).click();
  // The locator is looked up anew at each check, so it follows the recap from slide to slide.
  const title = page.locator(".recap-slide").last().locator("h3");
  await expect(title).toHaveText("The Drowned Bells");
  await page.keyboard.press("ArrowRight");
  await expect(title).toHaveText("The bean fields");
  expect(await accessFaults(page)).toEqual([]);

  // The end of the narration turns the slide after a short pause, which 900 ms of clock time must
  // cover.
  await page.evaluate(() => window.finish());
  await page.clock.runFor(900);
  await expect(title).toHaveText("The weir");
  // Here finish is not called: the clock alone has to turn the slide when a voice never reports
  // its end.
  await page.clock.runFor(14_000);
  await expect(title).toHaveText("Old Manor");

  // The space bar pauses, and on a button it presses that button.
  await page.keyboard.press(" ");
  await expect(page.getByRole("button", { name: "Play", exact: true })).toBeVisible();
  await page.getByRole("button", { name: "Previous" }).focus();
  await page.keyboard.press(" ");
  await expect(title).toHaveText("The weir");
  const said = await page.evaluate(() => window.said);
  // The title, The bean fields, The weir and Old Manor make four. The return to The weir happens
  // while paused and must stay silent; had the space bar also resumed the recap, there would be a
  // fifth.
  expect(said).toHaveLength(4);
  // The bold marks are gone, and the last sentence of the reply is left out. Index 0 is the title
  // slide.
  expect(said[1]).toBe('They reach The bean fields. "Who rings?"');
  await page.keyboard.press("Escape");
  await expect(page.locator(".recap")).toBeHidden();
});

test("the storybook opens from disk without a network, in its own letters", async ({
  page,
  context,
}, info) => {
  await play(page);
  await page.evaluate(playAnEvening);
  await page.evaluate(() => window.TW.go!("chronicle"));
  // Listening starts before the click, as a quick download could otherwise be missed.
  const saved = page.waitForEvent("download");
  await page.getByRole("button", { name: "Storybook" }).click();
  const file = await saved;
  // The day in the name is the campaign's own, still 1, and not one of the days 11 to 14 that the
  // replies carry.
  expect(file.suggestedFilename()).toBe("the-drowned-bells-storybook-day1.html");
  const path = info.outputPath("book.html");
  await file.saveAs(path);

  const book = await context.newPage();
  const asked: string[] = [];
  // Set up before the book is opened, so that the request for the book itself is counted too.
  book.on("request", (request) => asked.push(new URL(request.url()).protocol));
  await context.setOffline(true);
  await book.goto(`file://${path}`);
  await expect(book.getByRole("heading", { name: "Day 14" })).toBeVisible();
  // The tags have to show as plain characters, the bold marks must vanish and the straight quotes
  // become curly ones.
  await expect(book.locator(".gm").first()).toHaveText(
    "They reach The bean fields. “Who rings?” <b>Nobody</b> answers.",
  );
  const letters = await book.evaluate(async () => {
    // A font that is declared but not used doesn't load, hence the filter. A family can have
    // several faces and its name may come in quotes, so the names are stripped and compared as
    // sets.
    const fonts = await document.fonts.ready;
    return [...fonts].filter(({ status }) => status === "loaded").map(({ family }) => family);
  });
  expect(new Set(letters.map((name) => name.replaceAll('"', "")))).toEqual(
    new Set(["Cinzel", "Cormorant Garamond"]),
  );
  // Embedded data doesn't count as a request to the outside. What remains must be exactly one, the
  // book's own file.
  expect(asked.filter((protocol) => protocol !== "data:")).toEqual(["file:"]);
});

/** A player of their own browser, who has an account. */
async function signedIn(browser: Browser, url: string, username: string): Promise<Page> {
  const fields = {
    device: "Test",
    username,
    email: `${username}@example.org`,
    password: "lantern light",
  };
  const answer = await fetch(`${url}/api/signup`, { method: "POST", body: JSON.stringify(fields) });
  const context = await browser.newContext({
    baseURL: url,
    serviceWorkers: "block",
    reducedMotion: "reduce",
  });
  const page = await context.newPage();
  await bringChecker(page);
  // The answer is what the page remembers of a sign-in.
  const remember = (account: string) => localStorage.setItem("talewright.account.v1", account);
  // An init script runs before the page's own scripts, so the account is already in storage when
  // the game starts. It has to be registered before goto.
  await page.addInitScript(remember, await answer.text());
  await page.goto("/");
  await expect(page.locator("#boot")).toBeHidden();
  await declineWizard(page);
  await page.evaluate(() => window.TW.go!("settings"));
  return page;
}

test("an owner asks, two players vote, and each sees what they may", async ({ browser, game }) => {
  const owner = await signedIn(browser, game.url, "oda");
  await owner.getByRole("tab", { name: "Polls" }).click();
  await owner.getByRole("button", { name: "New poll" }).click();
  await owner.getByLabel("Question").fill("Platinum?");
  await owner.getByLabel("Choices").fill("Yes\nNo\nOnly in towns");
  await owner.getByRole("button", { name: "Post the poll" }).click();
  await expect(owner.getByRole("heading", { name: "Platinum?" })).toBeVisible();

  // The order matters: mira votes first and sees 1, tom votes after her and sees 2.
  for (const [name, votes] of [
    ["mira", "1 vote"],
    ["tom", "2 votes"],
  ] as const) {
    const page = await signedIn(browser, game.url, name);
    const tab = page.getByRole("tab", { name: "Polls" });
    await expect(tab).toHaveClass(/has-poll/);
    await tab.click();
    // Also passes when nothing matches. In tom's turn a vote already exists, so this shows that
    // the count is withheld until he has voted himself.
    await expect(page.getByText(/^\d votes?$/)).toBeHidden();
    expect(await accessFaults(page)).toEqual([]);
    await page.getByText("Only in towns").click();
    await page.getByRole("button", { name: "Vote", exact: true }).click();
    await expect(page.getByText(votes)).toBeVisible();
    await expect(tab).not.toHaveClass(/has-poll/);
    await page.context().close();
  }

  await owner.evaluate(() => window.TW.go!("creator"));
  await expect(owner.getByRole("table", { name: "" }).last()).toContainText("tom@example.org");
  expect(await accessFaults(owner)).toEqual([]);
  // Typed key by key, so the list is filtered after each letter while the field has to keep its
  // text.
  await owner.getByPlaceholder("Search name or email").pressSequentially("mira");
  await expect(owner.locator("[data-creator=roster] tr")).toHaveCount(1);
  await owner.context().close();
});

const IPHONE = "Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Safari/604.1";
const ANDROID = "Mozilla/5.0 (Linux; Android 14) Chrome/126.0 Mobile Safari/537.36";

// The strings overlap: those with CriOS and FxiOS also contain Safari, and the Samsung one
// contains Chrome, so the more particular word has to win. Two rows expect the same tab but
// different words, which shows that the guide tells browsers apart within a tab.
for (const [userAgent, tab, words] of [
  [IPHONE, "iPhone · Safari", "top right corner"],
  [`${IPHONE} CriOS/126`, "iPhone · Chrome", "next to the web address"],
  [`${IPHONE} FxiOS/126`, "iPhone · Chrome", "a square with an arrow"],
  [ANDROID, "Android · Chrome", "three dots"],
  [`${ANDROID} SamsungBrowser/25`, "Android · Samsung", "Add page to"],
] as const) {
  // Options given to test.use hold for a whole group, so each user agent needs its own.
  test.describe(() => {
    test.use({ userAgent, viewport: { width: 390, height: 844 } });
    // The words belong in the title because two rows share the tab "iPhone · Chrome", and
    // Playwright rejects two tests with the same title.
    test(`the guide to the Home Screen: ${tab}, ${words}`, async ({ page }) => {
      await arrive(page);
      const guide = page.getByRole("dialog", { name: "Add Lanternfall to your Home Screen" });
      await expect(guide.getByRole("button", { name: tab })).toHaveAttribute(
        "aria-pressed",
        "true",
      );
      await expect(guide).toContainText(words);
      await guide.getByRole("button", { name: "I've added it" }).click();
      expect(await page.evaluate(() => window.TW.homeScreenDue!())).toBe(false);
    });
  });
}
