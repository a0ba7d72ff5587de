import { own } from "../../basics/data";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { bridge } from "./bridge";
import { packOf } from "./manifest";

const LABELS: Readonly<Record<string, string>> = {
  prehistoric: "Prehistoric",
  ancient: "Ancient",
  sail: "Age of Sail",
  industrial: "Industrial",
  modern: "Modern",
};

const AT_ONCE = 4;

/** The eras all of whose drawings are here, and those on their way. */
const complete = new Set<string>();
const coming = new Map<string, Promise<true>>();

/** Another size or number of files is another pack. */
const keyOf = (era: string): string => {
  const { files, bytes } = packOf(era) ?? { files: [], bytes: 0 };
  return `tw.appearancePack.${era}.${files.length}-${bytes}`;
};

function wasFetched(era: string): boolean {
  try {
    return localStorage.getItem(keyOf(era)) === "1";
  } catch {
    return false;
  }
}

function remember(era: string): void {
  complete.add(era);
  if (bridge()) return;
  try {
    localStorage.setItem(keyOf(era), "1");
  } catch {
    // A private window fetches it again next time.
  }
}

/** Whether an era needs no pack, or has all of it. */
export function ready(era: string): boolean {
  const pack = packOf(era);
  if (!pack || complete.has(era)) return true;
  const desktop = bridge();
  if (!desktop) return wasFetched(era);
  if (desktop.missing(pack.files).length) return false;
  complete.add(era);
  return true;
}

/**
 * One write of a drawing at a time: it may be in two packs, and one that failed is begun again
 * while its last fetches go on.
 */
const saving = new Map<string, Promise<unknown>>();

function save(file: string, bytes: ArrayBuffer): Promise<unknown> {
  const under = saving.get(file);
  if (under) return under;
  const write = Promise.resolve(bridge()?.save(file, bytes)).finally(() => saving.delete(file));
  saving.set(file, write);
  return write;
}

async function fetchFile(file: string): Promise<void> {
  const isBesidePage = !bridge() && location.protocol !== "file:";
  const server = isBesidePage ? "" : `${TW.cloud?.server() ?? ""}/`;
  const options: RequestInit = isBesidePage ? {} : { cache: "no-store" };
  const answer = await fetch(`${server}art/appearance/${file}`, options);
  if (!answer.ok) throw new Error(`${file}: ${answer.status}`);
  await save(file, await answer.arrayBuffer());
}

async function download(era: string, progress?: (share: number) => void): Promise<true> {
  const all = packOf(era)?.files ?? [];
  const files = bridge()?.missing(all) ?? (complete.has(era) ? [] : all);
  const queue = files.values();
  let done = 0;
  const work = async (): Promise<void> => {
    for (const file of queue) {
      await fetchFile(file);
      done += 1;
      try {
        progress?.(done / files.length);
      } catch {
        // Whoever watches must not stop it.
      }
    }
  };
  await Promise.all(Array.from({ length: Math.min(AT_ONCE, files.length) }, work));
  remember(era);
  return true;
}

/** Brings the whole pack; all who ask meanwhile wait for the same download. */
export function ensure(era: string, progress?: (share: number) => void): Promise<true> {
  if (ready(era)) return Promise.resolve(true);
  const under = coming.get(era);
  if (under) return under;
  const now = download(era, progress).finally(() => coming.delete(era));
  coming.set(era, now);
  return now;
}

/** The same, and the player is told; false when it failed. */
export async function fetchWithNote(era: string): Promise<boolean> {
  if (ready(era)) return true;
  const label = own(LABELS, era) ?? era;
  if (!coming.has(era)) toast(`Downloading ${label} looks for the character studio…`);
  try {
    await ensure(era);
    toast(`${label} looks are ready.`, "good");
    return true;
  } catch {
    toast(`Couldn't download ${label} looks right now. They'll try again next time.`, "bad");
    return false;
  }
}
