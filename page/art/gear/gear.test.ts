// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from "vitest";
import { html } from "../../basics/markup";
import { draw } from "../../kit/draw";
import { gearArt } from ".";

const drawing = html`<i>drawing</i>`;

afterEach(() => vi.unstubAllGlobals());

test("every picture that stands in for another is in the list itself", () => {
  expect(gearArt.KEYS.length).toBeGreaterThan(0);
  // A repeated key would make the set smaller than the list.
  expect(new Set(gearArt.KEYS).size).toBe(gearArt.KEYS.length);
});

test.each([
  ["Pump action shotgun", "pump-shotgun"],
  ["Boot knife", "knife"],
  ["Ring mail", "ring-mail"],
  ["Longsword of the signet bearer", "longsword"],
  ["Explorer’s pack", "explorers-pack"],
  ["Password", ""],
])("%s is a %s", (name, key) => {
  // "Password" stays empty because a letter stands right before "sword", and the curly apostrophe
  // is made straight before matching.
  expect(gearArt.key({ name })).toBe(key);
});

test("without a picture the drawing stands alone; one that can't be loaded gives it way", () => {
  const armor = { name: "Half plate" };
  // Has to run before the stub below, while no pictures are known; toBe asks for the very same
  // drawing back.
  expect(gearArt.render(armor, "thumb", drawing)).toBe(drawing);
  vi.stubGlobal("TW_ART", { gear: ["plate"] });
  expect(gearArt.resolve(armor)).toEqual({ key: "plate-armor", src: "art/gear/plate-v1.jpg" });
  draw(document.body, gearArt.render(armor, "thumb", drawing));
  const picture = document.querySelector("img")!;
  // This event doesn't bubble. It reaches the handler only because that listens on the document in
  // the capture phase.
  picture.dispatchEvent(new Event("error"));
  expect(picture.hidden).toBe(true);
  expect(picture.parentElement?.className).toBe("gear-art gear-art--thumb gear-art--missing");
});
