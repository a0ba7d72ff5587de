/*
 * Runs the desktop program as a process, joins pages in Chromium to it, and checks what reaches
 * the player's folders. The fixtures build on one another: `home` is a temporary folder, `program`
 * runs in it, and `openWindow` opens a page for whichever program it is given. Tests that restart
 * or configure the program call `startProgram` themselves and must also end it. `ask` waits for an
 * answer, `order` does not, so its effects are polled for, often in `shown`, the list of what the
 * program did to its surroundings. The last test packs the program and looks inside.
 */
import { spawnSync } from "node:child_process";
import { once } from "node:events";
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { Worker } from "node:worker_threads";
import { test as base, chromium, expect, type Page } from "@playwright/test";
import type { Diagnostics, UpdateState } from "../../page/campaign/neighbours/desktop/records";
import { bringBridge, type Program, startProgram, startSecond } from "../desktop/program";
import { storyTurns } from "../fixtures/story";
import { voiceFiles, writeModel } from "../fixtures/tiny-models";
import { accessFaults, bringChecker } from "./accessibility";
import { declineWizard, openStory, wholeGame } from "./playing";

declare global {
  interface Window {
    /** Every question that held the page up. */
    askedOfDesktop: string[];
  }
}

interface Desktop {
  /** The player's folders. */
  home: string;
  program: Program;
  openWindow(program: Program): Promise<Page>;
}

const test = base.extend<Desktop>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names of what is used.
  home: async ({}, use) => {
    const home = mkdtempSync(join(tmpdir(), "lanternfall-"));
    await use(home);
    rmSync(home, { recursive: true, force: true });
  },
  program: async ({ home }, use) => {
    const program = await startProgram(home);
    await use(program);
    // Ends the program in whatever state the test left it; for a process that has already exited
    // this does nothing.
    program.process.kill("SIGKILL");
  },
  openWindow: async ({ launchOptions }, use) => {
    // As the desktop's own window does, pages from disk may read the files beside them.
    const args = ["--allow-file-access-from-files"];
    const browser = await chromium.launch({ ...launchOptions, args });
    // Shared by all pages of a test and compared only after its body, so an uncaught error or a
    // line of `console.error` at any moment fails the test.
    const faults: string[] = [];
    await use(async (program) => {
      // A new context starts with empty browser storage, so a campaign seen in a second window
      // must have come from the program's files.
      const context = await browser.newContext({ reducedMotion: "reduce" });
      await bringBridge(context, program);
      const page = await context.newPage();
      await bringChecker(page);
      page.on("pageerror", ({ message }) => faults.push(message));
      page.on("console", (line) => line.type() === "error" && faults.push(line.text()));
      await page.goto(program.address);
      await expect(page.locator("#boot")).toBeHidden();
      await wholeGame(page);
      return page;
    });
    expect(faults).toEqual([]);
    await browser.close();
  },
});

const OLD_TURNS = 1200;

const saves = (home: string, ...names: string[]): string =>
  join(home, "documents", "Talewright", ...names);

const say = async (page: Page, words: string): Promise<void> => {
  await page.getByPlaceholder(/^What do you do/).fill(words);
  await page.getByRole("button", { name: "Send", exact: true }).click();
  await expect(page.locator("#view")).toContainText(words);
  // The words appear before the reply is complete; waiting for `busy` to end keeps the next step
  // from running into it.
  await page.waitForFunction(() => !window.TW.gm?.busy);
};

/** What the page does when its window closes, before it is gone. */
async function close(page: Page): Promise<void> {
  // Sent by hand, so that the page's listeners have run before the page is closed.
  await page.evaluate(() => dispatchEvent(new Event("pagehide")));
  await page.close();
}

test("play, quit, start again, go on: with files that a player can keep", async ({
  home,
  openWindow,
}) => {
  const first = await startProgram(home);
  const page = await openWindow(first);
  await declineWizard(page);
  await openStory(page);
  await say(page, "I light the lantern.");
  const asked = await page.evaluate(async () => {
    const { core, render } = window.TW;
    // Writes what is still pending, so that it is not counted among the questions of the drawing
    // or of the step.
    core!.flushSave();
    // Emptied in place, because whoever adds to the list may hold this same array.
    window.askedOfDesktop.length = 0;
    render!();
    // A copy, since the list itself goes on filling during the step below.
    const drawing = [...window.askedOfDesktop];
    core!.commit("A coin", ({ meta }) => {
      meta.situation = "A coin lies on the table.";
    });
    core!.flushSave();
    return { drawing, step: window.askedOfDesktop };
  });
  expect(asked).toEqual({
    drawing: [],
    step: [
      "storage.setItem talewright.campaign.my-first-campaign.v1",
      "storage.setItem talewright.library.v1",
    ],
  });
  // Years of play: the oldest turns leave the save for files of their own.
  await page.evaluate(async (turns) => {
    // The old turns go in front of those just played, and `summarizedUpTo` marks exactly the added
    // ones, 1,200 of them, as summarised.
    window.TW.core!.commit("Years", ({ saga }) => {
      saga.turns.unshift(...turns);
      saga.summarizedUpTo = turns.length;
    });
    // Each call moves some turns out of the save; the loop ends with the first that reports
    // nothing more to move.
    while (await window.TW.chapters!.archive());
  }, storyTurns(OLD_TURNS));
  expect(page.workers()).toHaveLength(1);
  // Unlike the steps above, this one is not flushed: closing the page has to get it into the file
  // that is read below.
  await page.evaluate(() => {
    window.TW.core!.commit("The last step", ({ meta }) => {
      meta.situation = "The lantern burns.";
    });
  });
  await close(page);
  await first.quit();
  const today = new Date().toISOString().slice(0, 10);
  const name = "my-first-campaign.json";
  const saved = readFileSync(saves(home, "Campaigns", name), "utf8");
  expect(JSON.parse(saved).meta.situation).toBe("The lantern burns.");
  expect(readFileSync(saves(home, "Backups", today, name), "utf8")).toBe(saved);

  const chapters = "my-first-campaign-chapters";
  // Chapters have one backup folder for all days, whereas the campaign's own file is kept under
  // the day.
  const texts = readdirSync(saves(home, "Campaigns", chapters));
  expect(texts.length).toBeGreaterThan(0);
  expect(readdirSync(saves(home, "Backups", "chapters", chapters))).toEqual(texts);

  const second = await startProgram(home);
  const again = await openWindow(second);
  await again.getByLabel("Screens").getByRole("button", { name: "Story" }).click();
  await expect(again.locator("#view")).toContainText("I light the lantern.");
  await say(again, "I go on.");
  // Besides the headings, this visits the screens for the sake of `faults`: an error on one of
  // them fails the test at its end.
  for (const name of ["Map", "Settings", "Combat", "Hub"]) {
    await again.getByLabel("Screens").getByRole("button", { name, exact: true }).click();
    await expect(again.locator("#view h1").first()).toBeVisible();
  }
  const told = await again.evaluate(async () => {
    const { core, chapters } = window.TW;
    // `fullTurns` brings the archived turns back together with those in the save: 1,200 old ones
    // and what was played here.
    return (await chapters!.fullTurns(core!.get())).length;
  });
  expect(told).toBeGreaterThan(OLD_TURNS);
  second.order("press", "Back up now");
  // Searched as text, because the message may lie at any depth of what was shown.
  await expect.poll(() => JSON.stringify(second.shown)).toContain('"message":"Backup saved"');
  await close(again);
  await second.quit();
});

test("killed while it writes, the program leaves every save whole", async ({ home }) => {
  const key = "talewright.campaign.road.v1";
  const size = 5_000_000;
  const first = await startProgram(home);
  await first.ask("storage.setItem", [key, "0".repeat(size)]);
  await first.quit();
  for (let round = 0; round < 8; round++) {
    const { ask, order, process } = await startProgram(home);
    const text = String((await ask("storage.getItem", [key])).answer);
    // A text that was cut short fails by its length, and one that mixes two writes fails by its
    // content: half zeros and half ones is long enough but is not its first character repeated.
    expect([text.length, text === text.charAt(0).repeat(size)]).toEqual([size, true]);
    order("toil", "storage.setItem", key, size);
    // The kill comes after 100 ms in the first round and 275 ms in the last, so it strikes at
    // eight different moments.
    await new Promise((pause) => setTimeout(pause, 100 + 25 * round));
    process.kill("SIGKILL");
    // The next round starts a program in the same folder, so this one must be gone first. The exit
    // is reported in a later turn of the event loop, so listening after the kill does not miss it.
    await once(process, "exit");
  }
});

test("only the program's own page is answered, and the window shows no other", async ({
  home,
  program,
}) => {
  const { ask, order, shown, address } = program;
  await ask("storage.setItem", ["talewright.save.v1", "secret"]);
  await ask("cloudToken.set", ["secret"]);
  const dropped = pathToFileURL(join(home, "dropped.html")).href;
  // A file from disk, a foreign site, no address at all, and the program's own address with an
  // ending added, which a mere comparison of beginnings would let through.
  for (const page of [dropped, "https://example.org/", "", `${address}.html`]) {
    const answers = await Promise.all([
      ask("storage.getItem", ["talewright.save.v1"], page),
      ask("storage.setItem", ["talewright.save.v1", "gone"], page),
      ask("cloudToken.get", [], page),
      ask("diagnostics", [], page),
      ask("graphics.setDisabled", [true], page),
    ]);
    // A refusal has the form that each call's answer has anyway, such as false or an empty string;
    // only the graphics setting fails with a message.
    expect(answers).toEqual([
      { answer: "\0TW_READ_ERROR:refused" },
      { answer: false },
      { answer: "" },
      { answer: {} },
      { message: "Invalid graphics setting" },
    ]);
  }
  // The part after `#` is the page's own route and must not count against it. The value read next
  // also shows that "gone" was never written.
  const read = (name: string, ...given: unknown[]) => ask(name, given, `${address}#/story`);
  expect(await read("storage.getItem", "talewright.save.v1")).toEqual({ answer: "secret" });
  expect(await read("cloudToken.get")).toEqual({ answer: "secret" });
  // The token may be in the file, but not as readable text.
  expect(readFileSync(join(home, "userData", "account.json"), "utf8")).not.toContain("secret");

  shown.length = 0;
  for (const url of [dropped, "HTTPS://example.org/", `${address}#/map`]) order("go", url);
  for (const url of ["file:///etc/passwd", "https://example.org/a"]) order("open", url);
  const deny = { name: "opened", given: [{ action: "deny" }] };
  const outside = (url: string) => ({ name: "openExternal", given: [url] });
  const prevented = { name: "prevented", given: [] };
  // The dropped file is only prevented; the foreign site is prevented and handed to the browser;
  // the program's own address leaves no trace. Of the two windows asked for, both are denied, but
  // only the https address is opened outside.
  const all = [prevented, prevented, outside("HTTPS://example.org/"), deny];
  await expect.poll(() => shown).toEqual([...all, outside("https://example.org/a"), deny]);
});

test("a second copy writes nothing, and a store that only pretends keeps no token", async ({
  home,
}) => {
  const program = await startProgram(home, { DESKTOP_NO_CIPHER: "1" });
  expect(await program.ask("cloudToken.set", ["secret"])).toEqual({ answer: false });
  const log = join(home, "userData", "runtime-diagnostics.json");
  const before = [readFileSync(log, "utf8"), readdirSync(home, { recursive: true })];
  // Removed after the listing was taken: were the second copy to make a backup, the folder would
  // be back and the comparison below would fail.
  rmSync(saves(home, "Backups"), { recursive: true });
  await startSecond(home);
  const after = readdirSync(home, { recursive: true });
  expect(readFileSync(log, "utf8")).toBe(before[0]);
  expect(after).toEqual([...before[1]!].filter((name) => !name.includes("Backups")));
  await program.quit();
});

test("a page that crashed is told of, and noted for the next report", async ({ home, program }) => {
  // Listening starts before the order, so that a quick exit is not missed.
  const gone = once(program.process, "exit");
  program.order("crash", { reason: "oom", exitCode: 5 });
  // The stand-in's player closes the program.
  expect(await gone).toEqual([0, null]);
  const box = program.shown.find(({ name }) => name === "showMessageBox");
  expect(box?.given).toMatchObject([{ buttons: ["Reopen campaign", "Close"], cancelId: 1 }]);
  const again = await startProgram(home);
  const { answer } = await again.ask("diagnostics");
  // The record outlives the program: the first three events belong to the session that crashed and
  // was still closed in order, the fourth to the new start.
  const kinds = (answer as Diagnostics).events.map(({ kind, reason }) => [kind, reason]);
  expect(kinds).toEqual([
    ["session-start", undefined],
    ["renderer-process-gone", "oom"],
    ["session-closed", undefined],
    ["session-start", undefined],
  ]);
  await again.quit();
});

test("a process of its own reads the reply aloud", async ({ home, openWindow }) => {
  const model = join(home, "kokoro/model");
  writeModel(model, voiceFiles());
  const program = await startProgram(home, { DESKTOP_MODEL: model });
  const page = await openWindow(program);
  // Set before the story opens and the first reply arrives, so that this reply can already be read
  // by the model.
  await page.evaluate(() => Object.assign(window, { TW_VOICE_MODEL: true }));
  await declineWizard(page);
  await openStory(page);
  await say(page, "I listen at the door.");
  const narration = () => page.evaluate(() => window.TW.neuralVoice?.lastTiming);
  await expect.poll(narration).toMatchObject({ mode: "stream", status: "finished" });
  expect(await page.evaluate(() => window.TW.neuralVoice?.device)).toBe("native-cpu");
  const voice = async () => ((await program.ask("diagnostics")).answer as Diagnostics).voice;
  // Zero failures rule out that the reading succeeded only after the voice had broken down and
  // been started again.
  expect(await voice()).toMatchObject({ running: true, lastFailure: "", failures: 0 });
  await program.quit();
});

test("an installed program puts its update in place, after a backup", async ({ home }) => {
  const { ask, order, shown, process } = await startProgram(home, { DESKTOP_PACKAGED: "1" });
  order("update", "update-downloaded", { version: "3" });
  await expect
    .poll(() => ask("update.state"))
    .toEqual({ answer: { state: "ready", version: "3" } });
  // Gives the backup something to hold. No campaign was saved here, so `settings.json` is the only
  // file expected in it.
  await ask("storage.setItem", ["talewright.prefs.v1", "{}"]);
  await ask("update.install");
  await expect.poll(() => shown.at(-1)?.name).toBe("quitAndInstall");
  const settings = { autoDownload: true, autoInstallOnAppQuit: true, allowDowngrade: false };
  expect(shown.at(-1)?.given).toMatchObject([true, true, settings]);
  const [today = ""] = readdirSync(saves(home, "Backups"));
  expect(readdirSync(saves(home, "Backups", today))).toEqual(["settings.json"]);
  // The test started this program itself, so no fixture ends it.
  process.kill("SIGKILL");
});

test("an update waits for its player, and no move begins while it takes over", async ({
  program,
  openWindow,
}) => {
  const page = await openWindow(program);
  await declineWizard(page);
  await openStory(page);
  const tell = (update: UpdateState) => program.order("tell", "update.onChange", update);
  const bar = page.locator("#update-bar");
  // In units of 1,048,576 bytes these are 48.0, 12.3 and 3.2. The remaining 37,434,163 bytes would
  // take about 11 seconds, which the bar gives as about 10.
  const sizes = { total: 50_331_648, transferred: 12_897_485, speed: 3_355_443 };
  tell({ state: "downloading", percent: 26, ...sizes });
  await expect(bar).toContainText("12.3 MB of 48.0 MB · 3.2 MB/s · about 10 s left");
  tell({ state: "ready", version: "3" });
  await expect(bar).toContainText("Update ready");
  expect(await accessFaults(page)).toEqual([]);
  await bar.getByRole("button", { name: "Restart to update" }).click();
  tell({ state: "downloading", percent: 5, catchingUp: true, ...sizes });
  await expect(bar).toContainText("Getting the newest version");
  const turns = () => page.evaluate(() => window.TW.core!.get().saga.turns.length);
  const before = await turns();
  const words = page.getByPlaceholder(/^What do you do/);
  await words.fill("I draw my sword.");
  await page.getByRole("button", { name: "Send", exact: true }).click();
  await expect(page.locator("#view")).toContainText("about to restart with its update");
  // A refused move costs the player nothing: no turn was added, and the words are still in the
  // box.
  expect([await turns(), await words.inputValue()]).toEqual([before, "I draw my sword."]);

  tell({ state: "installing", version: "3" });
  await expect(page.getByRole("alertdialog")).toContainText("Installing the update");
  expect(await accessFaults(page)).toEqual([]);
  // While the installer is at work, the dialog must not be dismissed.
  await page.keyboard.press("Escape");
  await expect(page.getByRole("alertdialog")).toBeVisible();
  // The installer could not start.
  tell({ state: "ready", version: "3", catchingUp: false });
  await bar.getByRole("button", { name: "Later" }).click();
  await expect(bar).toBeHidden();
  // The same words are sent once more and now accepted, so the block ended together with the
  // update's attempt.
  await say(page, "I draw my sword.");
});

test("the packed program holds what it needs and nothing else", async ({ home }) => {
  const platform = join(home, "platform");
  mkdirSync(platform);
  // Empty files are enough, because the packed program is never started, only its archive is
  // opened.
  for (const name of ["electron", "LICENSE", "LICENSES.chromium.html", "version"]) {
    writeFileSync(join(platform, name), "");
  }
  const settings = [`-c.electronDist=${platform}`, `-c.directories.output=${home}`];
  // Resolves from the desktop's own folder, so the builder and the archive tool are those that
  // `desktop/package.json` depends on.
  const desktop = createRequire(resolve("desktop/package.json"));
  const builder = join(desktop.resolve("electron-builder/package.json"), "..", "cli.js");
  const run = spawnSync(process.execPath, [builder, "--linux", "dir", ...settings], {
    cwd: "desktop",
    encoding: "utf8",
  });
  // The second argument puts the builder's whole output into the message when packing fails.
  expect(run.status, run.stdout + run.stderr).toBe(0);
  const archive = join(home, "linux-unpacked", "resources", "app.asar");
  const { extractAll, listPackage } = desktop("@electron/asar");
  const names: string[] = listPackage(archive).map((name: string) => name.replaceAll("\\", "/"));
  const needed = ["package.json", "dist/main.cjs", "dist/bridge.cjs", "dist/app/index.html"];
  expect(names).toEqual(expect.arrayContaining(needed.map((name) => `/${name}`)));
  expect(names).toContain("/node_modules/electron-updater/package.json");
  expect(names.filter((name) => /\.(ts|map|br)$|node_modules\/electron\//.test(name))).toEqual([]);
  // Libraries in these two formats belong to Windows and macOS and would be dead weight in a Linux
  // package.
  expect(names.filter((name) => /onnxruntime.*\.(dll|dylib)$/.test(name))).toEqual([]);

  const unpacked = join(home, "unpacked");
  extractAll(archive, unpacked);
  const modelRoot = join(home, "kokoro/model");
  writeModel(modelRoot, voiceFiles());
  // Started from the unpacked archive, the worker has to find its packages among what was packed.
  const narrator = new Worker(join(unpacked, "dist/narrator.cjs"), { workerData: { modelRoot } });
  narrator.postMessage({ id: 1, type: "load" });
  // `once` resolves to the list of the event's arguments, hence the array around the one message.
  // The answer cannot arrive before the listener is set, as both happen in the same turn.
  expect(await once(narrator, "message")).toEqual([{ id: 1, ok: true, device: "native-cpu" }]);
  await narrator.terminate();
});
