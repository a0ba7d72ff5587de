import { wordsOf } from "../../basics/report";
import { cloudMeta, entryOf } from "../../campaign/library/library";
import { emit } from "../../campaign/live/events";
import { isRemote } from "../../campaign/live/guest-view";
import { webStore } from "../../campaign/saves/browser-store";
import { noteWork } from "../../campaign/saves/status";
import { toast } from "../../kit/notices";
import { server } from "../server";
import { changed, session, signedIn } from "../session";
import { campaignSync } from "./campaign";
import type { Failure } from "./device";
import { deviceHere } from "./device-here";
import { linkHere, sameAccount } from "./link-here";
import { type Answers, askGone as ask, askAllGone, welcome } from "./questions";
import { recordHere, replacedHere, twoVersions } from "./records-here";
import { syncOnce } from "./run";
import type { Surroundings } from "./surroundings";
import { surveys } from "./surveys";

const MOST_NOTES = 10;
const AGAIN_MS = 1500;
const LOCK_MS = 30_000;

const look = surveys(deviceHere);

const answers: Answers = {
  keepHere(ids) {
    for (const id of ids) cloudMeta(id, { ...recordHere(id), gone: true, goneKept: true });
  },
  putBack(ids) {
    for (const id of ids) cloudMeta(id, null);
    const name = entryOf(ids[0] ?? "")?.name ?? "Your campaign";
    const what = ids.length === 1 ? `“${name}” is` : `${ids.length} campaigns are`;
    toast(`${what} going back into your account…`, "good");
    void sync();
  },
};

/** Asks what becomes of a campaign that the account no longer has. */
export function askGone(id: string): void {
  ask(id, answers);
}

const isPossible = (): boolean => signedIn() && server() !== "" && !isRemote();

function surroundings(): Surroundings {
  const check = sameAccount();
  return {
    device: {
      ...deviceHere,
      // A record that names an account which is gone would keep the campaign from the next one.
      setRecord(id, record) {
        check();
        deviceHere.setRecord(id, record);
      },
      add(state, suffix) {
        check();
        return deviceHere.add(state, suffix);
      },
      openArrived(id) {
        check();
        return deviceHere.openArrived(id);
      },
    },
    link: linkHere(check),
    clock: Date,
    look,
    user: String(session.user?.id ?? ""),
    voice: {
      gone: askGone,
      allGone: (ids) => askAllGone(ids, answers),
      arrived: welcome,
    },
    note: (text) => void session.notes.unshift(text),
    again: () => {
      isDueAgain = true;
    },
  };
}

/** Two windows of one browser share their campaigns: only one of them syncs at a time. */
async function alone(run: () => Promise<void>): Promise<void> {
  const locks = globalThis.navigator?.locks;
  if (!locks) return run();
  let hasBegun = false;
  const begin = async (): Promise<void> => {
    hasBegun = true;
    await run();
    // What the next window doesn't find on the disk it would bring a second time.
    await webStore.flush?.().catch(() => {});
  };
  try {
    await locks.request("lanternfall.sync", { signal: AbortSignal.timeout(LOCK_MS) }, begin);
  } catch (error) {
    // The other one is still at it, and does the same work.
    if (hasBegun) throw error;
  }
}

let running: Promise<void> | undefined;
/** Something has changed while a run was under way. */
let isDueAgain = false;

async function run(): Promise<void> {
  const before = session.status;
  Object.assign(session, { status: "syncing", error: "" });
  changed();
  try {
    const { problems, isDone } = await syncOnce(surroundings());
    session.notes.length = Math.min(session.notes.length, MOST_NOTES);
    if (isRemote()) {
      session.status = before;
      return;
    }
    // One campaign's missing chapter says nothing against the others.
    if (isDone) session.lastSync = Date.now();
    const status = problems.length ? "error" : "synced";
    Object.assign(session, { status, error: problems.join(" ") });
  } catch (error) {
    const status = (error as Failure).offline ? "offline" : "error";
    Object.assign(session, signedIn() ? { status, error: wordsOf(error) } : { status: "off" });
  }
}

async function runAndTell(): Promise<void> {
  const done = noteWork("Syncing…");
  const untold = (): number => twoVersions().length + replacedHere().length;
  const before = untold();
  try {
    if (isPossible()) await alone(run);
  } finally {
    running = undefined;
    done();
    changed();
    // The player reads at once which version is which.
    if (untold() > before) emit("library");
    if (isDueAgain) {
      isDueAgain = false;
      setTimeout(sync, AGAIN_MS);
    }
  }
}

/** Brings the campaigns of this device and of the account in step; never rejects. */
export function sync(): Promise<void> {
  if (running) isDueAgain = true;
  // Begun after it is noted: a run that ends at once, signed out, would be under way for ever.
  running ??= Promise.resolve().then(runAndTell);
  return running;
}

/** Done once no sync is under way. */
export async function whenSynced(): Promise<void> {
  while (running) await running;
}

/** Brings the campaign's missing chapters from the account. */
export async function fetchChapters(id: string): Promise<void> {
  const seen = isPossible() && (await look(id));
  if (seen) await campaignSync(surroundings()).fetchChapters(id, seen);
}
