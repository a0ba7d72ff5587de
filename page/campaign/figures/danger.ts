/** At 30 % of the hit points or below, shown in red; a share that isn't whole counts up. */
export function inDanger(left: number, most: number): boolean {
  return left <= Math.ceil((most * 3) / 10);
}
