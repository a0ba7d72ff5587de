import { recognizer, showTalk } from "../shown/talk";

/** Somebody listens to the player. */
export interface Hearing<Heard> {
  /** What was said; nothing when nobody spoke. */
  heard: Promise<Heard>;
  /** Ends it and keeps what was heard. */
  finish(): void;
  /** Ends it and drops what was heard. */
  cancel(): void;
}

const BLOCKED =
  "The microphone or speech recognition is blocked for this app. Allow it in your phone's settings and try Talk again.";
const REFUSED = ["not-allowed", "service-not-allowed"];
const reasonOf = (error: string): string =>
  REFUSED.includes(error) ? BLOCKED : `Speech recognition stopped (${error}). Try Talk again.`;

/** They end it as silence does. */
const NOTHING = ["no-speech", "aborted"];

interface Results extends Event {
  results: ArrayLike<ArrayLike<{ transcript: string }>>;
}

/** Listens with the browser's own recogniser until the player pauses. */
export function hearInBrowser(): Hearing<string> {
  const Recognizer = recognizer();
  if (!Recognizer) throw new Error("Speech recognition is not available here.");
  const ears = new Recognizer();
  Object.assign(ears, {
    lang: navigator.language || "en-US",
    continuous: false,
    interimResults: false,
    maxAlternatives: 1,
  });
  let text = "";
  let isDropped = false;
  let end = (): void => {};
  const heard = new Promise<string>((resolve, reject) => {
    end = () => resolve(isDropped ? "" : text.trim());
    ears.addEventListener("error", (event) => {
      const { error = "unknown" } = event as Event & { error?: string };
      if (!NOTHING.includes(error)) reject(new Error(reasonOf(error)));
    });
  });
  ears.addEventListener("result", (event) => {
    const results = Array.from((event as Results).results);
    text = results.map((result) => result[0]?.transcript ?? "").join(" ");
  });
  ears.addEventListener("soundstart", () => showTalk({ isLoud: true }));
  ears.addEventListener("soundend", () => showTalk({ isLoud: false }));
  ears.addEventListener("end", () => end());
  ears.start();

  return {
    heard,
    finish() {
      try {
        ears.stop();
      } catch {
        end();
      }
    },
    cancel() {
      isDropped = true;
      ears.abort();
      end();
    },
  };
}
