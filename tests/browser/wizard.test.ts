/*
 * Plays in a real browser through the ways a hero comes into a campaign: one press, the full
 * wizard, and the party's dialog. Each test works the page by the roles and names a player meets,
 * then reads the state behind it through `window.TW` to see that both agree. The two tests that
 * call `accessFaults` run `bringChecker` before the page is opened.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { arrive, play, wizard } from "./playing";

// No service worker can register, so none answers the page's requests in place of the server.
test.use({ serviceWorkers: "block" });

/**
 * Looks inside the wizard alone and takes the name exactly, so a button that merely contains
 * "Next" or "Back" doesn't match.
 */
const press = (page: Page, name: string) =>
  wizard(page).getByRole("button", { name, exact: true }).click();

test("one press leads a new player from an empty device into a story", async ({ page }) => {
  await arrive(page);
  await page.evaluate(() => window.TW.prefs?.set({ ai: { provider: "demo" } }));
  await expect(wizard(page)).toContainText("How do you want to play this campaign?");
  await press(page, "Play now");
  await expect(wizard(page)).toBeHidden();
  await expect(page).toHaveTitle("Story · My first adventure · Lanternfall");
  const story = page.getByRole("log", { name: "The story" });
  await expect(story).toContainText("— The tale begins —");
  await expect(page.getByRole("button", { name: "Stop" })).toBeHidden();
  await expect(story.locator(".reply")).not.toBeEmpty();

  // Ids are turned into item names inside the page, as only plain data comes back from `evaluate`.
  // `complaints` holds the AC kept on the character beside the one `gearAC` gives for the same
  // state; both must be 17.
  const { name, brief, complaints } = await page.evaluate(() => {
    const { core, equipment } = window.TW;
    const state = core!.get();
    const { character, items } = state;
    const { equipped, ac, attacks } = character;
    const worn = Object.values(equipped).map((id) => items.find((item) => item.id === id)?.name);
    const figures = { ac, armor: equipment!.gearAC(state).ac, attacks: attacks.length, worn };
    return { name: character.name, brief: core!.brief!(), complaints: figures };
  });
  // The hero's name isn't known beforehand: it must differ from the placeholder and turn up in the
  // brief.
  expect(name).not.toBe("Unnamed hero");
  for (const word of [name, "Human Fighter", "Athletics +5", "Defense", "Longsword", "AC 17"]) {
    expect(brief).toContain(word);
  }
  // `arrayContaining` leaves the order of the slots open and lets other things be worn too.
  expect(complaints).toEqual({
    ac: 17,
    armor: 17,
    attacks: 1,
    worn: expect.arrayContaining(["Longsword", "Chain mail"]),
  });
});

// The presses add up to nine pages: two are passed as they stand, then come name and ancestry,
// class, abilities, ideal, kit, campaign and summary. Two presses of "Next" are refused and turn
// no page.
test("nine pages make a hero of the player's own", async ({ page }) => {
  await bringChecker(page);
  await play(page, "/#/story");
  await page.evaluate(() => window.TW.prefs?.set({ ai: { provider: "demo" } }));
  // The preference was set after the page was drawn, so the page is drawn again before the test
  // goes on.
  await page.evaluate(() => window.TW.render?.());
  // There is no campaign yet in which a story could begin.
  await page.getByRole("button", { name: "Begin the adventure" }).click();
  const book = wizard(page);
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Next");
  await press(page, "Next");
  // The third press is refused on the page with the empty name, and the focus goes to the field to
  // be filled.
  await press(page, "Next");
  await expect(page.getByRole("alert")).toHaveText("Give your hero a name first");
  const name = book.getByLabel("Hero name");
  await expect(name).toBeFocused();
  // Typed key by key, unlike `fill`, so the field has to keep its text and focus through every
  // letter. Choosing an ancestry afterwards must not empty it either.
  await name.pressSequentially("Mira Vale");
  // `force` skips Playwright's check that the radio itself can be clicked, which fails when
  // something drawn lies over it.
  await book.getByRole("radio", { name: /^Dwarf/ }).check({ force: true });
  await expect(name).toHaveValue("Mira Vale");
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Next");

  await book.getByRole("radio", { name: /^Cleric/ }).check({ force: true });
  // Only the first word is looked for, so "History WIS" becomes "History". The match is by part,
  // and the button's name may go on after it.
  for (const skill of ["History WIS", "Insight", "Medicine"]) {
    await book.getByRole("button", { name: skill.split(" ")[0]! }).click();
  }
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Next");
  await expect(book.getByRole("region", { name: "Constitution" })).toContainText("16 (+3)");
  // The scores are swapped, not copied: WIS held 15 and STR 13, so after the choice STR has 15 and
  // WIS 13.
  await book.getByRole("combobox", { name: "Strength" }).selectOption("15");
  await expect(book.getByRole("status")).toHaveText("STR took 15, so WIS got STR's old 13.");
  expect(await accessFaults(page)).toEqual([]);
  // Leaving the page and coming back must bring up the chosen 15, not the suggested score.
  await press(page, "Back");
  await press(page, "Next");
  await expect(book.getByRole("combobox", { name: "Strength" })).toHaveValue("15");
  await press(page, "Next");

  await press(page, "Suggest one: Ideal");
  // Which ideal is suggested isn't fixed, so any text will do.
  await expect(book.getByLabel("Ideal", { exact: true })).not.toHaveValue("");
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Next");
  await book.getByRole("radio", { name: "Warrior" }).check({ force: true });
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Next");
  await book.getByLabel(/^Campaign name/).fill("The Heron's Debt");
  // A negative sum is refused only at "Next"; the check before it sees the page with -1 still in
  // the field.
  await book.getByLabel("Starting gold (gp)").fill("-1");
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Next");
  // An earlier alert may still be on the page, and a locator that matches two would fail; the last
  // one is meant.
  await expect(page.getByRole("alert").last()).toHaveText(/nonnegative/);
  await expect(book.getByLabel("Starting gold (gp)")).toBeFocused();
  // An emptied field is allowed and counts as nothing: `openingGold` ends up as 0.
  await book.getByLabel("Starting gold (gp)").fill("");
  await press(page, "Next");
  await expect(book).toContainText("Hill dwarf Cleric (Folk Hero)");
  await expect(book).toContainText("Medieval · Kit: Warrior");
  expect(await accessFaults(page)).toEqual([]);

  await press(page, "Create campaign");
  await expect(page).toHaveTitle("Story · The Heron's Debt · Lanternfall");
  const hero = await page.evaluate(() => {
    const { character, meta } = window.TW.core!.get();
    const { name, ancestry, lineage, classPath, abilities, ac, skillProfs } = character;
    const gold = meta.openingGold;
    return { name, ancestry, lineage, classPath, str: abilities.STR, ac, gold, skillProfs };
  });
  expect(hero).toEqual({
    name: "Mira Vale",
    ancestry: "Dwarf",
    lineage: "Hill dwarf",
    classPath: "Cleric",
    str: 15,
    ac: 18,
    gold: 0,
    // A third pick took the place of the first.
    skillProfs: ["Insight", "Medicine", "Animal Handling", "Survival"],
  });
});

test("another player's hero joins the party", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await page.evaluate(() => window.TW.party?.addDialog?.());
  const dialog = page.getByRole("dialog", { name: "Add a hero to the party" });
  expect(await accessFaults(page)).toEqual([]);
  // Without a name the dialog stays open, and the same dialog is then filled in.
  await dialog.getByRole("button", { name: "Add hero" }).click();
  await expect(page.getByRole("alert")).toHaveText("Give the hero a name");
  await dialog.getByLabel("Hero name").fill("Tarrow");
  await dialog.getByLabel("Player name (optional)").fill("Oswin");
  await dialog.getByRole("button", { name: /^STR/ }).click();
  await dialog.getByRole("button", { name: /^DEX/ }).click();
  await dialog.getByRole("button", { name: "Add hero" }).click();
  await expect(dialog).toBeHidden();
  const hero = await page.evaluate(() => {
    const { core, party } = window.TW;
    // Entry 0 is the hero who was in the party already, so the new one is at 1.
    const entry = party!.list(core!.get())[1]!;
    const { abilities, skillProfs } = entry.view.character;
    return {
      name: entry.name,
      player: entry.player,
      str: abilities.STR,
      skills: skillProfs.length,
    };
  });
  expect(hero).toEqual({ name: "Tarrow", player: "Oswin", str: 16, skills: 6 });
});
