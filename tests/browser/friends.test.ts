/*
 * Plays shared campaigns between several real pages. The long test gives five friends their own
 * browser contexts and accounts on one server, with Mara as host, and breaks the connection in
 * different ways before comparing what each page holds. The short one lets two windows of a single
 * context play with no server set up for them. Helpers such as `hostGame`, `join`, `letIn` and
 * `makeHero` must run in that order, since each leaves the pages at the point where the next
 * begins.
 */
import { type Browser, expect, type Page, type WebSocketRoute } from "@playwright/test";
import type { FakeReply } from "../fake-chat";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./master";
import { declineWizard, play, wholeGame } from "./playing";

const SECRET = "The miller is the ghost";

test.use({ serviceWorkers: "block", actionTimeout: 30_000 });
test.describe.configure({ timeout: 400_000 });

/** One friend at their own computer, and the line from there to the table. */
interface Friend {
  /**
   * Each friend's page has a context to itself, so accounts and saved campaigns are not shared
   * among them.
   */
  page: Page;
  name: string;
  /** Takes the line away, until `mend`. */
  cut(): Promise<void>;
  /**
   * Allows new connections again but reopens none; the page has to connect anew by itself.
   */
  mend(): void;
}

async function friend(browser: Browser, url: string, name: string): Promise<Friend> {
  const context = await browser.newContext({
    baseURL: url,
    serviceWorkers: "block",
    reducedMotion: "reduce",
  });
  // Sockets are routed before the page is opened, because routing affects only those created
  // afterwards.
  const page = await context.newPage();
  const lines = new Set<WebSocketRoute>();
  let isCut = false;
  // Such a line is the test's own, and would lose the last word of a page that closes.
  await page.routeWebSocket(name === "Ivo" ? /\/room\// : /no such line/, (line) => {
    // While cut, a new attempt is closed at once, so the page cannot simply reconnect.
    if (isCut) return void line.close();
    // Without this the socket would reach nothing but the test; with it, messages pass both ways
    // unchanged.
    line.connectToServer();
    lines.add(line);
  });
  await page.goto("/#/story");
  await expect(page.locator("#boot")).toBeHidden();
  await wholeGame(page);
  const findServer = () =>
    page.evaluate(async () => {
      await window.TW.cloud?.probe();
      return window.TW.cloud?.server();
    });
  // Signing up needs the server, so the probe is repeated until the page reports the one under
  // test.
  await expect.poll(findServer).toBe(url);
  await page.evaluate(async (username) => {
    await window.TW.cloud?.signUp(`${username}@example.org`, "lantern light", username);
  }, name);
  // The page starts afresh after signing up, so the test goes on with an account that was there
  // from the start.
  await page.reload();
  await expect(page.locator("#boot")).toBeHidden();
  await declineWizard(page);
  return {
    page,
    name,
    async cut() {
      // Set before the sockets are closed, so that a page which reconnects immediately is already
      // refused.
      isCut = true;
      for (const line of lines) await line.close();
      lines.clear();
    },
    mend: () => {
      isCut = false;
    },
  };
}

const story = (page: Page) => page.getByRole("log", { name: "The story" });
const dialog = (page: Page, name: string | RegExp) => page.getByRole("dialog", { name });
const press = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name }).first().click();

async function say(page: Page, words: string): Promise<void> {
  const box = page.getByRole("textbox", { name: "Your move" });
  await box.fill(words);
  await box.press("Enter");
  // An emptied box shows that the page took the words, not that anyone else has received them.
  // That is why it also works for a friend whose line is cut.
  await expect(box).toHaveValue("");
}

/**
 * With an update the reply has four pieces: the words, the opening fence, the JSON and the closing
 * fence. Without one it has the words alone.
 */
const told = (words: string, update?: object): FakeReply => ({
  pieces: [words, ...(update ? ["\n\n```tolve-update\n", JSON.stringify(update), "\n```"] : [])],
  pause: 150,
});

async function join(page: Page, code: string): Promise<void> {
  await press(page, "Friends");
  await press(page, /^Join a game/);
  // The space in front and the small letters check that a carelessly typed code still finds the
  // table.
  await page.getByLabel("The code your friend gave you").fill(` ${code.toLowerCase()}`);
  // The name is left as the page suggests it, and Enter sends the form.
  await page.getByLabel("Your name at the table").press("Enter");
  await expect(page.getByText("Waiting for the host to let you in…")).toBeVisible();
}

async function makeHero(page: Page, name: string): Promise<void> {
  const builder = dialog(page, /^Make your hero for/);
  await builder.getByLabel("Hero name").fill(name);
  await builder.getByRole("button", { name: "Join with this hero" }).click();
  // This line also confirms that the host has taken the hero in, so the story can go on from here.
  await expect(page.getByText(`You joined The Drowned Lanterns as ${name}`)).toBeVisible();
  await press(page, "Done");
}

async function hostGame(page: Page): Promise<string> {
  await page.evaluate(() => {
    const { core, go } = window.TW;
    const hero = { name: "Ilse Marrow", species: "Half-Elf", cls: "Ranger" };
    core?.addCampaign(core.blankState({ name: "The Drowned Lanterns", preset: "standard", hero }));
    go?.("story");
  });
  await press(page, "Begin the adventure");
  // A reply still being written has the class `live`; hosting begins only once the opening is
  // complete.
  await expect(page.locator(".turn.reply:not(.live)")).toHaveCount(1);
  await press(page, "Friends");
  await press(page, /^Host a game/);
  await press(page, /^The AI/);
  // The dialog with the code is left open, and the caller presses Done when it is no longer
  // needed.
  const code = await page.locator(".table-code b").textContent();
  return code ?? "";
}

/** Lets the one in who asks; the host's window opens by itself. */
async function letIn(page: Page, name: string): Promise<void> {
  await expect(page.getByText("wants to join")).toBeVisible();
  await expect(page.locator(".askers")).toContainText(name);
  // Until the host does this, the guest stays at the waiting message and has no hero to make.
  await press(page, "Let in");
  await press(page, "Done");
}

test("an evening of five: one reloads, one loses the line, the host is gone, one comes late", async ({
  browser,
  game,
  chat,
}) => {
  // The host comes first and the others are set up side by side, which shortens the wait;
  // `Promise.all` keeps them in the order of the names.
  const mara = await friend(browser, game.url, "Mara");
  const [tom, pia, ivo, una] = await Promise.all(
    ["Tom", "Pia", "Ivo", "Una"].map((name) => friend(browser, game.url, name)),
  );
  const heroes = { Tom: "Odo Brask", Pia: "Tamsin Reed", Ivo: "Wim Tallow", Una: "Serafine Vell" };
  const code = await hostGame(mara.page);
  await press(mara.page, "Done");

  // One at a time, because `letIn` presses the first Let in button and expects a single asker.
  for (const { page, name } of [tom!, pia!]) {
    await join(page, code);
    await letIn(mara.page, name);
    await makeHero(page, heroes[name as "Tom"]);
  }
  // The third is a friend, and is invited.
  await ivo!.page.evaluate(() => window.TW.friends?.add("Mara"));
  // Both sides add each other before the invitation is sent.
  await mara.page.evaluate(() => window.TW.friends?.add("Ivo"));
  await press(mara.page, /^Hosting/);
  await press(mara.page, "Invite");
  // `void` keeps the call from being waited for; the dialog that appears is the sign that the
  // invitation has arrived.
  await ivo!.page.evaluate(() => void window.TW.friends?.load());
  await dialog(ivo!.page, "Mara invited you to play")
    .getByRole("button", { name: "Join the game" })
    .click();
  await letIn(mara.page, "Ivo");
  await makeHero(ivo!.page, heroes.Ivo);
  const players = [mara, tom!, pia!, ivo!];

  // The reply asks Odo for a roll, and plans in secret what only the Game Master may know.
  const plan = { threads: [{ title: "The mill", kind: "mystery", secret: SECRET, next: SECRET }] };
  const rolls = [{ label: "Listen at the door", skill: "Perception", dc: 5, hero: "Odo Brask" }];
  // The reply is set before the move that calls for it, or the Game Master could answer with
  // something else.
  chat.next(told("The wheel of the mill stands still. Odo, what do you hear?", { plan, rolls }));
  await say(tom!.page, "I put my ear to the door.");
  for (const { page } of players) {
    await expect(story(page)).toContainText("I put my ear to the door.");
    await expect(story(page)).toContainText("The wheel of the mill stands still.");
  }
  chat.next(told("Two knocks answer."));
  // Odo's player alone is asked, and the roll itself brings on the next reply.
  await press(tom!.page, /^Roll$/);
  for (const { page } of players) await expect(story(page)).toContainText("Two knocks answer.");

  // One reloads and finds the same seat; one says something while their line is gone.
  await pia!.page.reload();
  await expect(pia!.page.getByText("You joined The Drowned Lanterns as Tamsin Reed")).toBeVisible();
  await ivo!.cut();
  // Said while the line is down, so these words must be kept on Ivo's page until it connects
  // again.
  await say(ivo!.page, "I whisper: who is there?");
  chat.next(told("Nobody answers Tamsin."));
  await say(pia!.page, "I knock back.");
  await expect(story(mara.page)).toContainText("Nobody answers Tamsin.");
  // Checked after a full turn has passed at the table, so the absence is not just a matter of
  // being early.
  await expect(story(mara.page)).not.toContainText("who is there");
  ivo!.mend();
  // Ivo must catch up on what he missed, and the others must receive what he said meanwhile.
  for (const { page } of players) {
    await expect(story(page)).toContainText("I whisper: who is there?");
    await expect(story(page)).toContainText("Nobody answers Tamsin.");
  }

  // The host's page is gone for a moment, and a guest goes on talking.
  await mara.page.goto("about:blank");
  await expect(tom!.page.getByText("Lost the host…", { exact: true })).toBeVisible();
  // Said with no host to receive it, so the words must outlast the host's return.
  await say(tom!.page, "I light the lantern.");
  await mara.page.goto(`${game.url}/#/story`);
  await expect(mara.page.locator("#boot")).toBeHidden();
  await wholeGame(mara.page);
  // Nobody presses a button to host again: the table reopens by itself once the page has loaded.
  await expect(mara.page.getByText("Your table is open again")).toBeVisible();
  for (const { page } of players) {
    await expect(story(page)).toContainText("I light the lantern.");
  }

  await join(una!.page, code);
  await letIn(mara.page, "Una");
  await makeHero(una!.page, heroes.Una);
  chat.next(told("Serafine steps out of the rain."));
  await say(una!.page, "Am I late?");
  const all = [...players, una!];
  for (const { page } of all) {
    await expect(story(page)).toContainText("Serafine steps out of the rain.");
  }

  // Role and text are enough to compare the tales; other fields of a turn are left out.
  const tales = await Promise.all(
    all.map(({ page }) =>
      page.evaluate(() => window.TW.core!.get().saga.turns.map(({ role, text }) => [role, text])),
    ),
  );
  // The host's tale comes first in the list and is the measure for the rest, including Una, who
  // missed most of it.
  for (const tale of tales) expect(tale).toEqual(tales[0]);
  // The message that opened the adventure also has the player's role, and its `[START]` prefix
  // tells it apart from spoken words.
  const isSaid = ([role, text = ""]: string[]) => role === "player" && !text.startsWith("[START]");
  const lines = tales[0]!.filter(isSaid).map(([, text]) => text);
  // Sorted on both sides, since delayed words may take a later place. The comparison still catches
  // a line that was lost or sent twice.
  expect(lines.toSorted()).toEqual(
    [
      "Am I late?",
      "I knock back.",
      "I light the lantern.",
      "I put my ear to the door.",
      "I whisper: who is there?",
    ].toSorted(),
  );
  const secrets = await Promise.all(
    all.map(({ page }) => page.evaluate(() => JSON.stringify(window.TW.core!.get()))),
  );
  // The order is that of `all`, so Mara, the host, is the one with the secret anywhere in her
  // state.
  expect(secrets.map((text) => text.includes(SECRET))).toEqual([true, false, false, false, false]);

  await press(tom!.page, /^At The Drowned/);
  await press(tom!.page, "Leave");
  await expect(tom!.page.getByText("You left the table. Your own campaign is back.")).toBeVisible();
  // Leaving must bring back Tom's own campaign, not merely close the shared one.
  expect(await tom!.page.evaluate(() => window.TW.core!.get().campaign.name)).not.toContain(
    "Drowned",
  );
  for (const { page } of all) await page.context().close();
});

test("without a server two windows of one browser play together", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  // The demo provider is set before hosting, so that replies come without a Game Master on a
  // server.
  await page.evaluate(() => window.TW.prefs?.set({ ai: { provider: "demo" } }));
  // A page of the same context shares the browser's storage with the first, which is what
  // separates this case from the friends above.
  const guest = await page.context().newPage();
  await play(guest);
  const code = await hostGame(page);
  await press(page, "Done");
  await join(guest, code);
  await expect(page.getByText("wants to join")).toBeVisible();
  expect(await accessFaults(page)).toEqual([]);
  // The guest gave no name and has no account, so the table shows the suggested one.
  await letIn(page, "A friend");
  await makeHero(guest, "Odo Brask");
  await guest.evaluate(() => window.TW.go?.("story"));
  await say(guest, "I look around.");
  await expect(story(page)).toContainText("I look around.");
  // One reply opened the adventure and the second answers the guest; both must be complete before
  // the host speaks.
  await expect(guest.locator(".turn.reply:not(.live)")).toHaveCount(2);
  // The reply asks the guest to roll: the host's words wait for it.
  await say(page, "So do I.");
  await expect(page.getByText(/^Waiting · .*So do I\.$/)).toBeVisible();
  // Rolling settles what the reply asked for and releases the host's waiting words.
  await press(guest, /^Roll$/);
  await expect(story(guest)).toContainText("So do I.");
  // What the host's app alone may change stands there as it is, whatever a guest picks.
  await guest.evaluate(() => window.TW.go?.("settings"));
  await guest.getByRole("tab", { name: "This campaign" }).click();
  const sharing = guest.getByLabel("XP distribution");
  await sharing.selectOption("full");
  // The choice falls back to the campaign's own value. The assertion retries, so a brief show of
  // the picked one does not fail it.
  await expect(sharing).toHaveValue("split");
});
