/*
 * A long campaign goes to the one who writes it in pieces, most of which are there from the last
 * time: sending all of it would take as long as writing it.
 */

/** A short piece, or the number of a long one. */
type Sent = string | number;

export interface Parcel {
  line: Sent[];
  /** The long pieces that are new. */
  news: [number: number, piece: string][];
  length: number;
}

const LONG = 200;

/** Packs one text after the other, in the order in which the other side opens them. */
export function packer(): (pieces: readonly string[]) => Parcel {
  let known = new Map<string, number>();
  let count = 0;
  return (pieces) => {
    const length = pieces.reduce((sum, piece) => sum + piece.length, 0);
    // Another campaign's text, or a copy: the next step is one of the known text again.
    if (pieces.length === 1) return { line: [...pieces], news: [], length };
    const used = new Map<string, number>();
    const news: Parcel["news"] = [];
    const line = pieces.map((piece) => {
      if (piece.length < LONG) return piece;
      let number = used.get(piece) ?? known.get(piece);
      if (number === undefined) {
        number = ++count;
        news.push([number, piece]);
      }
      used.set(piece, number);
      return number;
    });
    known = used;
    return { line, news, length };
  };
}

/** Gives the text of each parcel; throws when it isn't whole. */
export function unpacker(): (parcel: Parcel) => string {
  let known = new Map<number, string>();
  return ({ line, news, length }) => {
    const all = new Map([...known, ...news]);
    const used = new Map<number, string>();
    const pieces = line.map((one) => {
      if (typeof one === "string") return one;
      const piece = all.get(one) ?? "";
      used.set(one, piece);
      return piece;
    });
    if (used.size) known = used;
    const text = pieces.join("");
    if (text.length !== length) throw new Error("A piece of the text is missing.");
    return text;
  };
}
