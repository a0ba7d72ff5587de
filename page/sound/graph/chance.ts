export function between(least: number, most: number): number {
  return least + (most - least) * Math.random();
}

export function oneOf<T>(list: readonly [T, ...T[]]): T {
  return list[Math.floor(Math.random() * list.length)]!;
}

/** One item for each number below the count, such as the strokes of a hammer. */
export function times<T>(count: number, make: (index: number) => T): T[] {
  return Array.from({ length: count }, (_, index) => make(index));
}
