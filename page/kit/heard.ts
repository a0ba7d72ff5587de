/** A refusal, or where the focus goes, cuts off what is being said: they come first. */
const AFTER_MS = 300;
const KEPT_MS = 10_000;

let waiting: string[] = [];

/** All in one: of several lines that come together a browser may tell the last one first. */
function say(): void {
  const line = document.createElement("p");
  line.textContent = waiting.join("\n");
  waiting = [];
  // The region has been in the page from the start: in a new one nothing would be heard.
  document.getElementById("heard")?.append(line);
  // Whoever reads on through the page must not find the words a second time.
  setTimeout(() => line.remove(), KEPT_MS);
}

/**
 * Has a screen reader say the words, once and in their order. What is drawn can't be left to tell
 * itself: its parts are heard in any order, its buttons too, and all of it again when it is drawn
 * anew.
 */
export function tellReader(words: string): void {
  if (waiting.push(words) === 1) setTimeout(say, AFTER_MS);
}
