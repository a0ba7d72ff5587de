import type { Markup } from "../../../basics/markup";
import type { Answers } from "../answers";

/** What a page still waits for. */
export interface Lack {
  text: string;
  /** The selector of the control that gives it: the page goes there. */
  at: string;
}

/** One page of the book: the right page asks, the left one tells what was answered. */
export interface Step {
  title: string;
  /** Left out in a campaign without a character sheet. */
  isHeros?: boolean;
  draw(answers: Answers): Markup;
  /** Its lower part is drawn a frame after the page was opened. */
  isLong?: true;
  /** What stands on the left page, under the picture. */
  about(answers: Answers): Markup;
  /** What must be picked before the next page: it stays in view while the page scrolls. */
  needs?(answers: Answers): Markup;
  /** Why the next page must wait; nothing when it needn't. */
  check?(answers: Answers): Lack | false | undefined;
}
