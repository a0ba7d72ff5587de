// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from "vitest";
import "../../art/prompt";
import "../../master";
import type { CampaignState, Turn } from "../../campaign/record";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { build } from "./book/book";
import { download } from "./book/download";
import { prompt } from "./comic/prompt";

// Stubs outlive a test unless they are taken back, and notices and windows stay in the body, where
// the next test's querySelector would find the old ones first.
afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

/**
 * The spread comes last, so a test can replace any default, even unset the day with undefined. The
 * id is made of role and text: two turns alike in both would share it.
 */
const turn = (role: string, text: string, more: object = {}): Turn =>
  ({ id: `${role} ${text}`, role, text, day: 3, time: "9:00 a.m.", ...more }) as Turn;

/**
 * What is in more goes to the character, not to the campaign: a name given there replaces Aster,
 * while the title stays. That title holds markup on purpose, to show that it comes out as plain
 * text.
 */
function campaign(turns: Turn[], more: object = {}): CampaignState {
  const state = core.blankState({ name: "Bells & <b>Brass</b>" });
  Object.assign(state.character, { name: "Aster", ancestry: "Human", classPath: "Fighter" }, more);
  state.saga.turns = turns;
  return state;
}

/** The document as a browser reads it. */
const read = (state: CampaignState): Document =>
  new DOMParser().parseFromString(build(state), "text/html");

/**
 * One line for each block of the book, its class in front; a block without a class begins with a
 * bare colon. Runs of white space shrink to one space, but neighbouring elements join without any,
 * as in "she says.A".
 */
const texts = (book: Document): string[] =>
  [...book.querySelectorAll("main > *")].map(
    ({ className, textContent }) => `${className}: ${textContent!.replace(/\s+/g, " ").trim()}`,
  );

test("a small odd story becomes a book", () => {
  // The opening system turn must not show up. A turn without a heroName falls to Aster, the note
  // without a day opens no new day, and the return from day 4 to day 3 does.
  const turns = [
    turn("player", "(start)", { system: true }),
    turn("gm", '[[Bessa]] "Stay," she says.\n\nA <script>alert(1)</script> & *rain*.'),
    turn("player", "I stay.", { heroName: "Tamsin", player: "Ivo" }),
    turn("player", "An old move."),
    turn("roll", "[ROLLS MADE IN THE APP] Stealth: 17", { day: 4 }),
    turn("system", "(Chapter of 40 turns is not on this device yet.)"),
    turn("note", "[TABLE NOTE] Soup.", { day: undefined }),
    turn("gm", "They wake.", { day: 3 }),
  ];
  // The slice leaves out the title page in front and the last block.
  const book = read(campaign(turns));
  expect(texts(book).slice(1, -1)).toEqual([
    "day: Day 3",
    "gm: “Stay,” she says.A <script>alert(1)</script> & rain.",
    "you: Tamsin (Ivo)I stay.",
    "you: AsterAn old move.",
    "day: Day 4",
    "dice: 🎲 Stealth: 17",
    "note: Soup.",
    "day: Day 3",
    "gm: They wake.",
    "end: To be continued…",
  ]);
  // The script tag in the tale was read as text, so the parsed document has no such element.
  expect(book.querySelector("script, link, img")).toBeNull();
  expect(book.title).toBe("Bells & <b>Brass</b> — a Lanternfall story");
  expect(book.querySelector("header")!.textContent).toBe(
    "Bells & <b>Brass</b>AsterHuman FighterDay 1 to Day 1",
  );
});

test("a book without the chapters of another device says what it lacks", async () => {
  core.load();
  const state = campaign([turn("gm", "They wake.")]);
  const chapter = { name: "T1", turns: 500, first: "T1", last: "T500", from: 0 };
  // The archive speaks of 500 turns of which the state holds no text, and the notice has to say
  // so.
  state.saga.archive = { count: 500, list: [{ ...chapter, fromDay: 1, toDay: 2 }] };
  core.addCampaign(state);
  await download();
  const said = document.querySelector(".toasts")!.textContent;
  expect(said).toContain("Storybook saved");
  expect(said).toContain("Some of the oldest story is on another device");
});

// With no turns the title page and the end still stand, the end without its words.
test("a tale that has not begun has a title page all the same", () => {
  const [title, end] = texts(read(campaign([])));
  expect([title, end]).toEqual([
    ": Bells & <b>Brass</b>AsterHuman FighterThe tale has not begun yet",
    "end: ",
  ]);
});

test("the comic's prompt leaves out what isn't there, and the books", () => {
  const state = campaign([], { portrait: null });
  state.campaign.setting = "";
  state.journal = [];
  // One page is raised to two, and "constructor", which plain objects inherit, must not pass for a
  // style.
  const short = prompt(state, 1, "constructor");
  expect(short).toMatch(/^Make a 2-page comic book/);
  expect(short).toContain("THE WORLD: classic fantasy. Now: day 1,");
  expect(short).toContain("Style: classic full-colour");
  expect(short).toContain("- Aster — Human Fighter. Look: no portrait chosen yet.");
  expect(short).not.toMatch(/SO FAR|KEY MOMENTS|WHERE WE ARE|\n{3}/);

  const entry = (k: string, v: string) => ({ k, v, day: 1, time: "" });
  // Three of these four must go: the first by its title, the second by its move from Carried, the
  // third by its 40 gp. Only the oath is left as a moment.
  state.journal = [
    entry("Day 3 ends", "They sleep."),
    entry("Sword: Carried → Stored", "Put away."),
    entry("The deal", "Bessa pays 40 gp for the bell."),
    entry("The oath", "Aster swears to find the tenth bell."),
  ];
  state.saga.turns = [turn("gm", "[[Bessa]] The door shuts.")];
  const whole = prompt(state, 40);
  expect(whole).toMatch(/^Make a 16-page/);
  expect(whole).toContain(
    "KEY MOMENTS (in order)\n- The oath: Aster swears to find the tenth bell.\n\nWHERE WE ARE NOW\nThe door shuts.",
  );
});

test("in a comic everybody looks like themselves", () => {
  const look = { hair: "bald", beard: "long", sex: "male" };
  const designed = prompt(campaign([], { portrait: look }));
  expect(designed).toMatch(
    /- Aster — Human Fighter\. an? .* male human\. .*Hair: a completely bald.*Facial hair: a long/,
  );
  // The cast takes over how somebody looks, without the lines that stand under these headings.
  expect(designed).not.toMatch(/Background:|Framing:|Reminder:/);
  const beast = campaign([], { ancestry: "Wolf", classPath: "Beast companion" });
  expect(prompt(beast)).toContain("A real wolf: an animal on four legs");
});

test("so does who was dressed in the character studio", async () => {
  await import("../../studio");
  const realistic = { version: 1, body: "human_f", clothing: "leather" };
  const designed = prompt(campaign([], { portrait: { realistic } }));
  // Unset by hand, as afterEach leaves TW alone. The prompt is already a finished string, so the
  // checks below don't need it.
  TW.appearance = undefined;
  expect(designed).toMatch(/- Aster — Human Fighter\. Adult Human, feminine.*Leather armour/);
  expect(designed).not.toContain("warm left light");
});

// The long name is the hero's. With 5000 letters the prompt outgrows the 6000 characters an
// address may take, so the address stays bare and the notice speaks of pasting.
test.each([
  [5, /\/\?q=Make%20a%206-page/, "Say"],
  [5000, /\/$/, "press Ctrl+V"],
])(
  "the drawing service gets what fits into an address: a name of %d",
  async (length, at, words) => {
    // The panel reads this setting once, while its module loads, so the stub must stand before the
    // import further down.
    vi.stubEnv("VITE_DRAWING_SERVICE", "https://draw.example.org");
    const open = vi.fn();
    vi.stubGlobal("open", open);
    core.load();
    core.addCampaign(campaign([turn("gm", "They wake.")], { name: "A".repeat(length) }));
    const { panel } = await import("./comic/panel");
    panel();
    const buttons = [...document.querySelectorAll<HTMLElement>(".actions button")];
    // The service's button is the last in the row, and only there if the setting was seen.
    buttons.at(-1)!.click();
    expect(String(open.mock.calls[0]![0])).toMatch(at);
    expect(document.querySelector(".toasts")!.textContent).toContain(words);
    // The click returned false, so the window is still open.
    expect(document.querySelector(".modal-back")).not.toBeNull();
  },
);
