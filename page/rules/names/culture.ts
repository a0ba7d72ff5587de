/**
 * How the people of one culture are called. A list is words between blanks; "_" joins the words
 * of one name. The second part of a full name comes from the one of `sur`, `by` and `pat` that
 * is there.
 */
export interface Culture {
  label: string;
  m: string;
  f: string;
  /** Family names; they come first in a culture with `famFirst`. */
  sur?: string;
  famFirst?: true;
  /** Epithets and places of origin. */
  by?: string;
  /** Called after the father. */
  pat?: true;
  /** One name alone. */
  solo?: true;
}
