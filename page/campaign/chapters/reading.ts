import { heavy } from "../heavy";
import type { CampaignState, Turn } from "../record";
import { key, readRaw } from "./storage";
import { type StoryChapter, turnsOf } from "./text";
import { type ChapterTurns, earlierTurns, putBack } from "./whole";

/** Rejects with "Not a story chapter" for any other text, and for a damaged one. */
export async function decode(text: string): Promise<StoryChapter> {
  return JSON.parse(await heavy("unpacked", text)) as StoryChapter;
}

/** Null when nothing is stored under the name, or no story. */
export async function read(id: string, name: string): Promise<StoryChapter | null> {
  const text = await readRaw(key(id, name));
  const chapter = text === null ? null : await decode(text);
  const turns = turnsOf(chapter);
  return chapter && turns ? { ...chapter, turns } : null;
}

function chaptersOf({ campaign, saga }: CampaignState, id?: string): Promise<ChapterTurns> {
  const turnsOf = async (name: string): Promise<Turn[] | null> => {
    const chapter = await read(id || campaign.id, name).catch(() => null);
    return chapter?.turns ?? null;
  };
  return Promise.all((saga?.archive?.list ?? []).map(({ name }) => turnsOf(name)));
}

/** Every turn of the story, oldest first. */
export async function fullTurns(state: CampaignState, id?: string): Promise<Turn[]> {
  return [...earlierTurns(state, await chaptersOf(state, id)), ...state.saga.turns];
}

/** The campaign as an ordinary save with its whole story. */
export async function whole(state: CampaignState, id?: string): Promise<CampaignState> {
  if (!state.saga?.archive?.list?.length) return state;
  return putBack(state, await chaptersOf(state, id));
}
