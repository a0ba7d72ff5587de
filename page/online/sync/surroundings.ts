import type { Clock, Device, Link, Voice } from "./device";
import type { Look } from "./surveys";

/** All that a run works with. */
export interface Surroundings {
  device: Device;
  link: Link;
  clock: Clock;
  voice: Voice;
  look: Look;
  /** The id of the signed-in account. */
  user: string;
  note(text: string): void;
  /** Play went on meanwhile: another run is needed soon. */
  again(): void;
}
