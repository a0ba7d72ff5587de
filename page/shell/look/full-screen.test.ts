// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { prefs } from "../../campaign/saves/preferences";

it("opens the desktop's window as the player left it, and follows it", async () => {
  let tell: (on: boolean) => void = () => {};
  const ask = vi.fn(async (on: boolean) => on);
  const onFullScreen = (listener: typeof tell) => {
    tell = listener;
  };
  // The window and the preference are set before the import, since the module reads both while it
  // loads and then asks for full screen.
  vi.stubGlobal("twNative", { window: { fullScreen: ask, onFullScreen } });
  prefs.set({ fullScreen: true });
  const { fullScreen, isFull } = await import("./full-screen");
  await vi.waitFor(() => expect(isFull()).toBe(true));

  document.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
  await vi.waitFor(() => expect(isFull()).toBe(false));
  expect(prefs.get().fullScreen).toBe(false);
  // The window reports a change that the page didn't ask for, and the preference follows.
  tell(true);
  expect([isFull(), prefs.get().fullScreen]).toEqual([true, true]);

  // A refused request doesn't throw, and the state stays as last reported.
  ask.mockRejectedValue(new Error("no window"));
  expect(await fullScreen(false)).toBe(true);
});
