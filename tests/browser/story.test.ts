/*
 * Plays the Story screen against a scripted Game Master. Each test queues its replies with
 * chat.next, in pieces, with pauses or with a broken end, and only then makes the move that asks
 * for them. What follows is compared in the story log, in the campaign's figures and in what a
 * screen reader or narrator is given. Every test signs up a player of its own, so no account is
 * shared. A pause or a silent end holds a reply open, which gives a test time to act in the middle
 * of it.
 */
import { expect, type Page } from "@playwright/test";
import type { FakeReply } from "../fake-chat";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./master";
import { declineWizard } from "./playing";
import { bringVoices } from "./voices";

test.use({ serviceWorkers: "block" });

/**
 * Together with the process id this makes every name new: workers are separate processes, and each
 * counts from 0.
 */
let players = 0;

/** A new player, signed in, who sees the Story screen of their first campaign. */
async function sitDown(page: Page): Promise<void> {
  const name = `Mira${process.pid}x${players++}`;
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto("/#/story");
  const entrance = page.getByRole("dialog", { name: /^Welcome/ });
  await entrance.getByLabel("Username").fill(name);
  await entrance.getByLabel("Email").fill(`${name}@example.org`);
  await entrance.getByLabel("Password").fill("lantern light");
  await entrance.getByLabel("Password").press("Enter");
  await expect(entrance).toBeHidden();
  await expect(page.locator("#boot")).toBeHidden();
  await declineWizard(page);
  await page.evaluate(() => {
    const { core } = window.TW;
    // The campaign is added by code, with a known name by which its tab can be found again later.
    core!.addCampaign(core!.blankState({ name: "My first campaign", preset: "standard" }));
  });
}

const story = (page: Page) => page.getByRole("log", { name: "The story" });
const box = (page: Page) => page.getByRole("textbox", { name: "Your move" });
const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

async function move(page: Page, words: string): Promise<void> {
  await box(page).fill(words);
  await box(page).press("Enter");
}

/**
 * The update follows the words in a fenced block, and its fences and JSON are separate pieces: the
 * page has to recognise a block that arrives bit by bit. Without an update there are only the
 * words.
 */
const told = (words: string, update?: object): FakeReply => ({
  pieces: [words, ...(update ? ["\n\n```tolve-update\n", JSON.stringify(update), "\n```"] : [])],
});

/**
 * Hit points are read as stored, but the gold is derived. Comparing all three at once shows
 * whether an update was applied whole, once, or not at all.
 */
const figures = (page: Page) =>
  page.evaluate(() => {
    const { character, items } = window.TW.core!.get();
    const { gold } = window.TW.core!.derive();
    return { hp: character.hp.cur, gold, has: items.some(({ name }) => name === "Brass key") };
  });

test("a whole evening", async ({ page, chat }) => {
  test.setTimeout(60_000);
  await sitDown(page);
  const before = await figures(page);

  chat.next(told("Rain ticks on the shingles of the forge."));
  await press(page, "Begin the adventure");
  await expect(story(page)).toContainText("— The tale begins —");
  await expect(story(page)).toContainText("Rain ticks on the shingles");
  // Another screen's style of the same name had once taken its width.
  await expect(page.locator(".story-side .hero-card .bar")).toBeVisible();

  // Hit points are given as the new value, gold as a change: applied twice, the first would look
  // right and the second would not.
  const found = {
    character: { hp: { cur: before.hp - 3 } },
    gold: [{ desc: "Found in the ashes", change: 5 }],
    newItems: [{ name: "Brass key", qty: 1 }],
    options: ["Try the key in the old door"],
    summary: "A key from the ashes",
  };
  chat.next(told("You burn your hand, and close it around a key.", found));
  await move(page, "I reach into the ashes.");
  await expect(story(page)).toContainText("close it around a key");
  await expect(story(page)).not.toContainText("tolve-update");
  expect(await figures(page)).toEqual({ hp: before.hp - 3, gold: before.gold + 5, has: true });

  // Undo must take back the words and their effects together, so the figures equal those from
  // before the move.
  await story(page).getByRole("button", { name: "Undo" }).click();
  await expect(story(page)).not.toContainText("close it around a key");
  expect(await figures(page)).toEqual(before);
  chat.next(told("You burn your hand, and close it around a key.", found));
  await move(page, "I reach into the ashes.");
  await expect(story(page)).toContainText("close it around a key");
  // The same move was made twice, but the undone one has left no trace, so it stands there once.
  await expect(story(page).getByText("I reach into the ashes.")).toHaveCount(1);
  expect(await figures(page)).toEqual({ hp: before.hp - 3, gold: before.gold + 5, has: true });

  // A block that can't be read is asked for once more, and counts once.
  const spent = { gold: [{ desc: "For the ferry", change: -2 }], summary: "Ferry" };
  // Taking out the first ] leaves the list open, so the text is no longer valid JSON.
  const garbled = JSON.stringify(spent).replace("]", "");
  // Two replies are queued: the second answers the page's own request for the block and has no
  // words of its own.
  chat.next(
    { pieces: ["The ferryman bites your coins.\n```tolve-update\n", garbled, "\n```"] },
    told("", spent),
  );
  await press(page, "Try the key in the old door");
  await expect(story(page)).toContainText("The ferryman bites your coins.");
  // The words are there before the repaired block, so the gold is polled: 5 found and 2 spent make
  // 3 more than at first. Counted twice, the ferry would leave only 1.
  await expect.poll(async () => (await figures(page)).gold).toBe(before.gold + 3);
  await expect(story(page)).not.toContainText("garbled");

  // The line breaks: what came stays, and the question can be asked again.
  const half = "Halfway over the river the ferryman stops rowing and listens.";
  // The first reply ends in the middle of its second piece's sentence; the second waits for the
  // press on "Try again".
  chat.next({ pieces: [half, " He"], pause: 200, end: "cut" }, told("Then he rows on."));
  await move(page, "I ask him what he hears.");
  await expect(story(page)).toContainText("This reply was cut off");
  await press(page, "Try again");
  await expect(story(page)).toContainText("Then he rows on");
  await expect(story(page)).toContainText(half);

  // The page is closed in the middle of a reply.
  chat.next({ pieces: ["The far bank "], end: "silence" });
  await move(page, "I jump ashore.");
  await expect(story(page)).toContainText("The far bank");
  await page.reload();
  // The player's move was saved when it was made, while the unfinished reply is dropped, so the
  // question can be asked again.
  await expect(story(page)).toContainText("I jump ashore.");
  await expect(story(page)).not.toContainText("The far bank");
  expect(await figures(page)).toEqual({ hp: before.hp - 3, gold: before.gold + 3, has: true });
  chat.next(told("The far bank gives way under your boots."));
  await press(page, "Try again");
  await expect(story(page)).toContainText("gives way under your boots");

  // Another campaign is opened while the Game Master writes.
  chat.next({ pieces: ["A lantern ", "swings ", "on the landing."], pause: 400 });
  await press(page, "Continue");
  await expect(story(page)).toContainText("A lantern");
  await page.evaluate(() => {
    const { core } = window.TW;
    core!.addCampaign(core!.blankState({ name: "Elsewhere" }));
  });
  // The reply belongs to the campaign that asked for it. It must not land in the one that is open
  // now, whose story is still empty.
  await expect(page.getByText(/was not applied here/)).toBeVisible();
  await expect(page.getByText("Your story starts here")).toBeVisible();
  await page
    .getByRole("button", { name: /^My first campaign/ })
    .first()
    .click();
  await expect(story(page)).toContainText("I jump ashore.");
  // Nor was the half-told reply kept in its own campaign, where the move waits to be tried again.
  await expect(story(page)).not.toContainText("swings");
  chat.next(told("The landing is empty."));
  await press(page, "Try again");
  await expect(story(page)).toContainText("The landing is empty.");
});

test("a screen reader hears a turn once, in its order, and then what it asks", async ({
  page,
  chat,
}) => {
  await sitDown(page);
  chat.next(told("Rain ticks on the shingles."));
  await press(page, "Begin the adventure");
  // Each turn is a paragraph of its own here, apart from the visible log.
  const heard = page.locator("#heard > p");
  await expect(heard).toHaveText(["Rain ticks on the shingles."]);

  const update = { newItems: [{ name: "Brass key", qty: 1 }], options: ["Try the key", "Rest"] };
  chat.next(told("You search the **ashes**.\n\nA key lies there.", update));
  await move(page, "I reach into the ashes.");
  // The order is the tale, then what changed, then the suggestions. The stars of the markup are
  // gone, and the two paragraphs run on as one text.
  const turn =
    "You search the ashes. A key lies there. New item Brass key ×1. Suggested: Try the key; Rest.";
  await expect(heard.last()).toHaveText(turn);

  // With a DC of 1 the pattern below can count on a success.
  const rolls = [{ label: "Open the lock", skill: "Sleight of Hand", dc: 1 }];
  // The first reply asks for the roll, and the second answers its result.
  chat.next(told("It is stiff.", { rolls }), told("It gives way."));
  await move(page, "I try the key.");
  await expect(heard.last()).toHaveText("It is stiff. Your roll: Open the lock.");
  await press(page, "Roll");
  await expect(heard.last()).toContainText("It gives way.");
  // Joined into one line, everything heard can be checked with a single pattern: number, outcome
  // and reply must come in this order.
  const all = (await heard.allTextContents()).join(" ").replace(/\s+/g, " ");
  expect(all).toMatch(/stiff.+Open the lock: \d+\. .*Open the lock: success\. .*It gives way\.$/);

  // What was told before is no news when the story is opened again.
  const before = await heard.allTextContents();
  await page.evaluate(() => window.TW.go?.("home"));
  await page.evaluate(() => window.TW.go?.("story"));
  await expect(box(page)).toBeVisible();
  // This reads the other way round than usual: whatever is there now must have been there before.
  // Less than before is allowed, something new is not.
  expect(before).toEqual(expect.arrayContaining(await heard.allTextContents()));
});

test("a screen reader waits for the narrator, and leaves the tale to them", async ({
  page,
  chat,
}) => {
  // The voices have to be in place before sitDown opens the page.
  await bringVoices(page);
  await sitDown(page);
  const update = { newItems: [{ name: "Brass key", qty: 1 }] };
  chat.next(told("A key lies in the ashes.", update));
  await press(page, "Begin the adventure");
  await expect(page.locator("#heard")).toContainText("New item Brass key");
  // The tale is left to the voice, and only the change to the sheet is announced: otherwise two
  // voices would tell the same words at once.
  await expect(page.locator("#heard")).not.toContainText("ashes");
  expect(await page.evaluate(() => window.spoken.map(({ text }) => text).join(" "))).toContain(
    "ashes",
  );
});

test("words that were not taken stay in the box, and the player learns why", async ({
  page,
  chat,
}) => {
  await sitDown(page);
  // The second reply never ends, so every move after it has to wait in line.
  chat.next(told("Well?"), { pieces: ["Wait"], end: "silence" });
  await press(page, "Begin the adventure");
  await expect(story(page)).toContainText("Well?");

  await box(page).fill("First line");
  await box(page).press("Shift+Enter");
  await box(page).pressSequentially("and the second");
  await box(page).press("Enter");
  // The text content knows nothing of a line break, so both lines run together without a space.
  await expect(story(page).getByText("First line")).toHaveText("First lineand the second");
  await expect(box(page)).toHaveValue("");

  // Twelve moves may wait for the reply.
  for (let count = 1; count <= 13; count++) await move(page, `Move ${count}`);
  await expect(page.getByText("A few messages are already waiting.")).toBeVisible();
  await expect(box(page)).toHaveValue("Move 13");
  await press(page, "Stop");
  // Stopping the open reply lets the waiting moves into the story.
  await expect(story(page)).toContainText("Move 12");
  await expect(page.getByRole("button", { name: "Stop" })).toBeHidden();

  await page.evaluate(() => window.TW.cloud?.signOut());
  await expect(box(page)).toHaveValue("Move 13");
  await box(page).press("Enter");
  await expect(page.getByRole("alert").filter({ hasText: "Sign in" })).toBeVisible();
  // Signed out, the move was never taken, so there is nothing to try again; the words are still in
  // the box.
  await expect(page.getByRole("button", { name: "Try again" })).toBeHidden();
  await expect(box(page)).toHaveValue("Move 13");
});

test("a roll that the Game Master asks for is made by the game and told at once", async ({
  page,
  chat,
}) => {
  await bringChecker(page);
  await sitDown(page);
  const rolls = [{ label: "Read the tracks", skill: "Survival", dc: 1 }];
  chat.next(told("The mud has kept a story.", { rolls, options: ["Leave"] }));
  await press(page, "Begin the adventure");
  await expect(page.getByText("Read the tracks")).toBeVisible();
  // Suggestions are held back while a roll is still due.
  await expect(page.getByRole("button", { name: "Leave" })).toBeHidden();
  expect(await accessFaults(page)).toEqual([]);

  // Of all results a natural 20 has the widest card.
  await page.evaluate(() => {
    // Object.assign writes 19 into the first slot and gives back the same array, as the real
    // function does. Counted from zero, that is the highest face.
    crypto.getRandomValues = (dice) => Object.assign(dice!, { 0: 19 });
  });
  chat.next(told("Small feet, and something that waited for them."));
  await press(page, "Roll");
  const result = page.getByRole("region", { name: "Dice Tray" });
  const send = (await page.getByRole("button", { name: "Send" }).boundingBox())!;
  // The card takes a moment to find its place.
  await expect
    .poll(async () => (await result.boundingBox())?.x)
    .toBeGreaterThan(send.x + send.width);
  await expect(story(page)).toContainText("something that waited");
  await expect(result).toBeHidden();
  await expect(story(page)).toContainText(/Read the tracks \d+\s+success\s*1d20.* vs DC 1/);
  // The Game Master is told the result in words, in the last request that was made.
  expect(JSON.stringify(chat.requests.at(-1)?.body)).toContain("[ROLL RESULTS] Read the tracks: ");

  chat.next(told("The cat yawns."));
  await press(page, "Roll a check…");
  const dialog = page.getByRole("dialog", { name: "Roll a check" });
  expect(await accessFaults(page)).toEqual([]);
  await dialog.getByLabel("DC (optional)").fill("5");
  await dialog.getByText("Advantage").click();
  await dialog.getByRole("button", { name: /^Animal Handling/ }).click();
  // Either outcome will do here: what counts is that the line names the skill, the advantage and
  // the DC that was typed.
  await expect(story(page)).toContainText(
    /Animal Handling \d+\s+(success|failure)\s*1d20.*advantage.* vs DC 5/,
  );
  await expect(story(page)).toContainText("The cat yawns.");
  expect(await accessFaults(page)).toEqual([]);
});

test("who writes goes on writing while the keyboard passes to the next hero", async ({
  page,
  chat,
}) => {
  await sitDown(page);
  await page.evaluate(() =>
    window.TW.core!.commit("Birch joins", (state) => {
      window.TW.party!.add(state, { hero: { name: "Birch" } });
      // With turns on, the next hero is up after each move, and the box changes its placeholder to
      // match.
      state.party!.takeTurns = true;
    }),
  );
  // The second reply is slow, so the player is already typing while the story and the hero change.
  chat.next(told("A river."), { pieces: ["It ", "rises."], pause: 300 });
  await press(page, "Begin the adventure");
  await move(page, "I wade in.");
  await box(page).fill("I to the boat.");
  await box(page).press("Home");
  await page.keyboard.press("ArrowRight");
  // Waiting for the new placeholder makes sure that the change falls between the two halves of the
  // typing.
  await expect(page.getByPlaceholder("What does Birch do?")).toBeVisible();
  await page.keyboard.type(" run");
  // The caret stood behind "I", so the words fit in there. A box that was filled anew would have
  // put them elsewhere.
  await expect(box(page)).toHaveValue("I run to the boat.");
});

/** How far the story is from its end, in pixels. */
const away = (page: Page) =>
  story(page).evaluate((log) => log.scrollHeight - log.scrollTop - log.clientHeight);

test("the story follows its reader, and leaves alone who looks back", async ({ page, chat }) => {
  await sitDown(page);
  // Thirty paragraphs are more than the log can show at once, so there is something to scroll.
  const long = Array.from({ length: 30 }, (_, index) => `${index} lanterns on the water.\n\n`);
  chat.next(told(long.join("")));
  await press(page, "Begin the adventure");
  await expect(story(page)).toContainText("29 lanterns");
  await expect(page.getByText("Updating your sheet…")).toBeHidden();
  expect(await away(page)).toBeLessThan(2);

  // Thirty pieces at 60 ms take almost two seconds, time enough to scroll back while it is being
  // written.
  chat.next({ pieces: long, pause: 60 });
  await move(page, "I count them again.");
  // The first reply holds the same words, so a second match means that the new one has come this
  // far.
  await expect(story(page).getByText("12 lanterns")).toHaveCount(2);
  expect(await away(page)).toBeLessThan(2);
  await story(page).evaluate((log) => log.scrollBy(0, -400));
  // The place is read after the scrolling and compared once the reply is complete: the text that
  // grew below must not have moved it.
  const top = await story(page).evaluate((log) => log.scrollTop);
  await expect(story(page).getByText("29 lanterns")).toHaveCount(2);
  await expect(page.getByText("writing…")).toBeHidden();
  expect(await story(page).evaluate((log) => log.scrollTop)).toBe(top);
  await press(page, "New text ↓");
  expect(await away(page)).toBeLessThan(2);
  await expect(page.getByRole("button", { name: "New text ↓" })).toBeHidden();
  // A phone that is turned keeps its place too.
  for (const [width, height] of [
    [390, 844],
    [844, 390],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect.poll(() => away(page)).toBeLessThan(2);
  }
});

/** Where some words stand in the window. */
async function lineOf(page: Page, words: string): Promise<number> {
  // As a reply is finished, its element gives way to another one: for a moment there is none.
  let line: number | undefined;
  await expect
    .poll(async () => {
      // A missing element gives undefined, and the poll goes on until there is a line.
      line = (await story(page).getByText(words).boundingBox())?.y;
      return line;
    })
    .toBeDefined();
  // Whole pixels, so that a fraction doesn't count as a move.
  return Math.round(line!);
}

test("height belongs to the tale, and a reply stays on the line where it was written", async ({
  page,
  chat,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await sitDown(page);
  await page.evaluate(() =>
    window.TW.core!.commit("Friends join", (state) => {
      for (const name of ["Birch", "Cedar"]) window.TW.party!.add(state, { hero: { name } });
    }),
  );
  const options = ["Whisper back", "Draw the blade and wade in", "Throw a stone downstream"];
  chat.next(told("Something waits in the water.", { options }));
  await press(page, "Begin the adventure");
  await expect(page.getByRole("button", { name: "Whisper back" })).toBeVisible();
  const tall = () => story(page).evaluate((log) => log.clientHeight);
  // Of the window's 800 pixels at least 540 belong to the log, even with three heroes and three
  // suggestions.
  expect(await tall()).toBeGreaterThan(539);

  const { hp } = await figures(page);
  const changed = {
    character: { hp: { cur: hp - 2 } },
    gold: [{ desc: "In the mud", change: 5 }],
    rolls: [{ label: "Hold your breath", save: "CON", dc: 1 }],
  };
  const update = ["\n\n```tolve-update\n", JSON.stringify(changed), "\n```"];
  // The words come in three pieces and the update after them, each 150 ms apart, so the line can
  // be measured while the reply is still growing.
  chat.next({ pieces: ["It breathes. ", "You don't. ", "Not yet.", ...update], pause: 150 });
  await press(page, "Whisper back");
  // The reply was sent with a straight apostrophe and is shown with a curly one.
  await expect(story(page)).toContainText("You don’t.");
  const written = await lineOf(page, "It breathes.");
  await expect(page.getByRole("button", { name: "Roll", exact: true })).toBeVisible();
  await expect(story(page)).toContainText(`−2 HP`);
  await expect(story(page)).toContainText("+5 gp");
  // Meanwhile the changes and the roll have appeared below, and the finished text has replaced the
  // growing one. None of this may shift the line.
  expect(await lineOf(page, "It breathes.")).toBe(written);

  chat.next({ pieces: ["The river ", "lets go."], pause: 150 });
  await press(page, "Roll");
  await expect(story(page)).toContainText("The river");
  expect(await lineOf(page, "It breathes.")).toBe(written);
  const answered = await lineOf(page, "The river");
  await expect(page.getByRole("button", { name: "Stop" })).toBeHidden();
  // The same holds for the answer to a roll: the line measured in the middle of the reply is the
  // line at its end.
  expect(await lineOf(page, "The river lets go.")).toBe(answered);
  expect(await tall()).toBeGreaterThan(539);

  // A dialog gives the focus back, and leaves the reader where they are.
  await page.getByRole("button", { name: "Roll a check…" }).click();
  await page.keyboard.press("Escape");
  await expect(page.getByRole("dialog")).toBeHidden();
  expect(await lineOf(page, "The river lets go.")).toBe(answered);
  // Only the log scrolls; the window itself has not moved.
  expect(await page.evaluate(() => scrollY)).toBe(0);

  chat.next(told("The far bank.", { options }));
  await move(page, "I swim.");
  await expect(page.getByRole("button", { name: "Whisper back" })).toBeVisible();
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(tall).toBeGreaterThan(519);
});

test("a stranger's markup in a reply is only text, and its pictures are not fetched", async ({
  page,
  chat,
}) => {
  const asked: string[] = [];
  // Listening begins before the page is opened, so no request goes unnoticed.
  page.on("request", (request) => asked.push(request.url()));
  await sitDown(page);
  // One picture is written as HTML and one as Markdown, since the story does understand some
  // markup.
  const text = `<img src="https://x.example/a.png" onerror="window.hurt=1"> ![map](https://x.example/b.png)`;
  // Pieces of at most five characters tear the tag apart, so the page draws it in many unfinished
  // states; none of them may turn into an element.
  chat.next({ pieces: text.match(/.{1,5}/gs)!, pause: 5 });
  await press(page, "Begin the adventure");
  await expect(page.getByRole("button", { name: "Stop" })).toBeHidden();
  await expect(story(page)).toContainText(text);
  expect(asked.filter((url) => url.includes("x.example"))).toEqual([]);
  expect(await page.evaluate(() => "hurt" in window)).toBe(false);
});

test("the typing box is in view in every window", async ({ page, chat }) => {
  await sitDown(page);
  const options = ["Whisper back", "Draw the blade and wade in", "Throw a stone downstream"];
  // Forty repeats make a text that is longer than the log, so the box could be pushed out of view.
  chat.next(told("Something waits in the water.".repeat(40), { options }));
  await press(page, "Begin the adventure");
  await expect(page.getByRole("button", { name: "Whisper back" })).toBeVisible();
  await page.evaluate(() => {
    window.TW.go?.("home");
    // The window is scrolled far down on another screen first: that position must not be carried
    // over into the Story.
    window.scrollTo(0, 9999);
    window.TW.go?.("story");
  });
  for (const [width, height] of [
    [1440, 900],
    [1280, 800],
    [1180, 820],
    [375, 812],
    [375, 667],
  ] as const) {
    await page.setViewportSize({ width, height });
    // The whole block is repeated for up to two seconds, since the layout needs a moment after the
    // window has changed.
    await expect(async () => {
      const foot = await page.evaluate(() => {
        const nav = document.getElementById("nav")!;
        // A bar that is fixed to the window covers the page, so its height is taken off; in the
        // normal flow it takes nothing away.
        return getComputedStyle(nav).position === "fixed" ? nav.offsetHeight : 0;
      });
      const { y, height: tall } = (await box(page).boundingBox())!;
      expect(y + tall, `${width} × ${height}`).toBeLessThan(height - foot);
    }).toPass({ timeout: 2000 });
    // The last of the quick moves; a phone has them behind its "+".
    const last = page.getByRole("button", { name: "Continue", exact: true });
    if (width > 640) await expect(last).toBeInViewport({ ratio: 1 });
  }
  // Six rolls at once are the tallest thing beneath the story. The window still has its last size,
  // 375 × 667, where room is scarcest.
  const rolls = "Stealth Arcana History Nature Insight Medicine"
    .split(" ")
    .map((skill) => ({ skill }));
  chat.next(told("Something moves.", { rolls }));
  await move(page, "I wait.");
  await expect(page.getByRole("button", { name: "Roll", exact: true })).toHaveCount(6);
  const { y, height } = (await box(page).boundingBox())!;
  // The lower edge of the box may touch the bar, but not go under it.
  expect(y + height).toBeLessThanOrEqual((await page.locator("#nav").boundingBox())!.y);
});
