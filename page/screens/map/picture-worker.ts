import { type Order, pictureOf } from "./picture";

let last: Promise<void> = Promise.resolve();

async function answer(id: number, order: Order): Promise<void> {
  const picture = await pictureOf(order).catch(() => null);
  postMessage({ id, picture });
}

/**
 * Makes the pictures of the map away from the page, one after the other: side by side, the first
 * would wait until the last one is painted.
 */
addEventListener("message", ({ data }: MessageEvent<{ id: number; order: Order }>) => {
  last = last.then(() => answer(data.id, data.order));
});
