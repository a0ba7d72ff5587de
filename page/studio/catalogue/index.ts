import { assemble } from "./assemble";
import { SKINS } from "./skins";

/** The finished catalogue: made once, and never changed afterwards. */
export const catalogue = assemble();
Object.assign(catalogue.skin, SKINS);
