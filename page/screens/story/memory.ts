import { vs } from "../../kit/memory";

/** What the screen remembers while the page is open. */
export const memory = vs("story", {
  /** What stands in the typing box. */
  draft: "",
  /** The player wrote in it since it was last emptied or filled by the page. */
  isWritten: false,
  /** The campaign that it was written for. */
  campaign: "",
  /** The log follows the newest text. */
  stick: false,
  /** Draws every turn of the save, not just the newest. */
  showAll: false,
  /** The campaign whose greeting after a while was put away. */
  resumeHidden: "",
});
