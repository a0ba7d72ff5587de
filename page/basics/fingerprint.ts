const START = 2_166_136_261;
const STEP = 16_777_619;

/** Tells two texts apart without keeping either: 32 bits over the whole letters, and the length. */
export function fingerprint(text: string): string {
  let hash = START;
  for (let place = 0; place < text.length; place++) {
    hash = Math.imul(hash ^ text.charCodeAt(place), STEP);
  }
  return `${(hash >>> 0).toString(36)}:${text.length}`;
}
