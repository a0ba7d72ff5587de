import { html, type Markup } from "../../basics/markup";

/** Drawings that the page has made ready to show, and those on their way. */
const ready = new Set<string>();
const coming = new Map<string, Promise<unknown>>();

const canMakeReady = (): boolean => typeof Image.prototype.decode === "function";

function makeReady(address: string): Promise<unknown> {
  const known = coming.get(address);
  if (known) return known;
  const picture = new Image();
  picture.src = address;
  const decoding = picture.decode().then(() => ready.add(address));
  coming.set(address, decoding);
  // The next try loads it afresh.
  decoding.catch(() => coming.delete(address));
  return decoding;
}

/** The drawings of a picture that aren't ready yet. */
function missing({ text }: Markup): string[] {
  if (!canMakeReady()) return [];
  const addresses = Array.from(text.matchAll(/ href="([^"]+)"/g), ([, one = ""]) => one);
  return [...new Set(addresses)].filter((address) => !ready.has(address));
}

/** The look as a whole: never a piece over a bare head while the rest is loading. */
export class Preview {
  state: "shown" | "pending" | "failed" = "shown";
  private revision = 0;

  /** Asks for what the picture needs; `settled` is called when that was the latest picture. */
  prepare(picture: Markup, settled: () => void): void {
    const now = ++this.revision;
    const addresses = missing(picture);
    this.state = addresses.length ? "pending" : "shown";
    if (!addresses.length) return;
    const settle = (state: Preview["state"]) => (): void => {
      if (now !== this.revision) return;
      this.state = state;
      settled();
    };
    Promise.all(addresses.map(makeReady)).then(settle("shown"), settle("failed"));
  }

  markup(picture: Markup): Markup {
    if (this.state === "failed") {
      return html`
        <div class="studio-stage"><p role="alert">Some artwork could not load.</p>
          <button type="button" class="btn small" data-act="retry">Retry preview</button></div>`;
    }
    return html`<div class="studio-stage"${this.state === "pending" && html` aria-busy="true"`}>${picture}</div>`;
  }
}
