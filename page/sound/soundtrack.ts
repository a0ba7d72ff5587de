import { outlet } from "./graph/outlet";

export const SOUNDTRACK = {
  threshold: -14,
  ratio: 4,
  room: { seconds: 3, power: 2.6, level: 0.35 },
};

/** Music and effects share one audio graph. */
export const soundtrack = outlet(SOUNDTRACK);
