/*
 * Checks the portraits as text: heroes go through svg() or badge(), and the markup that comes back
 * is searched or compared. Most pictures pass through drawn(), which checks that the markup holds
 * together and evens out its ids, so that two pictures differ only where something visible does.
 * The rest covers reuse of drawings, escaping and the mode that shows letters.
 */
import { expect, test } from "vitest";
import { seededRandom } from "../../tests/fixtures/random";
import type { PortraitSubject } from "../campaign/neighbours/page";
import { prefs } from "../campaign/saves/preferences";
import { portrait } from ".";

const { OPTIONS, ERAS, svg, badge } = portrait;
const SPECIES = [
  "Human",
  "Elf",
  "Half-Elf",
  "Dwarf",
  "Halfling",
  "Gnome",
  "Half-Orc",
  "Orc",
  "Tiefling",
  "Dragonborn",
  "Goliath",
  "",
];

/** The picture, once it is sure that a browser can draw all of it. */
function drawn(hero: PortraitSubject, size: number): string {
  const { text } = svg(hero, size);
  // A missing number or object doesn't throw inside a template string; it only leaves one of these
  // words in the markup.
  expect(text).not.toMatch(/NaN|undefined|null|Infinity|\[object/);
  const ids = [...text.matchAll(/ id="([^"]+)"/g)].map(([, id]) => id);
  expect(new Set(ids).size).toBe(ids.length);
  const used = [...text.matchAll(/url\(#([^)]+)\)/g)].map(([, id]) => id);
  // Each paint that is referred to must be defined in the same picture, but a defined one may go
  // unused.
  expect(ids).toEqual(expect.arrayContaining(used));
  // Takes the number off ids such as "p12a", leaving "a"; otherwise two drawings of the same look
  // would count as different.
  return text.replace(/\bp\d+(?=[a-z])/g, "");
}

const PLAIN = {
  hair: "short",
  outfitStyle: "tunic",
  beard: "none",
  sex: "female",
  skin: "#cf9a70",
};
/** What only shows on somebody else. */
const ON: Record<string, object> = { pattern: { outfitStyle: "fatigues" } };

test.each(Object.keys(OPTIONS))("every choice of %s shows in the picture", (key) => {
  const values = Object.keys(OPTIONS[key as keyof typeof OPTIONS]);
  const pictures = values.map((value) => {
    // The tested option comes last and so wins over PLAIN and ON. Gear is a list, so its value is
    // wrapped.
    const look = { ...PLAIN, ...ON[key], [key]: key === "gear" ? [value] : value };
    const hero = { name: "Mira", ancestry: "Elf", portrait: look };
    drawn(hero, 36);
    return drawn(hero, 120);
  });
  // An Elf's own ears are long.
  expect(new Set(pictures).size).toBe(values.length - (key === "ears" ? 1 : 0));
});

test("an animal has an animal's picture, until somebody chooses another look", () => {
  const rex = { name: "Rex", classPath: "Beast companion" };
  const kinds = ["Mastiff", "raven", "Warhorse", "snake", "Human"];
  const [dog, ...others] = kinds.map((ancestry) => drawn({ ...rex, ancestry }, 60));
  // Five kinds give four pictures, because "Human" on a beast's class path falls back to the
  // dog's.
  expect(new Set([dog, ...others]).size).toBe(4);
  expect(others.at(-1)).toBe(dog);
  const face = drawn({ ...rex, ancestry: "Mastiff", portrait: PLAIN }, 60);
  // With a look of its own, the beast's class path no longer changes anything.
  expect(face).toBe(drawn({ name: "Rex", ancestry: "Mastiff", portrait: PLAIN }, 60));
});

test.each(SPECIES)("any %s of any era can be drawn", (ancestry) => {
  const { pick } = seededRandom(7);
  for (const era of Object.keys(ERAS) as (keyof typeof ERAS)[]) {
    for (let times = 0; times < 12; times++) {
      const hero = { name: "Ash", ancestry, classPath: pick(["Monk", "Wizard", "Fighter"]), era };
      const look = portrait.random(hero, era);
      drawn({ ...hero, portrait: { ...look } }, pick([24, 60, 120, 280]));
    }
  }
});

test("a look is drawn once, and anew when it changes", () => {
  const hero = { name: "Mira", ancestry: "Human", portrait: { hair: "long" } };
  const before = svg(hero, 60);
  // toBe asks for the very same object: the copied hero has equal content, and content is what the
  // memory is keyed by.
  expect(svg({ ...hero, portrait: { hair: "long" } }, 60)).toBe(before);
  // Changed in place, so a memory keyed by the hero object would still return the old picture.
  hero.portrait.hair = "bun";
  expect(svg(hero, 60).text).not.toBe(before.text);
});

test("a name or a picture from outside stays text", () => {
  const name = '"><script>';
  expect(svg({ name }, 60).text).toContain('aria-label="&quot;&gt;&lt;script&gt; portrait"');
  const { text } = svg({ name, portrait: { image: 'data:image/png,"><script>' } }, 60);
  expect(text).toContain('href="data:image/png,&quot;&gt;&lt;script&gt;"');
});

test("who imagines the heroes sees their first letter", () => {
  // The preferences are shared, so the mode is kept here and put back before the last check, which
  // needs a drawn face.
  const mode = prefs.get().mode;
  prefs.set({ mode: "imagination" });
  // The letter's size is 0.42 of the frame: 80 gives 33.6, rounded to 34.
  expect(badge({ name: "Østen" }, 80, "big").text).toBe(
    '<span class="pt letter big" style="width:80px;height:80px;font-size:34px"><span>Ø</span></span>',
  );
  expect(badge({}, 80).text).toContain("<span>?</span>");
  prefs.set({ mode });
  // Paints with ids of their own would be taken from one place of a page for another.
  expect(badge({ name: "Østen" }, 80).text).toMatch(/<img src="blob:/);
});
