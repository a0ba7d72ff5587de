import type { Page } from "@playwright/test";

declare global {
  interface Window {
    /** What the stand-in voices said, and each with whose voice. */
    spoken: { text: string; voice: string; pitch: number; rate: number }[];
    /** The words that the player says next; they are heard as soon as somebody listens. */
    says: string[];
  }
}

/**
 * The browser of the tests has no voices and no recogniser: these speak at once what they are
 * given, and hear what the test puts into `says`.
 */
export const bringVoices = (page: Page, names = ["Zira", "David"]) =>
  page.addInitScript((known: string[]) => {
    window.spoken = [];
    window.says = [];
    const voices = known.map((name) => ({ name, lang: "en-US", localService: true }));

    class Utterance {
      text: string;
      voice = { name: "" };
      pitch = 1;
      rate = 1;
      onstart?: () => void;
      onend?: () => void;
      onerror?: () => void;
      constructor(text: string) {
        this.text = text;
      }
    }

    let queue: Utterance[] = [];
    const next = (): void => {
      const [one] = queue;
      if (!one) return;
      const { text, voice, pitch, rate } = one;
      window.spoken.push({ text, voice: voice.name, pitch, rate });
      one.onstart?.();
      setTimeout(() => {
        if (queue[0] !== one) return;
        queue.shift();
        one.onend?.();
        next();
      }, 60);
    };
    const speaker = {
      getVoices: () => voices,
      get speaking() {
        return queue.length > 0;
      },
      speak(one: Utterance) {
        queue.push(one);
        if (queue.length === 1) next();
      },
      cancel() {
        const dropped = queue;
        queue = [];
        for (const { onerror } of dropped) onerror?.();
      },
      addEventListener() {},
    };

    class Recognizer extends EventTarget {
      private timer = 0;
      start(): void {
        const listen = (): void => {
          const words = window.says.shift();
          if (words === undefined) return;
          this.dispatchEvent(new Event("soundstart"));
          const results = [[{ transcript: words }]];
          this.dispatchEvent(Object.assign(new Event("result"), { results }));
          this.stop();
        };
        this.timer = window.setInterval(listen, 50);
      }
      stop(): void {
        clearInterval(this.timer);
        this.dispatchEvent(new Event("end"));
      }
      abort(): void {
        this.stop();
      }
    }

    const stand = { speechSynthesis: speaker, SpeechSynthesisUtterance: Utterance };
    for (const [name, value] of Object.entries({ ...stand, SpeechRecognition: Recognizer })) {
      Object.defineProperty(window, name, { value, configurable: true });
    }
  }, names);
