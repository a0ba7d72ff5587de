import { vs } from "../../kit/memory";

export const ALL = "All";

/** What the screen remembers while the page is open. */
export const memory = vs("inventory", {
  q: "",
  cat: ALL,
  loc: ALL,
  /** Shows what is used up as well. */
  depleted: false,
  logQ: "",
  /** The drawers that the player left open or closed. */
  open: {} as Record<string, boolean>,
  /** On a phone the places and categories are folded away. */
  filters: false,
});
