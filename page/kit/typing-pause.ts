const PAUSE_MS = 1500;
let typedAt = 0;

globalThis.addEventListener?.(
  "input",
  () => {
    typedAt = Date.now();
  },
  true,
);

/** A window that opens by itself would swallow the words being typed: it waits for a pause. */
export function afterTyping(work: () => void): void {
  const wait = typedAt + PAUSE_MS - Date.now();
  if (wait > 0) setTimeout(() => afterTyping(work), wait);
  else work();
}
