/*
 * Starts the recap: picks the slides of the open campaign, gathers the portraits of the heroes who
 * are not away, and hands both to show.
 */
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import type { Face } from "../../kit/shared/portrait";
import { list } from "../../rules/heroes/list";
import { TW } from "../../tw";
import { show } from "./show";
import { type Span, slides } from "./slides";

/**
 * The two covers are there even without a story, so three slides mean at least one told moment.
 */
const FEWEST = 3;
const PORTRAIT = 120;

/** Who is at the table, for the last slide. */
function faces(state: CampaignState): Face[] {
  const isPainted = prefs.get().mode !== "imagination";
  return list(state)
    .filter(({ away }) => !away)
    .map(({ name, color, view }) => {
      // In "imagination" mode, or with no portrait at hand, this is falsy and the spread below
      // adds no portrait field.
      const portrait = isPainted && TW.portrait?.svg(view.character, PORTRAIT);
      return { name, color, ...(portrait && { portrait }) };
    });
}

/** Tells the story on the big screen; gives the number of slides. */
export function play(span: Span = {}): number {
  const state = get();
  const chosen = slides(state, span);
  if (chosen.length < FEWEST) {
    toast("Play a little more first: the recap needs a few Game Master replies.", "bad");
  } else show(chosen, faces(state));
  return chosen.length;
}
