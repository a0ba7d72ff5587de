import { html } from "../../basics/markup";
import { TW } from "../../tw";
import { registerKeys } from "../keys/table";
import { apply } from "./apply";

/** The dialog of the correction adds itself while it loads. */
export interface ClassRepair {
  apply: typeof apply;
  open?(): void;
}

/** A hero who was made with the wrong class is rebuilt as another one. */
export const classRepair: ClassRepair = { apply };

declare module "../../tw" {
  interface Modules {
    classRepair: ClassRepair;
  }
}

TW.classRepair = classRepair;

// Not taught: the Game Master meets it in the refusal of a mere class label.
registerKeys({
  key: "rebuildClass",
  apply: (state, value, log) => log.op(html`Starting class rebuilt: ${apply(state, value)}`),
});
