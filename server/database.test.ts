/*
 * Gives a database room for only a few more pages and checks that `together` passes on the reason
 * and keeps neither insert.
 */
import { expect, test } from "vitest";
import { Database } from "./database";
import { temporaryFolder } from "./testing";

test("when the disk is full, the reason is told and nothing is half done", () => {
  const database = new Database(temporaryFolder());
  const add = (id: string, size: number) =>
    database.run(
      "INSERT INTO reports (at, kind, summary, name, version, text) VALUES (0, ?, '', '', '', ?)",
      id,
      "x".repeat(size),
    );
  const size = database.row<{ page_count: number }>("PRAGMA page_count")?.page_count ?? 0;
  // Ten pages hold the small row but not a million characters, so the second insert fails after
  // the first succeeded.
  database.row(`PRAGMA max_page_count = ${size + 10}`);
  const tooMuch = () =>
    database.together(() => {
      add("first", 10);
      add("second", 1_000_000);
    });
  expect(tooMuch).toThrow(/full/);
  // Its BEGIN would fail if the broken transaction were still open.
  database.together(() => add("third", 10));
  expect(database.rows("SELECT kind FROM reports")).toEqual([{ kind: "third" }]);
  database.close();
});
