/**
 * A field that is taken off the page while the player types in it fires `change` at that very
 * moment, and half a word would be committed, perhaps to another campaign.
 */
export function withoutChanges(work: () => void): void {
  const stop = (event: Event): void => event.stopImmediatePropagation();
  window.addEventListener("change", stop, true);
  try {
    work();
  } finally {
    window.removeEventListener("change", stop, true);
  }
}
