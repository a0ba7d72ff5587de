export interface Figure {
  name: string;
  value: number;
  unit: string;
  /** What it should be at most, in the figure's own unit. */
  goal?: string | undefined;
}

/** The middle one of several runs in milliseconds, after two that only warm up. */
export function median(run: () => unknown, times = 15): number {
  const timings: number[] = [];
  for (let count = -2; count < times; count++) {
    const begun = performance.now();
    run();
    if (count >= 0) timings.push(performance.now() - begun);
  }
  return timings.sort((one, other) => one - other)[Math.floor(times / 2)]!;
}
