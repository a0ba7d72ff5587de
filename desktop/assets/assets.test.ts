/*
 * Checks the asset answers and the picture store against real files in a test folder. The page
 * folder holds what was shipped and the pack folder what was downloaded, and `beforeEach` fills
 * both before each test.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeEach, expect, test } from "vitest";
import { testFolder } from "../testing";
import { answerAsset } from "./answer";
import { missingAppearanceAssets, saveAppearanceAsset } from "./studio-pictures";

const home = testFolder();
const page = (): string => join(home.path, "app");
const pack = (): string => join(home.path, "packs");
/**
 * The least that the store accepts: 16 bytes, with RIFF at 0 and WEBP at 8.
 */
const webp = (size = 16): Buffer => {
  const bytes = Buffer.alloc(size);
  bytes.write("RIFF");
  bytes.write("WEBP", 8);
  return bytes;
};

beforeEach(() => {
  for (const folder of ["vendor/speech", "art/appearance"]) {
    mkdirSync(join(page(), folder), { recursive: true });
  }
  // Lies one step above `vendor`, where an escaping address would find it.
  writeFileSync(join(page(), "secret.txt"), "saves");
  writeFileSync(join(page(), "vendor", "speech", "run time.WASM"), "model");
  writeFileSync(join(page(), "art", "appearance", "both.webp"), "shipped");
  // The same name has different content in each folder, so the answer shows that the shipped one
  // wins.
  saveAppearanceAsset("both.webp", webp(), pack());
  // `Buffer.alloc` takes no shared pool memory, so `.buffer` is just these 20 bytes.
  saveAppearanceAsset("new.webp", new Uint8Array(webp(20).buffer), pack());
});

// `%ff` is no valid UTF-8, so decoding it throws and gives the 500.
test.each([
  ["twasset://app/speech/run%20time.WASM", 200, "model"],
  ["twasset://appearance/both.webp", 200, "shipped"],
  ["twasset://appearance/new.webp", 200, /^RIFF/],
  ["twasset://app/", 404, "Not found"],
  ["twasset://app/speech", 404, "Not found"],
  ["twasset://app/%2e%2e%2fsecret.txt", 404, "Not found"],
  ["twasset://other/speech/run%20time.WASM", 404, "Not found"],
  ["twasset://appearance/new.webp?x", 404, "Not found"],
  ["twasset://appearance/..%2fsecret.txt", 404, "Not found"],
  ["twasset://app/%ff", 500, "Error"],
])("%s is answered %i", async (address, status, text) => {
  const answer = answerAsset(address, page(), pack());
  expect([answer.status, answer.headers.get("access-control-allow-origin")]).toEqual([status, "*"]);
  expect(await answer.text()).toMatch(text);
});

test.each([
  ["../new.webp", webp(), "Not a studio picture name"],
  ["a.webp", webp(15), "Not a studio picture"],
  ["a.webp", webp(4 * 1024 * 1024 + 1), "Not a studio picture"],
  ["a.webp", Buffer.from("\x89PNG and what follows it"), "Not a WebP picture"],
])("%s is refused: %s", (name, bytes, why) => {
  expect(() => saveAppearanceAsset(name, bytes, pack())).toThrow(why);
});

test("only pictures that are nowhere are missing", () => {
  // `far.png` fails the name pattern and 7 is no string, so neither is reported.
  const names = ["both.webp", "new.webp", "far.webp", "far.png", 7];
  expect(missingAppearanceAssets(names, page(), pack())).toEqual(["far.webp"]);
});
