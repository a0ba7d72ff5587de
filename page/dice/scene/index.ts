/** All that needs the drawing library: the page fetches it when it is idle. */
export { dropSet } from "./materials";
export { fontOf } from "./numerals";
export { pictureOf } from "./picture";
export { screenReport } from "./report";
export { theTable } from "./table";
export { flying, lastFrames, throwDice } from "./throw";
export { warmUp } from "./warm";
