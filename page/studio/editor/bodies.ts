import type { Body } from "../catalogue/types";
import { normalize, type StudioLook } from "../look/look";
import { available } from "../look/offers";

/** By what a body is chosen; each narrows what the next one offers. */
export const AXES = {
  ancestry: "Appearance ancestry",
  sex: "Body",
  build: "Build",
} as const;

export type Axis = keyof typeof AXES;
const ORDER: readonly Axis[] = ["ancestry", "sex", "build"];

const BODIES = available("body");
const bodyOf = ({ body }: StudioLook): Body =>
  BODIES.find(([id]) => id === body)?.[1] ?? BODIES[0]![1];

/** The bodies that agree with the look in all that comes before this choice. */
function candidates(look: StudioLook, axis: Axis): [string, Body][] {
  const now = bodyOf(look);
  const before = ORDER.slice(0, ORDER.indexOf(axis));
  return BODIES.filter(([, body]) => before.every((one) => body[one] === now[one]));
}

export const axisValues = (look: StudioLook, axis: Axis): string[] => [
  ...new Set(candidates(look, axis).map(([, body]) => body[axis])),
];

export const axisOf = (look: StudioLook, axis: Axis): string => bodyOf(look)[axis];

/** The look on another body, which keeps what it can of the other choices. */
export function withBody(look: StudioLook, axis: Axis, value: string): StudioLook | undefined {
  const now = bodyOf(look);
  const fitting = candidates(look, axis).filter(([, body]) => body[axis] === value);
  const others = ORDER.filter((one) => one !== axis);
  const [id] =
    fitting.find(([, body]) =>
      others.every((one) => one === "ancestry" || body[one] === now[one]),
    ) ??
    fitting[0] ??
    [];
  return id && id !== look.body ? normalize({ ...look, body: id }) : undefined;
}
