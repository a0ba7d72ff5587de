/** A text on its way to the ear, whole or while it is still written. */
export interface Narration {
  push(text: string): void;
  /** No more text will come: it ends with its last word. */
  finish(): void;
}
