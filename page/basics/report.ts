import { asText } from "./data";

/** Hands an error to whoever collects them, so that one broken part doesn't stop the rest. */
export function report(error: unknown): void {
  const scope = globalThis as { reportError?: (error: unknown) => void };
  if (scope.reportError) scope.reportError(error);
  else console.error(error);
}

/** What an error says; anything may be thrown. */
export function wordsOf(error: unknown): string {
  return error instanceof Error ? error.message : asText(error);
}
