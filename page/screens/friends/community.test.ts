// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { prefs } from "../../campaign/saves/preferences";
import "../../kit/ui";
import { cloud } from "../../online/cloud";
import { core } from "../../rules/core";
import { TW } from "../../tw";

/**
 * Stands in for the game master's `send`, so the first test can see that a counted message is
 * still passed on.
 */
const send = vi.fn();
TW.gm = { send, cleanSaved: (state: unknown) => state, onChange: () => {} } as never;

const call = vi.spyOn(cloud, "call");
vi.spyOn(cloud, "signedIn").mockReturnValue(true);
vi.spyOn(cloud, "server").mockReturnValue("https://game.example");

/**
 * Loaded here and not with the imports at the top, which run before any other line: these modules
 * have to find `TW.gm` and the spies on `cloud` already in place.
 */
const { playtime } = await import("../../online/playtime");
const { friends } = await import("../../online/friends");
// Loads the folder's index for its effects alone; through it `friends.offerInvites` is set.
await import(".");

beforeEach(() => {
  insertDisk();
  core.load();
  // Only `call` is reset, so each test gives its own answers.
  call.mockReset();
  document.body.replaceChildren();
});

test("messages are counted until the server has heard of them; who is away isn't heard", async () => {
  // The first beat fails and the later ones succeed, so the first message has to be told again:
  // the bodies say 1, then 2.
  call.mockRejectedValueOnce(new Error("offline")).mockResolvedValue({});
  TW.gm!.send("I look around.");
  expect(send).toHaveBeenCalledWith("I look around.");
  expect(await playtime.beat()).toBe(false);
  TW.gm!.send("I wait.");
  // Eleven minutes without input counts as away: this beat gives false and makes no call. Nine
  // minutes, below, is still present.
  playtime.lastInput = Date.now() - 11 * 60_000;
  expect(await playtime.beat()).toBe(false);
  playtime.lastInput = Date.now() - 9 * 60_000;
  expect(await playtime.beat()).toBe(true);
  expect(call.mock.calls.map(([, , body]) => body)).toEqual([
    { said: 1, guest: false },
    { said: 2, guest: false },
  ]);
});

test("an invite is shown once on a device, one at a time; a new one to the same table again", async () => {
  // The tag in the campaign's name has to come out as plain text, not as markup.
  const invite = { from: "a", name: "Mara", code: "TOLVE-ABCDE-FGHJK", campaign: "<b>Mill", at: 1 };
  const other = { ...invite, from: "b", name: "Tom" };
  const titles = () => [...document.querySelectorAll(".modal h2")].map((one) => one.textContent);
  // "none" is no invite. The third load proves that no window is made of it.
  call.mockResolvedValue({ invites: [invite, other, "none"] });
  await friends.load();
  expect(titles()).toEqual(["Mara invited you to play"]);
  expect(document.querySelector(".modal-body")!.textContent).toContain("<b>Mill");
  await friends.load();
  await friends.load();
  expect(titles()).toEqual(["Mara invited you to play", "Tom invited you to play"]);
  expect(prefs.get().invitesSeen).toHaveLength(2);
  // Sender and code are as before and only `at` differs, which is enough to make the invite a new
  // one.
  call.mockResolvedValue({ invites: [{ ...invite, at: 2 }] });
  await friends.load();
  expect(titles()).toHaveLength(3);
});

test("an invite waits until the player has stopped typing", async () => {
  // Has to come before the input event, so that the wait it starts runs on the fake clock.
  vi.useFakeTimers();
  const box = document.createElement("textarea");
  document.body.append(box);
  box.dispatchEvent(new Event("input", { bubbles: true }));
  call.mockResolvedValue({
    invites: [{ from: "c", name: "Pia", code: "TOLVE-ABCDE-FGHJK", at: 3 }],
  });
  await friends.load();
  expect(document.querySelector(".modal")).toBeNull();
  vi.advanceTimersByTime(2000);
  expect(document.querySelector(".modal")).not.toBeNull();
  vi.useRealTimers();
});
