/*
 * Runs `createUpdates` against a fake updater and a fake clock, and checks in order what the page
 * is told. `begin` sets the scene: an event emitter plays the updater, `server` decides what a
 * check finds, and `told` gathers the page's states and the backups in one list, so that their
 * order can be compared. The tests press restart or send the updater's events, move the clock,
 * then read `told` and the calls of the mocks.
 */
import { EventEmitter } from "node:events";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { UpdateState } from "../../page/campaign/neighbours/desktop/records";
import { createUpdates, type Updater } from "./updates";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** An updater that finds `newest`; each state the page was told is a word of `told`. */
function begin() {
  const events = new EventEmitter();
  const server = { newest: "", isDown: false, isSilent: false };
  const checkForUpdates = vi.fn(async () => {
    // This promise never settles, so an installation can begin only when the wait inside `install`
    // runs out.
    if (server.isSilent) await new Promise(() => {});
    if (server.isDown) throw new Error("no line");
    return { updateInfo: { version: server.newest } };
  });
  const quitAndInstall = vi.fn();
  const told: string[] = [];
  const send = ({ state, version = "", catchingUp }: UpdateState) =>
    void told.push(`${state} ${version}${catchingUp ? " restarting" : ""}`);
  const backup = vi.fn(() => void told.push("backup"));
  const updater = Object.assign(events, { checkForUpdates, quitAndInstall }) as unknown as Updater;
  const updates = createUpdates({ updater, send, backup, installDelay: 2500 });
  const tell = (name: string, news?: unknown) => void events.emit(name, news);
  // Leaves the version ready to install. The server then offers this same version, so a later
  // check finds nothing newer than what is in hand.
  const download = (version: string) => {
    tell("update-available", { version });
    tell("update-downloaded", { version });
    server.newest = version;
  };
  return { updates, server, tell, download, told, checkForUpdates, quitAndInstall };
}

const failure = new Error("broken off");
/**
 * The backup must come before the page is told of the installation. The 2 is carried over from the
 * ready state, since that last change names no version.
 */
const COVERED = ["backup", "installing 2"];

test.each<[string, (game: ReturnType<typeof begin>) => unknown, string[]]>([
  ["nothing newer", ({ updates }) => updates.install(), ["ready 2 restarting", ...COVERED]],
  [
    "a server that is down",
    ({ updates, server }) => {
      server.isDown = true;
      return updates.install();
    },
    ["ready 2 restarting", ...COVERED],
  ],
  [
    "a server that never answers",
    async ({ updates, server, told }) => {
      server.isSilent = true;
      void updates.install();
      // The default wait is 20 seconds: after 19 nothing has moved, and one second more begins the
      // installation.
      await vi.advanceTimersByTimeAsync(19 * SECOND);
      expect(told).toEqual(["ready 2 restarting"]);
      await vi.advanceTimersByTimeAsync(SECOND);
    },
    ["ready 2 restarting", ...COVERED],
  ],
  [
    "a newer version, which takes minutes",
    async ({ updates, server, tell }) => {
      server.newest = "3";
      await updates.install();
      tell("update-available", { version: "3" });
      // The wait runs out within these minutes, but its timer finds a download running and leaves
      // it alone. The end of the download begins the installation.
      await vi.advanceTimersByTimeAsync(5 * MINUTE);
      tell("update-downloaded", { version: "3" });
    },
    [
      "ready 2 restarting",
      "downloading 3 restarting",
      "ready 3 restarting",
      "backup",
      "installing 3",
    ],
  ],
  [
    "the same version found once more",
    async ({ updates, tell }) => {
      await updates.install();
      tell("update-available", { version: "2" });
      tell("update-downloaded", { version: "2" });
    },
    ["ready 2 restarting", ...COVERED],
  ],
  [
    "two presses",
    ({ updates }) => Promise.all([updates.install(), updates.install()]),
    ["ready 2 restarting", ...COVERED],
  ],
])("restart with %s installs once", async (_case, act, expected) => {
  const game = begin();
  game.download("2");
  game.told.length = 0;
  await act(game);
  expect(game.told).toEqual(expected);
  expect(game.quitAndInstall).not.toHaveBeenCalled();
  // `installDelay` is 2500 ms, so the updater isn't called until the page has had that long to
  // tell of the installation.
  await vi.advanceTimersByTimeAsync(2500);
  expect(game.quitAndInstall.mock.calls).toEqual([[true, true]]);
});

test.each([
  ["throws", true],
  ["tells of it", false],
])("an installer that can't start and %s gives the window back", async (_how, throws) => {
  const { updates, download, told, tell, quitAndInstall } = begin();
  download("2");
  // Only the first try fails. A throw is caught in `handOver`, while an event reaches the "error"
  // listener; both must lead back to the ready state, or the second `install` would return at
  // once.
  quitAndInstall.mockImplementationOnce(() => {
    if (throws) throw failure;
    tell("error", failure);
  });
  await updates.install();
  await vi.advanceTimersByTimeAsync(2500);
  expect(told.at(-1)).toBe("ready 2");
  await updates.install();
  await vi.advanceTimersByTimeAsync(2500);
  expect(quitAndInstall).toHaveBeenCalledTimes(2);
});

test("a failed download falls back to what waits, and is tried again three times", async () => {
  const { updates, server, tell, download, told, checkForUpdates } = begin();
  tell("update-available", { version: "2" });
  tell("download-progress", {
    percent: 41.6,
    transferred: 5,
    total: 12,
    bytesPerSecond: Number.NaN,
  });
  expect(updates.state()).toMatchObject({ percent: 42, transferred: 5, total: 12, speed: 0 });
  server.isDown = true;
  tell("error", failure);
  expect(told.at(-1)).toBe("idle 2");
  const tries = async (minutes: number) => {
    await vi.advanceTimersByTimeAsync(minutes * MINUTE);
    return checkForUpdates.mock.calls.length;
  };
  // The retries come after 1, 5 and 15 minutes; with no fourth pause in the list, ten hours more
  // add no check.
  expect([await tries(1), await tries(5), await tries(15), await tries(600)]).toEqual([1, 2, 3, 3]);

  download("3");
  tell("update-available", { version: "3" });
  expect(told.at(-1)).toBe("ready 3");
  tell("update-available", { version: "4" });
  // Version 3 still waits to be installed, so the page returns to it. Its download had set the
  // count of tries back to 0, so the next retry comes after one minute again.
  tell("error", failure);
  expect(told.slice(-2)).toEqual(["downloading 4", "ready 3"]);
  expect(await tries(1)).toBe(4);
});

test("nothing is checked while a download runs, nor installed before one is there", async () => {
  const { updates, tell, told, checkForUpdates } = begin();
  await updates.install();
  tell("update-available", { version: "2" });
  await updates.check();
  await updates.install();
  expect([told, checkForUpdates.mock.calls.length]).toEqual([["downloading 2"], 0]);
});
