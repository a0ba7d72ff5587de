/*
 * Plays one spoken exchange in the browser: a sound file takes the microphone's place, its
 * sentence must appear as the player's words, and a narration must then finish. The model files
 * and the sound are written while the module loads, because the browser's launch options need
 * their paths before any test runs.
 */
import { execFileSync } from "node:child_process";
import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect } from "@playwright/test";
import config from "../../playwright.config";
import { hearingFiles, humming, SENTENCE, voiceFiles, writeModel } from "../fixtures/tiny-models";
import { test } from "./game";
import { openStory, play } from "./playing";

/* The real libraries, with models that are tiny. */

const modelFolder = mkdtempSync(join(tmpdir(), "lanternfall-models-"));
writeModel(join(modelFolder, "kokoro/model"), voiceFiles());
writeModel(join(modelFolder, "whisper/whisper-base.en"), hearingFiles());
const said = join(modelFolder, "said.wav");
writeFileSync(said, humming(2, 30));

test.use({
  settings: { modelFolder },
  launchOptions: {
    ...config.use?.launchOptions,
    args: [
      "--use-fake-device-for-media-stream",
      "--use-fake-ui-for-media-stream",
      `--use-file-for-fake-audio-capture=${said}`,
    ],
  },
});

// Nobody else needs their libraries: they are installed and built here.
test.beforeAll(() => {
  test.setTimeout(300_000);
  // The child process ends with 1 when buildVoices gives nothing truthy, and execFileSync throws
  // on that, so a failed build ends the run before the test starts.
  const build = 'import("./scripts/steps.mjs").then((s) => process.exit(s.buildVoices() ? 0 : 1))';
  execFileSync(process.execPath, ["-e", build], { stdio: "inherit" });
});

test("the player is understood and answered on this device alone", async ({ page, game }) => {
  // Several times as long as on a machine that does nothing else.
  test.setTimeout(240_000);
  const strangers: string[] = [];
  page.context().on("request", (request) => {
    // A blob's address has the page's own origin behind "blob:"; with the prefix left on,
    // startsWith would fail and the page's own blobs would count as strangers.
    const address = request.url().replace(/^blob:/, "");
    if (!address.startsWith(game.url)) strangers.push(address);
  });
  await page.addInitScript(() => {
    Object.assign(window, { TW_VOICE_MODEL: true, TW_WHISPER: true });
  });
  await play(page);
  await openStory(page);
  expect(await page.evaluate(() => window.crossOriginIsolated)).toBe(true);
  await page.evaluate(() => window.TW.prefs?.set({ readAloud: false }));

  await page.locator(".talk").click();
  await expect(page.getByText(`You said: “${SENTENCE}”`)).toBeVisible({ timeout: 90_000 });
  await expect(page.getByRole("article").filter({ hasText: SENTENCE })).toBeVisible();
  const narration = () => page.evaluate(() => window.TW.neuralVoice?.lastTiming);
  const heard = { mode: "stream", status: "finished" };
  await expect.poll(narration, { timeout: 90_000 }).toMatchObject(heard);
  expect(await page.evaluate(() => window.TW.neuralVoice?.device)).toBe("wasm");
  // Compared last, so that the requests made for hearing and for speaking are both in the list.
  expect(strangers).toEqual([]);
});
