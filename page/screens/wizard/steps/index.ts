import { abilities } from "./abilities";
import { begin } from "./begin";
import { classStep } from "./class";
import { format } from "./format";
import { gear } from "./gear";
import { modules } from "./modules";
import { origin } from "./origin";
import { persona } from "./persona";
import type { Step } from "./step";
import { world } from "./world";

export const STEPS: readonly Step[] = [
  format,
  modules,
  origin,
  classStep,
  abilities,
  persona,
  gear,
  world,
  begin,
];
