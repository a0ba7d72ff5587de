/*
 * Checks whole pictures by searching their markup, so the tests rest on the real catalogue and its
 * file names. Most go through a helper that draws one body with changes and evens out the running
 * number in the ids. The transfer table and the inlining of images are tested directly. Stubbed
 * globals are taken back after each test, so that cut-outs set in one don't reach the next.
 */
import { afterEach, expect, test, vi } from "vitest";
import { svg } from ".";
import { inlined } from "./inlined";
import { transfer } from "./skin";

afterEach(() => vi.unstubAllGlobals());

/**
 * Every drawing gets a new number in its prefix; replacing it with P lets the expectations name
 * ids outright.
 */
const draw = (more: object, size?: unknown): string =>
  svg({ version: 1, body: "human_m_medium", ...more }, size).text.replace(/appearance\d+/g, "P");
/** The pictures in their order, without what masks are made of. */
const layersOf = (text: string): string[] =>
  Array.from(
    text.replace(/<(defs|mask)\b.*?<\/\1>/g, "").matchAll(/data-layer="([\w-]+)"/g),
    ([, layer = ""]) => layer,
  );

// This look fills every kind of layer at once. The two accessories fall on different sides of the
// hair and head, which is why that layer is expected twice.
test("the layers lie in one order, and what lies over the head comes last", () => {
  const modern = { clothing: "fatigues", head: "combat", accessories: ["nvg", "carrier"] };
  const text = draw({ ...modern, hair: "long", beard: "short", skin: "blue", background: "night" });
  expect(layersOf(text)).toEqual([
    "background",
    "body",
    "skin",
    "outfit-neck-skin",
    "clothing",
    "accessories",
    "hair",
    "beard",
    "head",
    "accessories",
  ]);
  expect(text).toContain('data-item="carrier" href="art/appearance/human-m-medium-carrier');
  expect(text).toContain('mask="url(#P-accessories-carrier-body-silhouette)"');
  expect(text).toContain('mask="url(#P-outfit-skin)"');
});

// The last column is a piece of markup that must appear; undefined means that the hair layer must
// be missing altogether.
test.each([
  ["falls from under it", "human_m_medium", "long", "combat-longhair-fitted-v1.png"],
  ["is cut at its rim", "human_m_medium", "short", 'data-clip-out="M0 0H1024V650'],
  ["is hidden by it", "halfling_m_medium", "short", undefined],
  ["falls at its sides", "halfling_m_medium", "long", "helmet-hair-sides-v1.png"],
])("hair under a helmet %s", (_, body, hair, part) => {
  const text = draw({ body, hair, head: "combat" });
  expect(layersOf(text).includes("hair")).toBe(part !== undefined);
  if (part) expect(text).toContain(part);
  // A crown is no helmet, so the same hair must not be cut at a helmet's rim.
  expect(draw({ body, hair, head: "crown" })).not.toContain('data-clip-out="M0 0H1024V650');
});

test("two pictures never share an id, and sizes keep their bounds", () => {
  const look = { version: 1, body: "human_f", hairColor: "red" };
  // Calls svg itself, as draw would wipe out the difference. The pattern takes ids without a
  // hyphen, which the tints have, so the look needs a hair colour that brings a tint.
  const ids = [svg(look), svg(look)].map(({ text }) => /id="(\w+)"/.exec(text)?.[1]);
  expect(new Set(ids).size).toBe(2);
  // Too small, too large, missing, and a number given as text; the last two both fall back to the
  // usual size.
  const sizes = [0, 5000, undefined, "96"].map(
    (size) => /width="(\d+)" height="\1" viewBox/.exec(draw({}, size))?.[1],
  );
  expect(sizes).toEqual(["16", "1600", "96", "96"]);
  expect(svg({ version: 1, body: "nobody" }).text).toBe("");
});

// The negative y is the part of the scene that sticks out above the view; 490 by 735 keeps the
// proportion of 1024 by 1536.
test("a scene covers the whole view from its middle", () => {
  expect(draw({ background: "tavern" })).toContain(
    'x="270" y="-182.5" width="490" height="735" preserveAspectRatio="xMidYMid slice"',
  );
});

test.each([
  [0.5, 0.25, [0, 0.25, 0.8375]],
  [0.25, 0.5, [0, 2 / 3 + 0.0, 1]],
  [0.4, 0.4, [0, 0.5, 1]],
])("skin of %d takes the colour %d and keeps shadows and lights", (source, target, expected) => {
  const table = transfer(source, target).split(" ").map(Number);
  expect(table).toHaveLength(33);
  // Entries 0, 16 and 32 stand for brightness 0, 0.5 and 1. The third case has equal colours and
  // must come out unchanged.
  [0, 16, 32].forEach((at, place) => {
    expect(table[at]).toBeCloseTo(expected[place]!, 4);
  });
});

test("dark skin is made from the dark painting, light skin from the body's own", () => {
  const skinOf = (more: object): string | undefined =>
    /data-layer="skin" data-item="\w+" href="art\/appearance\/([^"]+)"/.exec(draw(more))?.[1];
  const deep = "human-m-medium-skin-deep-painted-v3.png";
  expect(skinOf({ skin: "obsidian" })).toBe(deep);
  // The two greys lie on either side of the limit of 0.3: 64 / 255 is about 0.25 and 85 / 255
  // about 0.33.
  expect(skinOf({ skin: "custom", skinColor: "#404040" })).toBe(deep);
  expect(skinOf({ skin: "custom", skinColor: "#555555" })).toBe("human-m-medium-base-v2.png");
  expect(skinOf({ skin: "default" })).toBeUndefined();
});

test("cut-outs take the place of full pictures, wherever one is drawn", () => {
  const cut = { file: "base-cut.webp", x: 1, y: 2, w: 3, h: 4 };
  const scene = { file: "tavern-cut.webp", x: 0, y: 0, w: 1024, h: 1536 };
  vi.stubGlobal("TW_APPEARANCE_CUTS", {
    "human-m-medium-base-v2.png": cut,
    "background-tavern-realistic-v1.png": scene,
  });
  const text = draw({ skin: "blue", background: "tavern", hair: "long" });
  const place = 'data-file="human-m-medium-base-v2.png" x="1" y="2" width="3" height="4"';
  // Three parts mean two finds: the body and its recoloured copy both draw the base picture, and
  // both must get the cut-out with its place.
  expect(text.split(`href="art/appearance/base-cut.webp" ${place}`)).toHaveLength(3);
  // A scene gets just the new address, as the backdrop works out its own place and size. The hair
  // below isn't in the table and keeps its full picture.
  expect(text).toContain('slice" href="art/appearance/tavern-cut.webp"/>');
  expect(text).toContain('href="art/appearance/longhair-v2.png" width="1024"');
});

test("only drawings of the studio come into a picture that is put together", async () => {
  const load = vi.fn(async (address: string) => `data:${address.length}`);
  const own = '<image href="art/appearance/a-1.webp"/><image href="art/appearance/a-1.webp"/>';
  expect(await inlined(own, load)).toBe('<image href="data:23"/><image href="data:23"/>');
  expect(load).toHaveBeenCalledTimes(1);
  for (const address of ["https://elsewhere.example/a.png", "art/appearance/../a.png"]) {
    const asked = inlined(`<image href="${address}"/>`, load);
    await expect(asked).rejects.toThrow("Unregistered appearance image path.");
  }
  // Still one call: both foreign addresses were refused before anything was loaded.
  expect(load).toHaveBeenCalledTimes(1);
});
