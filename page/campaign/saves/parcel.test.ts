/*
 * Runs texts in turn through a packer and an unpacker, whose memories of earlier texts must agree.
 */
import { expect, test } from "vitest";
import { packer, unpacker } from "./parcel";

/**
 * Even "lost" makes 400 characters, above the 200 from which a piece travels as a number.
 */
const long = (word: string): string => word.repeat(100);

test("each text arrives whole, and what is known of it isn't sent again", () => {
  const [pack, unpack] = [packer(), unpacker()];
  const [a, b, c] = ["ledger", "story", "turns"].map(long) as [string, string, string];
  for (const [pieces, news] of [
    [["{", a, ",", b, "}"], 2],
    [["{", a, ",", c, ",", c, "}"], 1],
    // Another campaign's text in between.
    [[long("elsewhere")], 0],
    [["{", c, ",", a, "}"], 0],
    [["{", b, "}"], 1],
  ] as const) {
    const parcel = structuredClone(pack(pieces));
    // `b` is news again in the last row, because the second text lacked it and the packer keeps
    // only pieces last used.
    expect(parcel.news).toHaveLength(news);
    expect(unpack(parcel)).toBe(pieces.join(""));
  }
});

test("a text with a piece that never arrived is refused", () => {
  const pack = packer();
  pack(["{", long("lost"), "}"]);
  // A fresh unpacker has no piece for that number, so the joined text falls short of the length
  // sent along.
  expect(() => unpacker()(pack(["{", long("lost"), ",1}"]))).toThrow("missing");
});
