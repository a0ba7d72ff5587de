import { type Markup, raw } from "../../basics/markup";
import { clamp } from "../../basics/numbers";
import { inPicture, LANDMARKS } from "../catalogue/landmarks";

/** The same picture seen from closer: so many times, about a point in shares of the view. */
export function near({ text }: Markup, zoom: number, [x, y]: readonly [number, number]): Markup {
  return raw(
    text.replace(
      /viewBox="(\S+) (\S+) (\S+) \S+"/,
      (_, left: string, top: string, size: string) => {
        const part = Number(size) / zoom;
        // About that point, which so stays where it is.
        const at = (start: string, share: number): number =>
          Number(start) + share * (Number(size) - part);
        return `viewBox="${at(left, x)} ${at(top, y)} ${part} ${part}"`;
      },
    ),
  );
}

/** Where a point of the head lies in the view, in the units in which heads are drawn. */
export function shareOf(body: string, crop: string, x: number, y: number): [number, number] {
  const [left = 0, top = 0, size = 1] = crop.split(" ").map(Number);
  const landmarks = LANDMARKS.get(body);
  if (!landmarks) return [0.5, 0.33];
  const [across, down] = inPicture(landmarks, x, y);
  return [clamp((across - left) / size, 0, 1), clamp((down - top) / size, 0, 1)];
}
