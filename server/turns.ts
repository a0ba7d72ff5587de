import { HTTPException } from "hono/http-exception";

/** Lets so many pieces of work run at once; the others wait in line, unless it is too long. */
export function turns(atOnce: number, mostWaiting = Number.POSITIVE_INFINITY) {
  let working = 0;
  const waiting: (() => void)[] = [];
  return async <Result>(work: () => Promise<Result>): Promise<Result> => {
    if (working < atOnce) working++;
    else if (waiting.length < mostWaiting) await new Promise<void>((go) => waiting.push(go));
    else throw new HTTPException(503, { message: "The server is busy. Try again in a moment." });
    try {
      return await work();
    } finally {
      const next = waiting.shift();
      if (next) next();
      else working--;
    }
  };
}
