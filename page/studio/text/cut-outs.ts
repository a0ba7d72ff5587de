import { own } from "../../basics/data";

/** A small copy of a picture's painted part, and where it lies in the picture's own frame. */
export interface CutOut {
  file: string;
  x: number;
  y: number;
  w: number;
  h: number;
}

declare global {
  /** Written by `npm run studio` beside the drawings; without it there are no cut-outs. */
  var TW_APPEARANCE_CUTS: Readonly<Record<string, CutOut>> | undefined;
}

export const cutFor = (file: string): CutOut | undefined =>
  own(globalThis.TW_APPEARANCE_CUTS ?? {}, file);

const WHOLE = /href="art\/appearance\/([a-z0-9.-]+)" width="\d+" height="\d+"/g;

/** The same picture from cut-outs, as far as there are any. */
export function withCutOuts(svg: string): string {
  return svg.replace(WHOLE, (whole, name: string) => {
    const cut = cutFor(name);
    if (!cut) return whole;
    const { file, x, y, w, h } = cut;
    // Its pixels are square where it is worn, not in the frame in which it lies.
    return `href="art/appearance/${file}" data-file="${name}" x="${x}" y="${y}" width="${w}" height="${h}" preserveAspectRatio="none"`;
  });
}
