import { copied } from "../../basics/data";
import { wordsOf } from "../../basics/report";
import { TW } from "../../tw";
import { heavy } from "../heavy";
import { commit } from "../live/commit";
import { get, open } from "../live/open";
import type { CampaignState, Saga } from "../record";
import { noteWork } from "../saves/status";
import { discard } from "../saves/storage";
import { key, readRaw, writeRaw } from "./storage";
import { packed, type StoryChapter } from "./text";

/** Turns in one chapter. */
export const SIZE = 500;
/** Turns that always stay in the save. */
export const KEEP = 500;

const NAME_LENGTH = 40;

/** A chapter is named after its first turn. */
export function nameFor({ id }: { id?: string }): string {
  return (
    String(id ?? "")
      .replace(/[^\w-]/g, "")
      .slice(0, NAME_LENGTH) || "T"
  );
}

export const encode = (record: StoryChapter): Promise<string> => packed(JSON.stringify(record));

/** Stores a chapter for good; rejects unless it reads back the same. */
export async function seal(id: string, record: StoryChapter): Promise<true> {
  const place = key(id, record.name);
  const turns = JSON.stringify(record.turns);
  const stored = await readRaw(place);
  if (stored !== null) {
    if ((await heavy("turnsText", stored)) === turns) return true;
    throw new Error(`A different chapter ${record.name} is already stored`);
  }
  await writeRaw(place, await heavy("packed", JSON.stringify(record)));
  const written = await readRaw(place);
  if (written !== null && (await heavy("turnsText", written)) === turns) return true;
  discard(place);
  throw new Error("The chapter did not read back the same");
}

/**
 * The name for a new chapter. One that is taken by other turns, or by a text that nobody can read,
 * stays with them: a restore point may list them, and another device may have them. The story must
 * go on into its chapters all the same.
 */
async function freeName({ campaign, saga }: CampaignState, turns: string): Promise<string> {
  const base = nameFor(saga.turns[0]!);
  const listed = new Set(saga.archive?.list.map(({ name }) => name));
  for (let count = 1; ; count++) {
    const end = count > 1 ? `-${count}` : "";
    const name = base.slice(0, NAME_LENGTH - end.length) + end;
    if (listed.has(name)) continue;
    const stored = await readRaw(key(campaign.id, name));
    if (stored === null || (await heavy("turnsText", stored)) === turns) return name;
  }
}

/** Only turns that the summary holds may leave, and never while a reply is on its way. */
const isDue = ({ turns, summarizedUpTo }: Saga): boolean =>
  turns.length >= KEEP + SIZE && summarizedUpTo >= SIZE && !TW.gm?.busy;

function moveOut(saga: Saga, { name, turns }: StoryChapter): void {
  saga.archive ??= { count: 0, list: [] };
  const { archive } = saga;
  const [first, last] = [turns[0]!, turns.at(-1)!];
  saga.turns.splice(0, SIZE);
  saga.summarizedUpTo = Math.max(0, saga.summarizedUpTo - SIZE);
  archive.list.push({
    name,
    turns: SIZE,
    first: first.id,
    last: last.id,
    from: archive.count,
    fromDay: first.day,
    toDay: last.day,
  });
  archive.count += SIZE;
}

async function makeChapter(): Promise<boolean> {
  const state = get();
  const { campaign, saga } = state;
  const { id, uid } = campaign;
  const turns = copied(saga.turns.slice(0, SIZE));
  const text = JSON.stringify(turns);
  const name = await freeName(state, text);
  const from = saga.archive?.count ?? 0;
  const record: StoryChapter = { v: 1, campaign: uid || id, name, from, turns };
  await seal(id, record);

  const now = get();
  const isSame = now.campaign.id === id && now.campaign.uid === uid && !open.remote;
  if (!isSame || !isDue(now.saga)) return false;
  if (JSON.stringify(now.saga.turns.slice(0, SIZE)) !== text) return false;
  const label = `Older story kept in chapter ${(now.saga.archive?.list.length ?? 0) + 1}`;
  const options = { silent: true, noUndo: true, why: "chapter" };
  // The save is written with the next batch: until then the disk has these turns twice.
  commit(label, ({ saga: live }) => moveOut(live, record), options);
  return true;
}

let isAtWork = false;

/** Moves the oldest turns into a chapter, when there are enough of them; true when it did. */
export async function archive(): Promise<boolean> {
  if (isAtWork || open.remote || !Array.isArray(get().saga?.turns) || !isDue(get().saga)) {
    return false;
  }
  isAtWork = true;
  const done = noteWork("Sealing…");
  try {
    return await makeChapter();
  } catch (error) {
    console.warn(`Story chapter not made (the story stays in the save): ${wordsOf(error)}`);
    return false;
  } finally {
    isAtWork = false;
    done();
  }
}
