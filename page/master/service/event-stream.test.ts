/*
 * Reads one encoded stream split in two at each byte position and expects the same sayings, so
 * lines and characters broken across reads must be joined again.
 */
import { expect, test } from "vitest";
import { eventsOf } from "./event-stream";

/**
 * The last line has no line break after it, so its whole record must still not come out.
 */
const STREAM = new TextEncoder().encode(
  [
    ": a comment",
    "event: message",
    'data: {"say":"Der Wächter — 竜 🏮"}',
    "",
    "data:",
    "data: [DONE]",
    'data: {"say":"cut o',
    ' data: {"say":"not at the start"}',
    'data:{"say":"Again."}\r',
    'data: {"say":"never finished"}',
  ].join("\n"),
);

const streamed = (...pieces: Uint8Array[]): ReadableStream<Uint8Array> =>
  new ReadableStream({
    start(stream) {
      for (const piece of pieces) stream.enqueue(piece);
      stream.close();
    },
  });

const read = async (...pieces: Uint8Array[]): Promise<unknown[]> => {
  const said: unknown[] = [];
  for await (const { say } of eventsOf(streamed(...pieces))) said.push(say);
  return said;
};

test("wherever the stream is cut, inside a character too, the events are the same", async () => {
  // Both ends count: at cut 0 and at the full length one piece is empty.
  for (let cut = 0; cut <= STREAM.length; cut++) {
    const said = await read(STREAM.subarray(0, cut), STREAM.subarray(cut));
    expect(said, `cut at ${cut}`).toEqual(["Der Wächter — 竜 🏮", "Again."]);
  }
});
