import { chmodSync } from "node:fs";
import { join } from "node:path";
import Libsql from "libsql";
import { MIGRATIONS } from "./schema";
import { StartFault } from "./settings";

type Value = string | number | null | Uint8Array;

/**
 * The one database file. Its calls do not wait: what stands between two `await`s is never
 * interleaved with another request.
 */
export class Database {
  readonly #file: Libsql.Database;
  readonly #statements = new Map<string, Libsql.Statement>();

  constructor(folder: string) {
    const path = join(folder, "lanternfall.db");
    this.#file = new Libsql(path);
    // Hashes and stories: nobody else on this computer may read them.
    chmodSync(path, 0o600);
    this.#file.exec("PRAGMA busy_timeout = 5000");
    this.#file.exec("PRAGMA journal_mode = WAL");
    // With less, an answered save could be gone after a power cut.
    this.#file.exec("PRAGMA synchronous = FULL");
    this.#file.exec("PRAGMA foreign_keys = ON");
    this.#migrate();
  }

  #version(): number {
    const [row] = this.#file.prepare("PRAGMA user_version").all() as { user_version: number }[];
    return row?.user_version ?? 0;
  }

  #migrate(): void {
    const done = this.#version();
    if (done > MIGRATIONS.length) {
      throw new StartFault(
        "The data folder was last used by a newer Lanternfall: update this one, then start it again.",
      );
    }
    MIGRATIONS.slice(done).forEach((step, index) => {
      const version = done + index + 1;
      this.together(() => {
        // Another server of the same data folder may have started at the same moment.
        if (this.#version() >= version) return;
        this.#file.exec(step);
        this.#file.exec(`PRAGMA user_version = ${version}`);
      });
    });
  }

  #statement(sql: string): Libsql.Statement {
    const known = this.#statements.get(sql);
    if (known) return known;
    const made = this.#file.prepare(sql);
    this.#statements.set(sql, made);
    return made;
  }

  row<Row>(sql: string, ...values: Value[]): Row | undefined {
    return this.#statement(sql).get(values) as Row | undefined;
  }

  rows<Row>(sql: string, ...values: Value[]): Row[] {
    return this.#statement(sql).all(values) as Row[];
  }

  /** Runs a statement that changes something, and tells how many rows it changed. */
  run(sql: string, ...values: Value[]): number {
    return this.#statement(sql).run(values).changes;
  }

  /** All of `work` is kept or, when it throws, none of it. */
  together<Result>(work: () => Result): Result {
    this.#file.exec("BEGIN IMMEDIATE");
    try {
      const result = work();
      this.#file.exec("COMMIT");
      return result;
    } catch (error) {
      // A full disk undoes it all by itself; undoing it again would fail and hide the reason.
      if (this.#file.inTransaction) this.#file.exec("ROLLBACK");
      throw error;
    }
  }

  close(): void {
    try {
      // Leaves one whole file, easy to copy.
      this.#file.exec("PRAGMA wal_checkpoint(TRUNCATE)");
    } catch (error) {
      console.error("What was saved last stays in the file beside the database:", error);
    }
    this.#statements.clear();
    this.#file.close();
  }
}
