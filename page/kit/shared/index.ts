/** The pieces that several screens share. They take small models and know no campaign. */
export * from "./call";
export * from "./changes";
export * from "./counter";
export * from "./dials";
export * from "./drawers";
export { DRAWING_NAMES, type Drawing } from "./drawings";
export * from "./gauge";
export * from "./hero";
export * from "./hero-plate";
export * from "./instruments";
export * from "./picks";
export * from "./portrait";
export * from "./press";
export * from "./roll-plates";
export * from "./rolls";
export * from "./sheets";
export * from "./thing";
export * from "./turn-row";
