/*
 * Paints a small picture of a room and turns it into the texture that shiny materials reflect. The
 * canvas from `paint` is wrapped as an equirectangular picture, which the generator then filters
 * on the renderer that was passed in.
 */
import {
  CanvasTexture,
  EquirectangularReflectionMapping,
  PMREMGenerator,
  SRGBColorSpace,
  type Texture,
  type WebGLRenderer,
} from "three";

const SIZE = [512, 256] as const;

/** From the zenith, which is what lying dice mirror, down to the floor. */
const WALLS = [
  [0, "#a89d91"],
  [0.1, "#988e84"],
  [0.22, "#4e4741"],
  [0.36, "#4a3b2b"],
  [0.5, "#5c4632"],
  [0.62, "#241c16"],
  [1, "#120d0a"],
] as const;

/**
 * Left, top, width, height and colour, in pixels of the 512 by 256 picture. The last one spans the
 * whole width just above the middle, where the horizon lies.
 */
const LAMPS = [
  [20, 58, 70, 58, "#ffffff"],
  [130, 70, 40, 44, "#dfe9f5"],
  [215, 50, 90, 60, "#f4ead8"],
  [318, 74, 34, 40, "#f0c8a0"],
  [436, 56, 60, 54, "#eef3fa"],
  [0, 122, 512, 8, "#7c7064"],
] as const;

function paint(): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  const [width, height] = SIZE;
  Object.assign(canvas, { width, height });
  const brush = canvas.getContext("2d")!;
  const walls = brush.createLinearGradient(0, 0, 0, height);
  for (const [place, color] of WALLS) walls.addColorStop(place, color);
  brush.fillStyle = walls;
  brush.fillRect(0, 0, width, height);
  // Set only after the walls are filled, so it softens the lamps alone.
  brush.filter = "blur(6px)";
  for (const [x, y, across, down, color] of LAMPS) {
    brush.fillStyle = color;
    brush.fillRect(x, y, across, down);
  }
  return canvas;
}

/** The room that shining things mirror. */
export function studio(renderer: WebGLRenderer): Texture {
  const picture = new CanvasTexture(paint());
  picture.mapping = EquirectangularReflectionMapping;
  picture.colorSpace = SRGBColorSpace;
  const generator = new PMREMGenerator(renderer);
  const { texture } = generator.fromEquirectangular(picture);
  // Both are needed only until the filtered texture exists; that one stays alive for the caller.
  picture.dispose();
  generator.dispose();
  return texture;
}
