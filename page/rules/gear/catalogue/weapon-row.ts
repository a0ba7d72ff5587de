/** In the order in which a line lists them. */
type Trait =
  | "ammunition"
  | "finesse"
  | "heavy"
  | "light"
  | "loading"
  | "reach"
  | "special"
  | "thrown"
  | "two-handed"
  | "versatile";

export interface WeaponRow {
  name: string;
  training: `${"simple" | "martial"} ${"melee" | "ranged"}`;
  /** Dice and kind of damage. */
  damage: string;
  traits?: readonly Trait[];
  /** Feet, without disadvantage and at most. */
  range?: readonly [normal: number, long: number];
  /** The dice of a grip with both hands. */
  versatile?: string;
  value: number;
  weight: number;
  desc: string;
}
