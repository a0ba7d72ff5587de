/*
 * Tests the parts that keep private data private and record trouble: path shortening, the event
 * log, the graphics switch and the encrypted stores. They work on real files in one test folder,
 * each test under file names of its own. Creating an object a second time on the same file plays
 * the part of a restart, which is how the tests see what was truly written.
 */
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { testFolder } from "../testing";
import { createGraphicsSafety } from "./graphics-safety";
import { createRuntimeLog } from "./runtime-log";
import { type Cipher, keyFile, tokenFile } from "./secrets";
import { withoutFolders } from "./without-folders";

const user = testFolder();
const fileNamed = (name: string): string => join(user.path, name);

// A row with `undefined` takes the default `told = text`: the text must come through unchanged.
test.each([
  ["open C:\\Users\\John Smith\\Talewright\\a.json failed", "open …\\a.json failed"],
  ["rename 'C:\\Users\\Jo\\a.tmp' -> 'C:\\Users\\Jo\\a.json'", "rename '…\\a.tmp' -> '…\\a.json'"],
  ["at go (file:///C:/Users/John%20Smith/main.cjs:3:5)", "at go (file:///…/main.cjs:3:5)"],
  ["ENOENT: open '/home/john smith/x y/a.json'", "ENOENT: open '…/a.json'"],
  ["/Users/john/Library/log.txt is full", "…/log.txt is full"],
  ["D:\\O'Brien's Papers\\Talewright\\a.json is locked", "…\\a.json is locked"],
  ["D:\\O'Brien's Papers is gone", "… is gone"],
  ["The server http://example.org/a/b answered 500 at 10:45", undefined],
  ["No path: either/or, 3 / 4", undefined],
])("%s tells no name", (text, told = text) => {
  // The named folder holds apostrophes, at which the general pattern stops, so it is found only by
  // being listed. The empty entry must be ignored, or it would match at every place in the text.
  expect(withoutFolders(text, ["D:\\O'Brien's Papers", ""])).toBe(told);
});

test("the log is kept across runs, and tells of one that broke off", () => {
  const file = fileNamed("private/log.json");
  // Opens the file anew on each call, so it shows what was saved and not what `first` or `second`
  // has in memory.
  const kinds = () =>
    createRuntimeLog(file)
      .read()
      .events.map(({ kind }) => kind);
  const first = createRuntimeLog(file);
  first.start();
  first.note("child-process-gone", { type: "GPU", reason: "oom", exitCode: 0, name: undefined });
  // Event 0 is the session start. The exit code 0 is kept, as text, because only null and
  // undefined are left out.
  expect(first.read().events[1]).toEqual({
    at: expect.stringMatching(/^\d{4}-.*\.\d{3}Z$/),
    kind: "child-process-gone",
    type: "GPU",
    reason: "oom",
    exitCode: "0",
  });
  // `first` was never closed, so this start reports a broken session. `second` is closed, so the
  // third start reports none.
  const second = createRuntimeLog(file);
  second.start();
  second.close();
  createRuntimeLog(file).start();
  expect(kinds()).toEqual([
    "session-start",
    "child-process-gone",
    "previous-session-ended-without-clean-shutdown",
    "session-start",
    "session-closed",
    "session-start",
  ]);
  // More than fits in each direction: of 40 events the last 30 stay, 100 characters of kind become
  // 80, and 300 of reason become 240.
  for (let count = 0; count < 40; count++) second.note("x".repeat(100), "y".repeat(300));
  const { events } = createRuntimeLog(file).read();
  expect([events.length, events[0]?.kind.length, events[0]?.reason?.length]).toEqual([30, 80, 240]);
});

test("graphics are turned off by a crash of their own, for the next start", () => {
  const file = fileNamed("graphics.json");
  const graphics = createGraphicsSafety(file);
  const off = { disabled: true, activeDisabled: false, restartRequired: true };
  // Neither a GPU process that was killed nor a crash of another process may turn the switch.
  expect(graphics.record({ type: "GPU", reason: "killed" }).disabled).toBe(false);
  expect(graphics.record({ type: "Utility", reason: "crashed" }).reason).toBe("");
  expect(graphics.record({ type: "GPU", reason: "crashed" })).toEqual({
    ...off,
    reason: "graphics-crash",
  });
  const next = createGraphicsSafety(file);
  expect(next.read()).toMatchObject({ activeDisabled: true, restartRequired: false });
  expect(next.set(false)).toMatchObject({ disabled: false, restartRequired: true });

  // The text "true" isn't the boolean, so acceleration stays on.
  writeFileSync(file, '{"disabled":"true"}');
  expect(createGraphicsSafety(file).read().disabled).toBe(false);
  // A folder in the place of the temporary file makes the write fail. `graphics` must then still
  // hold the value from the crash.
  mkdirSync(`${file}.tmp`);
  expect(() => graphics.set(false)).toThrow();
  expect(graphics.read().disabled).toBe(true);
});

test("token and keys are kept encrypted, or not at all", () => {
  let isAvailable = true;
  // Reversing is enough to show whether a text went through the cipher.
  const turned = (text: string): string => [...text].reverse().join("");
  const cipher: Cipher = {
    isAvailable: () => isAvailable,
    encrypt: (text) => Buffer.from(turned(text)),
    decrypt: (bytes) => turned(bytes.toString()),
  };
  const token = tokenFile(fileNamed("account.json"), cipher);
  const keys = keyFile(fileNamed("keys.json"), cipher);
  expect([token.get(), token.set(" secret "), token.get()]).toEqual(["", true, "secret"]);
  expect([keys.set("one", "k1"), keys.set("two", "k2"), keys.has("one")]).toEqual([
    true,
    true,
    true,
  ]);
  expect(readFileSync(fileNamed("account.json"), "utf8")).not.toContain("secret");

  isAvailable = false;
  // Without encryption a new token is refused, yet the old one stays and can be read.
  expect([token.set("other"), token.get(), keys.set("two", "k3")]).toEqual([
    false,
    "secret",
    false,
  ]);
  // Emptying works without encryption, since nothing has to be sealed, and leaves the other
  // service's key alone.
  expect([
    token.set(""),
    token.get(),
    keys.set("one", ""),
    keys.has("one"),
    keys.has("two"),
  ]).toEqual([true, "", true, false, true]);
  // A record not marked as encrypted gives no token, whatever its `v` holds.
  writeFileSync(fileNamed("account.json"), '{"enc":false,"v":"c2VjcmV0"}');
  expect(token.get()).toBe("");
});
