import { copied } from "../../basics/data";
import type { CampaignState, Chapter, Turn } from "../record";

/** Stands in the story for a chapter that isn't on this device. */
function placeholder({ first, turns, fromDay, toDay }: Chapter): Turn {
  const text = `(Chapter of ${turns} turns from Day ${fromDay}–${toDay} is not on this device yet.)`;
  return { id: first, role: "system", system: true, text } as unknown as Turn;
}

/** The turns of each chapter in the index's order; null for one that is missing. */
export type ChapterTurns = readonly (readonly Turn[] | null)[];

export function earlierTurns({ saga }: CampaignState, chapters: ChapterTurns): Turn[] {
  return (saga.archive?.list ?? []).flatMap(
    (chapter, place) => chapters[place] ?? [placeholder(chapter)],
  );
}

/** An ordinary save with the whole story in it, which every version reads. */
export function putBack(state: CampaignState, chapters: ChapterTurns): CampaignState {
  const earlier = earlierTurns(state, chapters);
  const { archive, ...saga } = copied(state.saga);
  return {
    ...copied({ ...state, saga: undefined }),
    saga: {
      ...saga,
      turns: [...earlier, ...saga.turns],
      // The boundary counts what stands before it now, also where a chapter is missing.
      summarizedUpTo: saga.summarizedUpTo + earlier.length,
    },
  };
}
