/*
 * Draws the current throw once more and reads the picture back at once, so that a test can compare
 * counts, places and lit pixels. Without a throw there is no report.
 */
import { Vector3 } from "three";
import { flying } from "./throw";

const OPAQUE = 200;

/** What is on the screen now, for tests in a browser. */
export function screenReport() {
  const flight = flying();
  if (!flight) return undefined;
  const { table, dice } = flight;
  const { renderer, scene, camera } = table;
  // The canvas forgets its picture once the page has it.
  renderer.render(scene, camera);
  const context = renderer.getContext();
  const { drawingBufferWidth: width, drawingBufferHeight: height } = context;
  const pixels = new Uint8Array(4 * width * height);
  context.readPixels(0, 0, width, height, context.RGBA, context.UNSIGNED_BYTE, pixels);
  let litPixels = 0;
  // Starts at 3 and steps by 4, which meets just the alpha byte of each pixel.
  for (let index = 3; index < pixels.length; index += 4) if (pixels[index]! > OPAQUE) litPixels++;
  const round = (value: number): number => Math.round(100 * value) / 100;
  const screen = dice.map(({ mesh }) => {
    // project changes its vector, so it gets a copy and the die stays put.
    const { x, y } = new Vector3().copy(mesh.position).project(camera);
    return [round(x), round(y)] as const;
  });
  const visible = dice.filter(({ mesh }) => mesh.visible).length;
  return { dice: dice.length, visible, screen, litPixels, buffer: [width, height] as const };
}
