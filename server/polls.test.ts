/*
 * Runs the poll endpoints against a test server: asking, voting, closing and the refusals. `table`
 * starts a server with one owner and two ordinary players, and its `list` reads the polls as a
 * given player sees them. The checks lean on that, since what a poll shows depends on who is
 * looking.
 */
import { expect, test } from "vitest";
import { testServer } from "./testing";

/**
 * Untidy input: the first test expects "Platinum?" without its blanks, and three options out of
 * these five, once the empty one and the repeated "No" are gone.
 */
const poll = {
  question: " Platinum? ",
  details: "Large sums.",
  options: ["Yes", " No ", "", "No", "Only over 1,000 gp"],
};

async function table() {
  const server = await testServer({ owners: ["oda@example.org"] });
  const oda = await server.player("Oda");
  const [mira, tom] = [await server.player("Mira"), await server.player("Tom")];
  const list = async ({ call }: typeof oda) => (await call("GET", "/api/polls")).json;
  return { ...server, oda, mira, tom, list };
}

test("owners ask, players answer once, and who has answered sees how others did", async () => {
  const { oda, mira, tom, list } = await table();
  expect((await oda.call("POST", "/api/polls", poll)).status).toBe(200);
  const [asked] = (await list(mira)).polls as { id: number }[];
  expect(asked).toMatchObject({
    question: "Platinum?",
    options: ["Yes", "No", "Only over 1,000 gp"],
    author: "Oda",
    total: 0,
    closed: false,
    suggestions: [],
  });
  // Mira has not voted yet, so the counts must be absent, not merely zero.
  expect(asked).not.toHaveProperty("counts");

  const vote = (player: typeof mira, choice: unknown, suggestion = "") =>
    player.call("POST", `/api/polls/${asked!.id}/vote`, { choice, suggestion });
  await vote(mira, 0, "Only in towns.");
  // A second vote replaces the first: the counts become 0, 0, 1 and not 1, 0, 1. The tags in the
  // suggestion must come back as plain text, unchanged.
  const answer = await vote(mira, 2, "Only <b>in</b> towns.");
  expect(answer.json.poll).toMatchObject({
    counts: [0, 0, 1],
    total: 1,
    mine: { choice: 2 },
    suggestions: [{ name: "Mira", choice: 2, text: "Only <b>in</b> towns." }],
  });
  expect((await list(tom)).polls).toEqual([expect.not.objectContaining({ counts: [0, 0, 1] })]);
  expect(await list(oda)).toMatchObject({ owner: true, polls: [{ counts: [0, 0, 1] }] });

  // Three options allow the whole numbers 0 to 2. The text "0" has the right digit but the wrong
  // type.
  for (const choice of [3, -1, 0.5, "0", null]) expect((await vote(tom, choice)).status).toBe(400);
  expect((await mira.call("POST", `/api/polls/${asked!.id}/close`)).status).toBe(403);
  expect((await oda.call("POST", `/api/polls/${asked!.id}/close`)).status).toBe(200);
  // Choice 1 would be valid, so the 409 can only come from the closing.
  expect((await vote(tom, 1)).status).toBe(409);
  expect(await list(tom)).toMatchObject({
    owner: false,
    polls: [{ closed: true, counts: [0, 0, 1], total: 1 }],
  });
});

// Each case spoils one field of a good poll. "Yes" and "Yes " are the same once trimmed, which
// leaves a single choice.
test.each([
  ["one choice", { ...poll, options: ["Yes", "Yes "] }],
  ["seven choices", { ...poll, options: [..."1234567"] }],
  ["no question", { ...poll, question: " " }],
  ["no list", { ...poll, options: "Yes" }],
])("a poll with %s is refused", async (_, fields) => {
  const { oda, list } = await table();
  expect((await oda.call("POST", "/api/polls", fields)).status).toBe(400);
  expect((await list(oda)).polls).toEqual([]);
});

test("a player can't ask, and stays signed in", async () => {
  const { call, mira, list } = await table();
  expect((await mira.call("POST", "/api/polls", poll)).status).toBe(403);
  expect((await call("GET", "/api/polls")).status).toBe(401);
  // A 404 rather than a 401 shows that the refusal above did not end Mira's sign-in.
  expect((await mira.call("POST", "/api/polls/9/vote", { choice: 0 })).status).toBe(404);
  expect((await list(mira)).polls).toEqual([]);
});
