import { Refusal } from "../../basics/refusal";
import { isWhole } from "../../campaign/chapters/text";
import { heavy } from "../../campaign/heavy";
import type { Device, Failure, Link } from "./device";
import type { Records } from "./record";
import type { ChapterIds } from "./stories";
import type { Seen } from "./surveys";

type Listed = Seen["chapters"][number];

const IS_TAKEN = 409;

/**
 * Where a chapter lies in the account: under its name, which is its first turn's. Devices that went
 * different ways after that turn each have a chapter of that name; the second lies beside it.
 */
const placesOf = ({ name, last }: Listed): string[] => [name, `${name}~${last}`];

/** The oldest story of the campaigns, which travels apart from them, each chapter once. */
export function chapterRoad(device: Device, link: Link, agreed: Records) {
  const isGood = async (text: string | null, chapter: Listed): Promise<boolean> =>
    text !== null && isWhole(await heavy("turnIds", text), chapter);

  /** The account's text of the chapter; nothing while it has none that is whole. */
  async function find(uid: string, chapter: Listed): Promise<string | undefined> {
    for (const place of placesOf(chapter)) {
      const text = await link.chapter(uid, place);
      if (text !== null && (await isGood(text, chapter))) return text;
    }
    return undefined;
  }

  /** The same chapter of another campaign here: one is a copy of the other, made before it came. */
  async function fromTwin(id: string, chapter: Listed): Promise<string | null> {
    for (const twin of device.campaigns()) {
      const text = twin.id === id ? null : await device.chapter(twin.id, chapter.name);
      if (text === null || !(await isGood(text, chapter))) continue;
      await device.keepChapter(id, chapter.name, text);
      return text;
    }
    return null;
  }

  /** This device's text of the chapter: a damaged one is as good as none. */
  async function own(id: string, chapter: Listed): Promise<string | null> {
    const text = await device.chapter(id, chapter.name);
    return (await isGood(text, chapter)) ? text : fromTwin(id, chapter);
  }

  async function fetch(id: string, uid: string, chapter: Listed): Promise<boolean> {
    const text = await find(uid, chapter);
    if (text !== undefined) await device.keepChapter(id, chapter.name, text);
    return text !== undefined;
  }

  async function send(uid: string, chapter: Listed, text: string): Promise<void> {
    for (const place of placesOf(chapter)) {
      try {
        return await link.sendChapter(uid, place, text);
      } catch (error) {
        if ((error as Failure).status !== IS_TAKEN) throw error;
      }
      // The same turns, packed by another browser, are other letters.
      const theirs = await link.chapter(uid, place);
      const turns = theirs !== null && (await heavy("turnsText", theirs));
      if (turns && turns === (await heavy("turnsText", text))) return;
    }
    // No conflict that another run could settle.
    throw new Refusal("Other chapters of the same names are in your account.");
  }

  /**
   * Sends what the account lacks and fetches what this device lacks; false while some chapter is
   * on neither. A chapter that is refused ends it: the save that lists it has to wait.
   */
  async function inStep(id: string, { uid, chapters }: Pick<Seen, "uid" | "chapters">) {
    const both = new Set(agreed.get(id, uid).chapters);
    const before = both.size;
    try {
      for (const chapter of chapters) {
        const { name } = chapter;
        if (both.has(name)) continue;
        const text = await own(id, chapter);
        if (text !== null) await send(uid, chapter, text);
        if (text !== null || (await fetch(id, uid, chapter))) both.add(name);
      }
    } finally {
      if (both.size !== before) {
        agreed.set(id, uid, { ...agreed.get(id, uid), chapters: [...both] });
      }
    }
    return chapters.every(({ name }) => both.has(name));
  }

  /** Brings every chapter that this device lacks, whatever it once had. */
  async function bring(id: string, { uid, chapters }: Seen): Promise<void> {
    for (const chapter of chapters) {
      if ((await own(id, chapter)) === null) await fetch(id, uid, chapter);
    }
  }

  /** The ids of the turns in this device's chapters, and in the account's. */
  const idsHere =
    (id: string): ChapterIds =>
    async ({ name }) => {
      const text = await device.chapter(id, name);
      return text === null ? [] : heavy("turnIds", text);
    };
  const idsThere =
    (uid: string): ChapterIds =>
    async (chapter) => {
      const text = await find(uid, chapter);
      return text === undefined ? [] : heavy("turnIds", text);
    };

  return { inStep, bring, idsHere, idsThere };
}
