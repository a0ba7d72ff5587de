/*
 * Lets owners put up and close polls, and signed-in players vote on them. The options lie as a
 * JSON list in the poll's row and a vote holds an index into that list, so their order must not
 * change once votes exist. Both the list and the answer to a vote pass through `seen`, which
 * decides for each player whether counts and suggestions are told.
 */
import { HTTPException } from "hono/http-exception";
import { type Account, isOwner, mustOwn } from "../accounts";
import { type Fields, readFields, textOf } from "../requests";
import type { Routes } from "../services";

/**
 * A row as the database gives it: `options` is still JSON text, `closed` is a number, and `author`
 * is null when the poll's author has no account row.
 */
interface PollRow {
  id: number;
  at: number;
  question: string;
  details: string;
  options: string;
  closed: number;
  author: string | null;
}

/**
 * `choice` is the index of an option, counted from 0.
 */
interface Vote {
  choice: number;
  suggestion: string;
}

const CHOICES = { least: 2, most: 6 };
const MOST_SUGGESTIONS = 200;
const MOST_POLLS = 100;

const bad = (message: string) => new HTTPException(400, { message });

/**
 * Trims and cuts each text first and only then drops blanks and doubles, so the count is of what
 * would be stored: "Yes", " Yes " and "" leave one choice, and the poll is refused.
 */
function choicesOf({ options }: Fields): string[] {
  const texts = Array.isArray(options) ? options.filter((one) => typeof one === "string") : [];
  const choices = new Set(texts.map((text) => text.trim().slice(0, 200)).filter(Boolean));
  if (choices.size < CHOICES.least || choices.size > CHOICES.most) {
    throw bad("A poll has 2 to 6 different choices, one on each line.");
  }
  return [...choices];
}

/** What the owners ask the players: one vote each, which may change while the poll is open. */
export const pollRoutes: Routes = (app, { settings, database, tokens }) => {
  const POLL = `SELECT polls.id, at, question, details, options, closed, username AS author
    FROM polls LEFT JOIN accounts ON accounts.id = polls.author`;

  // Starts from a zero for each option, since the query gives no row for one without votes: three
  // options with votes for 0, 0 and 2 give [2, 0, 1].
  const results = (id: number, choices: readonly string[]) => {
    const counts = choices.map(() => 0);
    const counted = database.rows<{ choice: number; n: number }>(
      "SELECT choice, COUNT(*) AS n FROM votes WHERE poll = ? GROUP BY choice",
      id,
    );
    for (const { choice, n } of counted) counts[choice] = n;
    return counts;
  };

  const suggestions = (id: number) =>
    database.rows(
      `SELECT username AS name, choice, suggestion AS text FROM votes
       JOIN accounts ON accounts.id = votes.account
       WHERE poll = ? AND suggestion <> '' ORDER BY at DESC LIMIT ${MOST_SUGGESTIONS}`,
      id,
    );

  /** A poll as this player may see it: who hasn't voted yet is not told how others did. */
  const seen = (row: PollRow, account: Account) => {
    const { id, question, details, closed } = row;
    const options = JSON.parse(row.options) as string[];
    const mine = database.row<Vote>(
      "SELECT choice, suggestion FROM votes WHERE poll = ? AND account = ?",
      id,
      account.id,
    );
    const counts = results(id, options);
    // Voters, owners and, once the poll is closed, everybody are told. Others still get `total`,
    // but no `counts` field and an empty list of suggestions.
    const isTold = !!mine || !!closed || isOwner(account.email, settings);
    return {
      id,
      question,
      details,
      options,
      author: row.author ?? "",
      createdAt: row.at,
      closed: !!closed,
      total: counts.reduce((sum, count) => sum + count, 0),
      suggestions: isTold ? suggestions(id) : [],
      ...(mine && { mine }),
      ...(isTold && { counts }),
    };
  };

  // Throws a 404 when there is no such poll, so callers can use the row without a check. Text that
  // is no number is looked up as 0.
  const need = (id: string): PollRow => {
    const row = database.row<PollRow>(`${POLL} WHERE polls.id = ?`, Number(id) || 0);
    if (!row) throw new HTTPException(404, { message: "That poll is gone." });
    return row;
  };

  app.get("/api/polls", (request) => {
    const account = tokens.need(request);
    // Open polls come before closed ones, the newest first in each group, so the limit of 100 cuts
    // off the oldest closed polls first.
    const rows = database.rows<PollRow>(
      `${POLL} ORDER BY closed, polls.id DESC LIMIT ${MOST_POLLS}`,
    );
    const polls = rows.map((row) => seen(row, account));
    return request.json({ polls, owner: isOwner(account.email, settings) });
  });

  app.post("/api/polls", async (request) => {
    const account = tokens.need(request);
    mustOwn(account, settings);
    const fields = await readFields(request);
    const question = textOf(fields, "question", 300).trim();
    if (!question) throw bad("A poll needs a question.");
    // `choicesOf` throws while the arguments are being built, so a refused list of options leaves
    // no row behind.
    database.run(
      "INSERT INTO polls (author, at, question, details, options) VALUES (?, ?, ?, ?, ?)",
      account.id,
      Date.now(),
      question,
      textOf(fields, "details", 2000).trim(),
      JSON.stringify(choicesOf(fields)),
    );
    return request.json({});
  });

  app.post("/api/polls/:id/vote", async (request) => {
    const account = tokens.need(request);
    const fields = await readFields(request);
    // Asked after the wait: it may have closed meanwhile.
    const poll = need(request.req.param("id"));
    const { choice } = fields;
    if (poll.closed) throw new HTTPException(409, { message: "This poll is closed." });
    // An index outside the list finds undefined and is refused. The plain truth test is enough for
    // the others because `choicesOf` stores no empty option.
    if (!Number.isInteger(choice) || !(JSON.parse(poll.options) as string[])[choice as number]) {
      throw bad("That choice isn't in the poll.");
    }
    // `excluded` is the row that could not be inserted: a second vote replaces time, choice and
    // suggestion together, so voting again without a suggestion removes the earlier one.
    database.run(
      `INSERT INTO votes (poll, account, at, choice, suggestion) VALUES (?, ?, ?, ?, ?)
       ON CONFLICT DO UPDATE SET
         at = excluded.at, choice = excluded.choice, suggestion = excluded.suggestion`,
      poll.id,
      account.id,
      Date.now(),
      choice as number,
      textOf(fields, "suggestion", 300).trim(),
    );
    return request.json({ poll: seen(poll, account) });
  });

  app.post("/api/polls/:id/close", (request) => {
    mustOwn(tokens.need(request), settings);
    // `need` runs first and throws for an unknown poll. Closing a closed poll changes nothing.
    database.run("UPDATE polls SET closed = 1 WHERE id = ?", need(request.req.param("id")).id);
    return request.json({});
  });
};
