/** The text compressed with gzip, or nothing where the platform can't. */
export async function gzip(text: string): Promise<ArrayBuffer | undefined> {
  if (typeof CompressionStream === "undefined") return undefined;
  const packed = new Blob([text]).stream().pipeThrough(new CompressionStream("gzip"));
  return new Response(packed).arrayBuffer();
}

/** The browser unpacks all that it is given at once, and a piece may grow a thousandfold. */
const PIECE = 16_384;

function inPieces(bytes: Uint8Array<ArrayBuffer>): ReadableStream<Uint8Array<ArrayBuffer>> {
  let from = 0;
  return new ReadableStream({
    pull(to) {
      if (from < bytes.length) to.enqueue(bytes.subarray(from, from + PIECE));
      else to.close();
      from += PIECE;
    },
  });
}

/** Rejects what is damaged, and what is longer than `most` bytes: a stranger's may be endless. */
export function gunzip(
  bytes: Uint8Array<ArrayBuffer>,
  most = Number.POSITIVE_INFINITY,
): Promise<string> {
  let length = 0;
  const limit = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(piece, to) {
      length += piece.length;
      if (length > most) throw new RangeError("The packed text is too long.");
      to.enqueue(piece);
    },
  });
  const plain = inPieces(bytes).pipeThrough(new DecompressionStream("gzip")).pipeThrough(limit);
  return new Response(plain).text();
}

/** So many bytes at once go into a call as its arguments. */
const CALL = 32_768;

export function toBase64(buffer: ArrayBuffer): string {
  const bytes = new Uint8Array(buffer);
  let letters = "";
  for (let from = 0; from < bytes.length; from += CALL) {
    letters += String.fromCharCode(...bytes.subarray(from, from + CALL));
  }
  return btoa(letters);
}

export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
}
