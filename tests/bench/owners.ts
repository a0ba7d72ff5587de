/** What the owners' statistics cost everybody else: 5,000 accounts, and a year of play. */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { monitorEventLoopDelay } from "node:perf_hooks";
import { Database } from "../../server/database";
import { startServer } from "../../server/start";
import { Tokens } from "../../server/tokens";
import type { Figure } from "./measure";

const ACCOUNTS = 5000;
const DAYS = 365;
const OWNER = "player0@example.org";

/** Everybody has played on every day: no real year is as full. */
function fill(folder: string): string {
  const database = new Database(folder);
  // Days are counted whole from 1970 in UTC: 172,800,000 ms after its start is day 2.
  const today = Math.floor(Date.now() / 86_400_000);
  database.together(() => {
    // The counter runs from 0 to 4,999, so there is a `player0`, whose address is the one in
    // `OWNER`. The two have to stay in step, or the lookup below finds nobody.
    database.run(
      `WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < ${ACCOUNTS - 1})
       INSERT INTO accounts (id, email, username, password, created)
       SELECT lower(hex(randomblob(16))), 'player' || i || '@example.org', 'player' || i, '', i FROM n`,
    );
    // Both ends count: from today minus 364 to today makes 365 days. Joined with all accounts,
    // that is 5,000 × 365 = 1,825,000 rows.
    database.run(
      `WITH RECURSIVE d(day) AS (SELECT ${today - DAYS + 1} UNION ALL SELECT day + 1 FROM d WHERE day < ${today})
       INSERT INTO answers SELECT id, day, 'lantern-1', 20, 0.02, 0 FROM accounts, d ORDER BY id, day`,
    );
    database.run(`INSERT INTO tokens SELECT id, id, 'Web browser', ${Date.now()} FROM accounts`);
  });
  const owner = database.row<{ id: string }>("SELECT id FROM accounts WHERE email = ?", OWNER)!;
  // The token is issued while the database is still open; the server opens the folder only after
  // it is closed here.
  const token = new Tokens(database).issue(owner.id, "Bench");
  database.close();
  return token;
}

export default async function owners(): Promise<Figure[]> {
  const dataFolder = mkdtempSync(join(tmpdir(), "lanternfall-bench-"));
  const token = fill(dataFolder);
  const { url, close } = await startServer({ port: 0, dataFolder, owners: [OWNER] });
  const ask = async () => {
    const headers = { Authorization: `Bearer ${token}` };
    const answer = await fetch(`${url}/api/creator/stats`, { headers });
    if (!answer.ok) throw new Error(`The statistics were answered ${answer.status}.`);
    // The body is read to its end, so the time covers the whole answer and not just its headers.
    await answer.arrayBuffer();
  };
  try {
    // The first request only warms up, and it shows that the token is accepted before anything is
    // measured.
    await ask();
    // The monitor watches the event loop of this very process and counts in nanoseconds, hence the
    // division by 1e6 below: 12,000,000 becomes 12 ms.
    const held = monitorEventLoopDelay({ resolution: 1 });
    held.enable();
    const begun = performance.now();
    await ask();
    const time = performance.now() - begun;
    held.disable();
    return [
      { name: "others wait at most", value: held.max / 1e6, unit: "ms", goal: "< 50" },
      { name: "the owners wait", value: time, unit: "ms" },
    ];
  } finally {
    // The server is closed before its folder goes, and both happen even if a request fails.
    await close();
    rmSync(dataFolder, { recursive: true, force: true });
  }
}
