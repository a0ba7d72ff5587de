/**
 * An action that isn't allowed, told to the player in a whole sentence. Any other error is
 * a fault of the program and must never be shown as if it were a rule.
 */
export class Refusal extends Error {
  override name = "Refusal";
}
