import { report } from "./report";

/**
 * An action that isn't allowed, told to the player in a whole sentence. Any other error is
 * a fault of the program and must never be shown as if it were a rule.
 */
export class Refusal extends Error {
  override name = "Refusal";
}

/** What the player is told of an error: a fault of the program is reported, never shown. */
export function toldOf(error: unknown, fault: string): string {
  if (error instanceof Refusal) return error.message;
  report(error);
  return fault;
}
