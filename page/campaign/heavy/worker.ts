import { wordsOf } from "../../basics/report";
import { TASKS, type TaskName } from "./tasks";

/* Runs beside the page: one answer for each order, under its number. */

interface Order {
  number: number;
  name: TaskName;
  given: unknown[];
}

async function answer({ number, name, given }: Order): Promise<void> {
  try {
    const task = TASKS[name] as (...given: unknown[]) => unknown;
    postMessage({ number, result: await task(...given) });
  } catch (error) {
    postMessage({ number, fault: wordsOf(error) });
  }
}

addEventListener("message", (event) => void answer((event as MessageEvent<Order>).data));
