/** A picture that changes is drawn again at once, one that only glimmers a while later. */
export type Next = "now" | "later" | "never";

/** At most thirty pictures a second while nothing but the light moves. */
const GLIMMER_MS = 30;

/** Draws when it is woken, and goes on for as long as `paint` says so. */
export function painter(paint: (now: number, isWoken: boolean) => Next): () => void {
  let isAsked = false;
  let pause: ReturnType<typeof setTimeout> | undefined;
  let isWoken = false;
  const ask = (): void => {
    if (!isAsked) requestAnimationFrame(run);
    isAsked = true;
  };
  const wake = (): void => {
    isWoken = true;
    clearTimeout(pause);
    ask();
  };
  const run = (now: number): void => {
    isAsked = false;
    const wasWoken = isWoken;
    isWoken = false;
    const next = paint(now, wasWoken);
    if (next === "now") wake();
    else if (next === "later") pause = setTimeout(ask, GLIMMER_MS);
  };
  return wake;
}
