import { wordsOf } from "./report";

/** What can be done in another place than the page's own thread: each gets and gives plain data. */
// biome-ignore lint/suspicious/noExplicitAny: what a task gets is the matter of who orders it.
export type Served = Readonly<Record<string, (...given: any[]) => unknown>>;

/** Has a task done there. */
export type Ask = (name: string, given: unknown[]) => Promise<unknown>;

interface Order {
  number: number;
  name: string;
  given: unknown[];
}

/** Runs beside the page: one answer for each order, under its number. */
export function serve(tasks: Served): void {
  const answer = async ({ number, name, given }: Order): Promise<void> => {
    try {
      postMessage({ number, result: await tasks[name]!(...given) });
    } catch (error) {
      postMessage({ number, fault: wordsOf(error) });
    }
  };
  addEventListener("message", (event) => void answer((event as MessageEvent<Order>).data));
  // Whoever waits for this script hears that it has come.
  postMessage({ number: 0 });
}
