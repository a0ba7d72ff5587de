import { wordsOf } from "../../basics/report";

/** What the device can draw in three dimensions; asked without the drawing library. */
export interface Graphics {
  works: boolean;
  /** The processor draws in place of a graphics card: every pixel counts. */
  isSoftware: boolean;
  error?: string;
}

const SOFTWARE = /swiftshader|llvmpipe|software|basic render/i;

function probe(): Graphics {
  const canvas = document.createElement("canvas");
  const context = canvas.getContext("webgl2");
  if (!context) return { works: false, isSoftware: false };
  const details = context.getExtension("WEBGL_debug_renderer_info");
  const name = context.getParameter(details?.UNMASKED_RENDERER_WEBGL ?? context.RENDERER);
  // A page may hold few contexts at a time.
  context.getExtension("WEBGL_lose_context")?.loseContext();
  return { works: true, isSoftware: SOFTWARE.test(String(name)) };
}

let known: Graphics | undefined;

/** Tried out at the first question: it takes too long for the page's start. */
export function graphics(): Graphics {
  if (known) return known;
  try {
    known = probe();
  } catch (error) {
    known = { works: false, isSoftware: false, error: wordsOf(error) };
  }
  return known;
}
