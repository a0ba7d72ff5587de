import { isRecord, type Loose, parsed } from "../../basics/data";

const FIELD = "data:";
/**
 * The first words are read as they come. Later each read waits a moment for more: it costs a turn
 * of the whole page, and a quick service sends hundreds of pieces a second.
 */
const READ_AT_ONCE = 8;
const PAUSE_MS = 40;

/** The event in a line, or nothing: comments, keep-alives and "[DONE]" hold no record. */
function eventIn(line: string): Loose | undefined {
  const event = line.startsWith(FIELD) && parsed(line.slice(FIELD.length));
  return isRecord(event) ? event : undefined;
}

/** The events of a streamed answer, each as soon as its line is complete. */
export async function* eventsOf(body: ReadableStream<Uint8Array>): AsyncGenerator<Loose> {
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let unfinished = "";
  try {
    for (let reads = 1; ; reads++) {
      const { done, value } = await reader.read();
      if (done) return;
      const lines = (unfinished + decoder.decode(value, { stream: true })).split("\n");
      unfinished = lines.pop() ?? "";
      for (const line of lines) {
        const event = eventIn(line);
        if (event) yield event;
      }
      if (reads >= READ_AT_ONCE) await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
  } finally {
    // Whoever stops reading early would otherwise leave the answer running, and being paid for.
    reader.cancel().catch(() => {});
  }
}
