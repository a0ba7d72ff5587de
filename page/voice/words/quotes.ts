/** Where somebody speaks: from the opening mark to behind the closing one. */
export interface Quote {
  start: number;
  end: number;
}

const OPENING = /["“]/g;

/** The passages in quotation marks; one that is never closed is none. */
export function quotesIn(text: string): Quote[] {
  const quotes: Quote[] = [];
  // Asked once: a text of nothing but opening marks would be searched to its end for each.
  const lastClosing = text.lastIndexOf("”");
  let end = 0;
  for (const { index, 0: opening } of text.matchAll(OPENING)) {
    if (index < end || (opening === "“" && index > lastClosing)) continue;
    const isStraight = opening === '"';
    const closing = text.indexOf(isStraight ? '"' : "”", index + 1);
    if (closing <= index + 1) continue;
    // Straight marks look alike: over a line's end, one of them belongs to something else.
    if (isStraight && text.slice(index, closing).includes("\n")) continue;
    end = closing + 1;
    quotes.push({ start: index, end });
  }
  return quotes;
}
