import type { Ask } from "../../basics/serve";
import { piecesOf } from "../live/pieces";
import type { Guard, Met } from "./guard";
import type { SaveDatabase } from "./indexed-database";
import { packer } from "./parcel";
import type { Written } from "./writer";

/** A shorter text is written before it could be handed over. */
const LONG = 100_000;

/** A helper that died says nothing, and every later save would wait for it. */
const PATIENCE_MS = 10_000;

async function inTime<Result>(work: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(reject, PATIENCE_MS, new Error("No answer."));
  });
  try {
    return await Promise.race([work, late]);
  } finally {
    clearTimeout(timer);
  }
}

/**
 * The database, with long texts written beside the page: they hold it up no more. Where two windows
 * met, and when the helper is gone, the page writes itself. It may do so again: a write that landed
 * is known by its mark.
 */
export function writtenBeside(database: SaveDatabase, helper: Ask, long = LONG): SaveDatabase {
  const pack = packer();
  let ask: Ask | undefined;
  let isCalled = false;
  const turns = new Map<string, Promise<unknown>>();

  /** Two hands write: what one of them began under a key is done before the other begins. */
  function inTurn<Result>(key: string, work: () => Promise<Result>): Promise<Result> {
    const before = turns.get(key);
    const done = before ? before.then(work, work) : work();
    const end = (): void => {
      if (turns.get(key) === done) turns.delete(key);
    };
    turns.set(key, done);
    done.then(end, end);
    return done;
  }

  /** Its script may take long to come: until then the page writes. */
  function call(): void {
    if (isCalled) return;
    isCalled = true;
    helper("isHere", []).then(
      () => {
        ask = helper;
      },
      () => {},
    );
  }

  /** False when it is the page that has to write. */
  async function hasWritten(key: string, pieces: readonly string[], guard: Guard) {
    const { merge: _, ...plain } = guard;
    let written: Written;
    try {
      written = (await inTime(ask!("write", [key, pack(pieces), plain]))) as Written;
    } catch {
      ask = undefined;
      return false;
    }
    if (typeof written === "string") return written === "landed";
    throw Object.assign(new Error(written.message), { name: written.name });
  }

  async function put(key: string, text: string, pieces: readonly string[], guard: Guard) {
    const isDone = ask !== undefined && (await hasWritten(key, pieces, guard));
    return isDone ? undefined : database.put(key, text, guard);
  }

  return {
    ...database,
    put(key, text, guard) {
      if (!guard) return database.put(key, text);
      if (text.length < long) return inTurn(key, () => database.put(key, text, guard));
      call();
      const pieces = piecesOf(text);
      return inTurn<Met>(key, () => put(key, text, pieces, guard));
    },
    del: (key, guard) => inTurn(key, () => database.del(key, guard)),
  };
}
