// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { get, open, setState } from "../../campaign/live/open";
import { PREFERENCES_KEY } from "../../campaign/saves/keys";
import { prefs } from "../../campaign/saves/preferences";
import { drawView, views } from "../../kit/views";
import { blankState } from "../../rules/creation/blank-state";
import { TW } from "../../tw";
import "../../kit/ui";
import ".";

let disk: Disk;
/**
 * One root serves all tests. It has to be in the document under the id "view", because changing
 * pages looks for sections as direct children of `#view`.
 */
const root = document.createElement("main");
root.id = "view";
document.body.append(root);

/**
 * Importing the settings folder registers the view, which is why it can be found here.
 */
const screen = views.find(({ id }) => id === "settings")!;
/**
 * The `!` only quiets the type checker: a selector without a match gives null, and the test fails
 * at the next use.
 */
const find = (selector: string) => root.querySelector<HTMLInputElement>(selector)!;
const press = (selector: string) => find(selector).click();
/**
 * Reads what reached the disk, not what the preferences hold in memory; nothing written yet reads
 * as an empty object.
 */
const stored = () => JSON.parse(disk.texts.get(PREFERENCES_KEY) ?? "{}");
const notices = () =>
  [...document.querySelectorAll(".toast")].map((notice) => notice.textContent?.trim());

function give(selector: string, value: string, event: "input" | "change"): void {
  const control = find(selector);
  control.value = value;
  control.dispatchEvent(new Event(event, { bubbles: true }));
}

// Preferences outlive a single test, so the defaults are put back, and the theme and its accent
// are cleared by name. The disk comes first, so that this write already goes to the new one.
beforeEach(() => {
  disk = insertDisk();
  document.querySelector(".toasts")?.replaceChildren();
  prefs.set({ ...prefs.DEFAULTS, theme: undefined, themeAccent: undefined });
  setState(blankState({ name: "Settings" }));
  TW.render = vi.fn(() => drawView(root, screen));
  TW.render();
});

it("shows one page at a time, and keeps what was typed on another", () => {
  const shown = () => {
    const sections = root.querySelectorAll<HTMLElement>("section:not([hidden])");
    // Several sections share a page, so their page names are reduced to one each.
    return [...new Set([...sections].map(({ dataset }) => dataset.spage))];
  };
  const tabs = [...root.querySelectorAll("[role=tab]")].map((tab) => tab.textContent);
  expect(tabs).toEqual([
    "Account",
    "Look & play",
    "Dice",
    "Voice & sound",
    "This campaign",
    "Saves & about",
  ]);
  expect(shown()).toEqual(["account"]);
  // This takes the first input of the whole screen, hidden or not, so the later check reads the
  // same element. The text survives because changing pages only toggles `hidden`.
  find("input").value = "half a wo";
  press("[data-spage-tab=look]");
  expect(shown()).toEqual(["look"]);
  expect(find("[aria-selected=true]").textContent).toBe("Look & play");
  expect(find("input").value).toBe("half a wo");
  // A full redraw builds the sections anew; the page stays because it is remembered outside the
  // markup.
  TW.render!();
  expect(shown()).toEqual(["look"]);
});

it("stores each preference by its kind", () => {
  press("[data-pref=embers]");
  press("[data-pref=textSize][data-value=xl]");
  // The control gives the text "0.35", but the number 0.35 is expected on the disk.
  give("[data-pref=bgDim]", "0.35", "input");
  expect(stored()).toMatchObject({ embers: false, textSize: "xl", bgDim: 0.35 });
  expect(find("[data-pref=textSize][aria-pressed=true]").textContent).toBe("Extra large");
});

it("gives the player's own theme a colour once", () => {
  press("[data-key=custom]");
  expect(stored()).toMatchObject({ theme: "custom", themeAccent: "#3fa7a0" });
  give("[data-field=accent]", "#112233", "input");
  press("[data-key=frost]");
  // The first press on the custom theme filled in a starting colour. Coming back from another
  // theme must not put it over the player's own.
  press("[data-key=custom]");
  expect(stored()).toMatchObject({ theme: "custom", themeAccent: "#112233" });
  expect(find("[data-field=accent]").value).toBe("#112233");
});

it("sets the player's picture, keeps it beside another background, and removes it", async () => {
  TW.pickImage = async () => "data:image/jpeg;base64,AAAA";
  press("[data-kind=custom]");
  await vi.waitFor(() => expect(notices()).toEqual(["Background set"]));
  expect(stored()).toMatchObject({ bg: "custom", bgImage: "data:image/jpeg;base64,AAAA" });
  // With the plain background chosen, the button to remove the picture must still be there, or the
  // next press would fail on null.
  press("[data-kind=plain]");
  press("[data-act=removePicture]");
  expect(stored()).toMatchObject({ bg: "plain", bgImage: "" });
});

it("offers the scenes that the build has paintings of", () => {
  expect(root.querySelector("[data-field=scene]")).toBeNull();
  vi.stubGlobal("TW_ART", { scenes: ["camp-night"] });
  // The scenes are read while drawing, so the new global shows only after a redraw.
  TW.render!();
  expect(find("[data-field=scene]").textContent).toMatch(/…or a scene\s+camp night/);
  give("[data-field=scene]", "camp-night", "change");
  expect(stored().bg).toBe("art:camp-night");
  expect(find("[data-field=scene]").value).toBe("camp-night");
  // The empty choice leaves the scenes and goes back to the "forge" background.
  give("[data-field=scene]", "", "change");
  expect(stored().bg).toBe("forge");
  vi.unstubAllGlobals();
});

it("takes a picture back that is too large to be stored", async () => {
  prefs.set({ bg: "plain" });
  // The disk counts as full just as long as the preferences hold a picture, so writing works again
  // once the picture is taken back.
  disk.full = () => prefs.get().bgImage !== "";
  TW.pickImage = async () => "data:image/jpeg;base64,AAAA";
  press("[data-act=uploadPicture]");
  await vi.waitFor(() => expect(notices()).toContain("Couldn't save that picture"));
  expect(prefs.get()).toMatchObject({ bg: "plain", bgImage: "" });
  // A later change must reach the disk too, which it could not if the picture were still in
  // memory.
  prefs.set({ music: true });
  expect(stored()).toMatchObject({ bg: "plain", music: true });
});

it("turns hunger and thirst on; at a friend's table the box shows what holds there", () => {
  const hunger = "[data-field=survival]";
  press(hunger);
  expect(get().campaign.modules).toContain("survival");
  open.remote = true;
  // A click flips the box by itself, so finding it ticked afterwards proves that it was set back
  // to the campaign's state.
  press(hunger);
  open.remote = false;
  expect(get().campaign.modules).toContain("survival");
  expect(find(hunger).checked).toBe(true);
});
