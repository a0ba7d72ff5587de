import { html, type Markup } from "../../../basics/markup";
import { setOf } from "../../../dice/sets";
import { THEMES } from "../../../dice/sets/themes";
import { dice3d } from "../../../dice/three-d";
import { idle } from "../../../kit/idle";

const PIXELS = 180;
const WAIT_MS = 300;

/** The addresses of what was drawn, by set; they hold until the page closes. */
const drawn = new Map<string, string>();

function drop(id: string): void {
  const address = drawn.get(id);
  if (address) URL.revokeObjectURL(address);
  drawn.delete(id);
}

/** In every redraw of the screen, whole pictures in the markup would weigh half a megabyte. */
function addressOf(picture: string): string {
  const bytes = Uint8Array.from(atob(picture.split(",")[1]!), (letter) => letter.charCodeAt(0));
  return URL.createObjectURL(new Blob([bytes], { type: "image/png" }));
}

function face(id: string): string {
  const { base, base2 } = setOf(id);
  const address = drawn.get(id);
  return address ? `url("${address}")` : `linear-gradient(135deg, ${base}, ${base2})`;
}

/** One die of the set, or its colours until it is drawn. */
export const setPicture = (id: string): Markup =>
  html`<i class="dice-picture ${!drawn.has(id) && "swatch"}" data-picture="${id}" style="background-image:${face(id)}"></i>`;

/** Brings the picture on the page in line, without a redraw. */
function show(id: string): void {
  const picture = document.querySelector<HTMLElement>(`[data-picture="${id}"]`);
  if (!picture) return;
  picture.style.backgroundImage = face(id);
  picture.classList.toggle("swatch", !drawn.has(id));
}

function paint(id: string): boolean {
  const picture = dice3d.thumbnail(id, 20, PIXELS);
  if (picture) drawn.set(id, addressOf(picture));
  show(id);
  return !!picture;
}

/** The player's own set looks different now. */
export function repaint(id: string): void {
  drop(id);
  paint(id);
}

/** Another style of numerals changes every picture. */
export function forgetPictures(): void {
  for (const id of [...drawn.keys()]) drop(id);
}

const pause = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve, WAIT_MS));

let isPainting = false;

/** Draws what is missing, one die in each idle moment, while somebody looks at the page. */
export async function paintMissing(section: HTMLElement): Promise<void> {
  if (isPainting) return;
  isPainting = true;
  const isSeen = (): boolean => section.isConnected && !section.hidden;
  // Another style of numerals may be chosen meanwhile: what is missing is asked anew each time.
  const missing = (): string | undefined => Object.keys(THEMES).find((id) => !drawn.has(id));
  let isDrawing = await dice3d.ready();
  while (isDrawing && isSeen() && missing()) {
    await idle();
    const id = missing();
    // A die that is drawn now would make those in the air stutter.
    if (dice3d.busy()) await pause();
    else if (id) isDrawing = paint(id);
  }
  isPainting = false;
}
