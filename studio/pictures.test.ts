/*
 * Photographs painted heroes and checks the pixels. inPicture turns a place in the drawing's units
 * into one in the photo of a given body, so the same coordinates serve all bodies. Some checks
 * compare two photos that differ in one choice; others read the alpha of a single photo, for holes
 * at the neck or headgear at the top edge. The suite runs once for each of the four bodies, the
 * chin check for another one.
 */
import { describe, expect, it } from "vitest";
import { catalogue } from "../page/studio/catalogue";
import { inPicture } from "../page/studio/catalogue/landmarks";
import { picturesOf } from "../page/studio/catalogue/pictures";
import type { StudioLook } from "../page/studio/look/look";
import { available, type Choice } from "../page/studio/look/offers";
import { drawingOf } from "./drawings";
import { modelOf } from "./sitter";
import { type Photo, photograph } from "./testing";

/** Broad and narrow ones, high and low heads, horns and a muzzle. */
const BODIES = ["human_m_medium", "gnome_f_skinny", "tiefling_f_medium", "dragonborn_m_medium"];

/**
 * Leaves out none, which has nothing of its own to show and would fail where a visible difference
 * is asked for.
 */
const idsOf = (key: Choice, body: string): string[] =>
  available(key, body)
    .map(([id]) => id)
    .filter((id) => id !== "none");

it("has a painter for every picture that the catalogue names", () => {
  // This asks only that a drawing exists and fills something, not what it looks like.
  for (const picture of picturesOf(catalogue)) expect(drawingOf(picture).svg).toMatch(/ fill="/);
});

it("leaves the chin free where the bare neck reaches up to it", async () => {
  const body = "orc_m_medium";
  const [bare, uniformed] = await Promise.all(
    ["none", "fatigues"].map((clothing) => photograph({ body, clothing }, 320)),
  );
  for (const y of [74, 77, 80]) {
    const spot = inPicture(modelOf(body), 56, y);
    expect(uniformed!.at(...spot), `at ${y}`).toEqual(bare!.at(...spot));
  }
});

/** Going down from where neck or shoulder begin, nothing may be open again. */
function holesAtNeck(photo: Photo, body: string): string[] {
  const holes: string[] = [];
  for (let x = 44; x <= 76; x += 2) {
    // Open places above the first opaque one are background, not holes.
    let hasBegun = false;
    for (let y = 90; y < 120; y += 0.5) {
      // Anything short of full alpha counts as open, as a scene would shine through it.
      const isWhole = photo.at(...inPicture(modelOf(body), x, y))[3] === 255;
      if (hasBegun && !isWhole) holes.push(`${x},${y}`);
      hasBegun ||= isWhole;
    }
  }
  return holes;
}

describe.each(BODIES)("%s", (body) => {
  const place = (x: number, y: number): [number, number] => inPicture(modelOf(body), x, y);

  it("shows every choice", async () => {
    const bare = await photograph({ body });
    const modern = { clothing: "fatigues", head: "combat" };
    const helmed = await photograph({ body, ...modern });
    const check = async (id: string, look: Partial<StudioLook>, before: Photo): Promise<void> => {
      const share = (await photograph({ body, ...look })).differsFrom(before);
      expect(share, id).toBeGreaterThan(0.004);
    };
    for (const key of ["clothing", "hair", "beard", "head"] as const) {
      for (const id of idsOf(key, body)) await check(id, { [key]: id }, bare);
    }
    await check("amulet", { accessories: ["amulet"] }, bare);
    for (const id of ["carrier", "ar15", "nvg"]) {
      // Compared with a hero already in fatigues and helmet, so that the difference is the
      // accessory's own.
      await check(id, { ...modern, accessories: [id] }, helmed);
    }
  });

  it("lets no scene shine through between neck and collar", async () => {
    for (const clothing of ["none", ...idsOf("clothing", body)]) {
      expect(holesAtNeck(await photograph({ body, clothing }, 320), body), clothing).toEqual([]);
    }
  });

  it("gives the skin its colour and leaves the clothes theirs", async () => {
    for (const clothing of ["none", "robe", "fatigues"]) {
      const painted = await photograph({ body, clothing }, 320);
      const blue = await photograph({ body, clothing, skin: "blue" }, 320);
      const [red, , most] = blue.at(...place(50, 62));
      expect(most, clothing).toBeGreaterThan(red + 25);
      for (const [x, y] of [
        [60, 106.8],
        [45, 128],
        [60, 128],
        [90, 128],
      ] as const) {
        // These places have to match with none as well, so blue skin may not tint what the body
        // itself wears there.
        const spot = place(x, y);
        expect(blue.at(...spot), `${clothing} at ${x}, ${y}`).toEqual(painted.at(...spot));
      }
    }
  });

  it("cuts no headgear off", async () => {
    const extras = { clothing: "fatigues", accessories: ["nvg"] };
    for (const head of idsOf("head", body)) {
      const { pixels, size } = await photograph({ body, head, ...(head === "combat" && extras) });
      // The first row is size pixels of four bytes, the last of each its alpha. One value above 0
      // means that something touches the top edge and may go on beyond it.
      const seen = pixels.subarray(0, 4 * size).filter((_, at) => at % 4 === 3);
      expect(Math.max(...seen), head).toBe(0);
    }
  });
});
