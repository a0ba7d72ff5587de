/** All that needs the drawing library: the page fetches it when it is idle. */
export { dropSet } from "./materials";
export { fontOf } from "./numerals";
export { pictureOf } from "./picture";
export { screenReport } from "./report";
export { toShow } from "./shown";
export { theTable } from "./table";
export { flying, lastFrames, makeRoom, throwDice } from "./throw";
export { warmUp } from "./warm";
