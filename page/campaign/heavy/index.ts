import { TASKS, type TaskName, type Tasks } from "./tasks";

/** Does a task in another place than the page's own thread; rejects when that place is gone. */
export type Helper = (name: TaskName, given: unknown[]) => Promise<unknown>;

let helper: Helper | undefined;

/** Hands in the helper, once at start. */
export function useHelper(next: Helper | undefined): void {
  helper = next;
}

/** The helper could not be reached: the task itself may be as good as ever. */
export class HelperGone extends Error {}

/** Does heavy work beside the page where there is a helper, and here where there is none. */
export async function heavy<Name extends TaskName>(
  name: Name,
  ...given: Parameters<Tasks[Name]>
): Promise<Awaited<ReturnType<Tasks[Name]>>> {
  type Result = Awaited<ReturnType<Tasks[Name]>>;
  if (helper) {
    try {
      return (await helper(name, given)) as Result;
    } catch (error) {
      if (!(error instanceof HelperGone)) throw error;
      helper = undefined;
    }
  }
  const task = TASKS[name] as (...given: unknown[]) => unknown;
  return (await task(...given)) as Result;
}
