import { wordsOf } from "../../basics/report";
import { campaignSync } from "./campaign";
import type { Entry, Failure } from "./device";
import type { Surroundings } from "./surroundings";

export interface Outcome {
  /** What keeps some campaign from being in step; nothing when all are. */
  problems: string[];
  /** Nothing but chapters is missing, which another device has yet to send. */
  isDone: boolean;
}

/** Failures that hold for all campaigns: without a line or a sign-in none gets further. */
const endsRun = ({ offline, status }: Failure): boolean => !!offline || status === 401;
const IS_STALE = 409;

/** Fewer than these may have been deleted one by one. */
const FEWEST_AT_ONCE = 2;

/** Brings this device and the account in step, once. Rejects when the run could not be ended. */
export async function syncOnce(around: Surroundings): Promise<Outcome> {
  const { device, link, look, voice, user } = around;
  const problems: string[] = [];
  let isDone = true;
  await device.ready();
  const list = await link.list();
  const revs = new Map(list.map(({ id, rev }) => [id, rev]));
  const { bring, arrive, isWhole, agreed } = campaignSync(around);

  /** One campaign's trouble is no reason to leave the others behind. */
  async function attempt(name: string, step: () => Promise<boolean>): Promise<void> {
    try {
      if (await step()) return;
      problems.push(`Some of the oldest story of “${name}” is still on another device.`);
    } catch (error) {
      if (endsRun(error as Failure)) throw error;
      isDone = false;
      if ((error as Failure).status === IS_STALE) around.again();
      problems.push(`“${name}”: ${wordsOf(error)}`);
    }
  }

  /** A guest's own campaigns wait until the visit is over. */
  function isVisiting(): boolean {
    if (device.isVisiting()) around.again();
    return device.isVisiting();
  }

  /** Campaigns that were in the account the last time, and are not in its list. */
  async function vanished(entries: readonly Entry[]): Promise<Set<string>> {
    const inStep: [id: string, isListed: boolean][] = [];
    for (const { id } of entries) {
      const seen = await look(id);
      const record = seen && agreed.get(id, seen.uid);
      if (record?.rev && record.user === user && !record.gone) {
        inStep.push([id, revs.has(seen!.uid)]);
      }
    }
    const missing = inStep.filter(([, isListed]) => !isListed).map(([id]) => id);
    const isMost = missing.length >= FEWEST_AT_ONCE && missing.length * 2 > inStep.length;
    return new Set(isMost ? missing : []);
  }

  const entries = device.campaigns();
  const waiting = await vanished(entries);
  if (waiting.size) voice.allGone([...waiting]);
  for (const entry of entries) {
    if (isVisiting()) return { problems, isDone };
    if (waiting.has(entry.id)) continue;
    const seen = await look(entry.id);
    await attempt(entry.name, () => bring(entry, seen && revs.get(seen.uid)));
  }

  const arrived: string[] = [];
  try {
    for (const { id: uid, rev } of list) {
      if (isVisiting()) return { problems, isDone };
      await attempt("A campaign of your account", async () => {
        const id = await arrive(uid, rev);
        if (id) arrived.push(id);
        return !id || isWhole({ id });
      });
    }
  } finally {
    // A later run finds them here: what a bad line has brought is opened now or never.
    const [first] = device.isVisiting() ? [] : arrived;
    if (first && device.openArrived(first)) voice.arrived(arrived.length);
  }
  return { problems, isDone };
}
