export { normalizeHero } from "./hero";
export { migrate } from "./migrate";
export { markNow } from "./session-mark";
export { admit, validateSave } from "./validate";
