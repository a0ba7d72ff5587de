// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";

/**
 * `applyBackground` does nothing without an element `bg`, so it is on the page before the modules
 * load.
 */
const layer = document.createElement("div");
layer.id = "bg";
document.body.append(layer);
const { style, dataset } = document.documentElement;

// Loads the index, whose modules put themselves on `TW`; `TW.skin` can't be read earlier.
await import(".");
const skin = TW.skin!;
const shift = () => style.getPropertyValue("--theme-shift");

beforeEach(() => {
  // The two theme keys are cleared by name, so that no theme or accent is carried over from the
  // test before.
  prefs.set({ ...prefs.DEFAULTS, theme: undefined, themeAccent: undefined });
});

it("puts a theme's colours on the page and takes them off again", () => {
  prefs.set({ theme: "forest" });
  expect(skin.theme()).toBe("forest");
  expect([dataset.theme, style.getPropertyValue("--ember"), shift()]).toEqual([
    "forest",
    "#4fbf6a",
    "112deg",
  ]);
  // Every plain object inherits a `constructor`, so a careless lookup would find something under
  // this name. It has to count as unknown and give "ember", with the inline colour gone.
  prefs.set({ theme: "constructor" });
  expect(skin.theme()).toBe("ember");
  expect([dataset.theme, style.getPropertyValue("--ember"), shift()]).toEqual([
    "ember",
    "",
    "0deg",
  ]);
});

it("follows the accent of the player's own theme", () => {
  prefs.set({ theme: "custom" });
  skin.theme();
  expect(style.getPropertyValue("--ember")).toBe("#ff6a1a");
  prefs.set({ themeAccent: "#3fa7a0" });
  skin.theme();
  expect([style.getPropertyValue("--ember"), shift()]).toEqual(["#3fa7a0", "154deg"]);
});

// Each row holds the preferences, the expected source and the expected veil. A custom background
// without a picture, or a painting that isn't in the build, leaves the layer to the style sheet; a
// dimming of 0.9 is cut to 0.85.
it.each([
  [{}, undefined, "0"],
  [{ bg: "custom" }, undefined, "0"],
  [{ bg: "art:tavern" }, undefined, "0"],
  [{ bg: "plain", bgDim: 0.9 }, "none", "0.85"],
  [{ bg: "custom", bgImage: "data:,x" }, "data:,x", "0"],
])("%o", (chosen, source, veil) => {
  prefs.set(chosen);
  expect(TW.background!.source()).toBe(source);
  expect(style.getPropertyValue("--veil")).toBe(veil);
  expect(layer.classList.contains("picture")).toBe(source === "data:,x");
});

it("uses painted art where the build brings it", () => {
  const { classList } = document.body;
  expect([skin.page("home"), skin.current]).toEqual(["", ""]);
  expect(classList.contains("tex-iron")).toBe(false);

  // The art appears only after loading here, so `apply` has to run again to pick it up.
  vi.stubGlobal("TW_ART", { ui: ["tex-iron", "bg-hub"], scenes: ["tavern"] });
  skin.apply();
  expect(classList.contains("tex-iron")).toBe(true);
  expect(style.getPropertyValue("--tex-iron")).toMatch(/^url\("\w+:.*\/art\/ui\/tex-iron\.jpg"\)$/);
  // The screen goes first: for "forge", `source` reads the `current` that `page` has just set.
  // Home has a painting of its own, the story has none, and "cave" isn't among the scenes.
  const shown = (screen: string, bg: string) => {
    prefs.set({ bg });
    return [skin.page(screen), TW.background!.source()];
  };
  expect(shown("home", "forge")).toEqual(["bg-hub", "art/ui/bg-hub.jpg"]);
  expect(shown("story", "forge")).toEqual(["", undefined]);
  expect(shown("home", "art:tavern")).toEqual(["bg-hub", "art/scenes/tavern.jpg"]);
  expect(shown("home", "art:cave")).toEqual(["bg-hub", undefined]);
});
