/*
 * Plays whole exchanges with scripted answers, to see which figures are settled from the story and
 * which send the update back to the model. The number of requests tells them apart: one if the
 * update was taken, two if it had to be asked for again.
 */
import { expect, test } from "vitest";
import { answerWith, play, replyWith } from "../../../tests/fixtures/game-master";
import { core } from "../../rules/core";
import { TW } from "../../tw";

// Lessons use the hero's own figures: Posy's 9 with a loss of 3 gives 6.
test.each<[update: object, fixed: object, ...lessons: string[]]>([
  [
    { character: { hp: -3 } },
    { character: { hp: { cur: 6 } } },
    "Posy has 9 of 12 hit points",
    'after a loss of 3 it is "character": {"hp": {"cur": 6}}',
  ],
  [
    { heroes: { Bram: { character: { hp: { cur: -1 } } } } },
    { heroes: { Bram: { character: { hp: { cur: 4 } } } } },
    "Bram has 5 of 8 hit points",
  ],
  [
    { gold: -3, items: ["Bronze sickle"] },
    { newItems: [{ name: "Bronze sickle", qty: 1 }] },
    '"newItems": [{"name": "Bronze sickle", "qty": 1}]',
    "by its id: EQ-001 Torch ×4.",
  ],
])("%j is refused, and answered with what would have served", async (update, fixed, ...lessons) => {
  const state = play("Posy", "Bram");
  core.actions.newItem(state, { name: "Torch", qty: 4, location: "Carried" });
  // Bram's points differ from Posy's, so a lesson drawn from the wrong sheet would show.
  state.party!.heroes[1]!.bundle!.character.hp = { cur: 5, max: 8 };
  const chat = await answerWith(
    { pieces: [replyWith(update)] },
    { pieces: [replyWith(fixed, "")] },
  );
  const turn = await TW.gm!.send("I go on.");
  expect(chat.requests).toHaveLength(2);
  // Quotes inside the request's text are escaped by the stringifying; undoing that lets the
  // lessons be compared as they are written.
  const asked = JSON.stringify(chat.requests[1]).replaceAll('\\"', '"');
  for (const lesson of [...lessons, 'The app knows these keys and no others: "']) {
    expect(asked).toContain(lesson);
  }
  expect(turn).toMatchObject({ warnings: [] });
  expect(turn!.changes!.length).toBeGreaterThan(0);
});

// The story names the same 2 as damage, so 9 − 2 = 7 is settled without asking again.
test("a negative number that the story tells as damage is what was lost", async () => {
  play("Posy");
  const reply = replyWith({ character: { hp: -2 } }, "A thrown mug hits you: 2 damage.");
  const chat = await answerWith({ pieces: [reply] });
  await TW.gm!.send("I go on.");
  expect([chat.requests.length, core.get().character.hp.cur]).toEqual([1, 7]);
});

// The purse starts at 15: the sale makes it 21 and the payment 13. The sign comes from the story,
// as the update gives none.
test.each<[gold: unknown, story: string, left: number]>([
  [6, "You sell the brass seal for 6 gold.", 21],
  ["2 gp", "You hand over 2 gold.", 13],
])("%j that the story tells as coin is a change, and no total", async (gold, story, left) => {
  play("Posy");
  const reply = replyWith({ gold }, story);
  const chat = await answerWith({ pieces: [reply] });
  await TW.gm!.send("I sell it.");
  expect([chat.requests.length, core.derive(core.get()).gold]).toEqual([1, left]);
});

// 2 − 3 is not above 0, so the negative figure passes as what the blow left, and the sheet ends at
// 0. From 9 points the same −3 is refused.
test("hit points that a blow took below 0 leave none", async () => {
  play("Posy");
  core.get().character.hp.cur = 2;
  const chat = await answerWith({ pieces: [replyWith({ character: { hp: -3 } })] });
  await TW.gm!.send("I go on.");
  expect([chat.requests.length, core.get().character.hp.cur]).toEqual([1, 0]);
});
