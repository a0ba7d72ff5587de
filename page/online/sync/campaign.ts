import { clone, parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { heavy } from "../../campaign/heavy";
import type { CampaignState } from "../../campaign/record";
import { chapterRoad } from "./chapters";
import { type Action, decide } from "./decide";
import type { Clock, Device, Entry, Link, Voice } from "./device";
import { records } from "./record";
import { compared } from "./stories";
import type { Look, Seen } from "./surveys";

export interface Surroundings {
  device: Device;
  link: Link;
  clock: Clock;
  voice: Voice;
  look: Look;
  /** The id of the signed-in account. */
  user: string;
  note(text: string): void;
  /** Play went on meanwhile: another run is needed soon. */
  again(): void;
}

/** One campaign on its way through a run. */
interface Job {
  entry: Entry;
  seen: Seen;
  /** The account's revision, when it has the campaign. */
  rev?: number | undefined;
  /** The account's version, once it was downloaded. */
  theirs?: Seen | undefined;
}

/** After an answer that settles one thing the facts are looked at once more; twice is enough. */
const MOST_LOOKS = 4;

const COPY_TAGS = /(\s*\((from another device|copy from another device[^)]*)\))+\s*$/i;

export const cleanName = (name: unknown): string =>
  String(name ?? "").replace(COPY_TAGS, "") || "Campaign";

/** Brings one campaign after the other in step with the account. */
export function campaignSync(around: Surroundings) {
  const { device, link, clock, voice, look, user } = around;
  const agreed = records(device, user);
  const road = chapterRoad(device, link, agreed);

  /** The downloaded campaign, when it may take a place here. */
  function admitted({ text }: Seen): CampaignState {
    const state = parsed(text) as CampaignState;
    const problems = device.problems(state);
    if (!problems.length) return state;
    throw new Refusal(`The version in your account can't be read here: ${problems.join("; ")}`);
  }

  async function download(uid: string): Promise<Seen | undefined> {
    const text = await link.download(uid);
    if (text === undefined) return undefined;
    const found = await heavy("survey", text);
    if (!found) throw new Refusal("The version in your account arrived damaged.");
    return { ...found, text };
  }

  /** The campaign's text when nobody has played since the run looked at it. */
  async function unplayed({ entry, seen }: Job): Promise<string | undefined> {
    const now = await look(entry.id);
    const isStill = now?.hash === seen.hash && now.uid === seen.uid;
    if (isStill && !device.isVisiting() && !device.isBusy(entry.id)) return now.text;
    around.again();
    return undefined;
  }

  /** What the account and this device have now is the same. */
  async function settle(id: string, rev: number, more: object = {}): Promise<void> {
    const now = await look(id);
    if (now) agreed.set(id, now.uid, { rev, hash: now.hash, at: clock.now(), ...more });
  }

  async function upload({ entry: { id } }: Job, base: number): Promise<void> {
    const now = await look(id);
    if (!now) return;
    const { hash, uid, text } = now;
    // Whoever finds the save must find the story that it lists.
    await road.inStep(id, now);
    agreed.set(id, uid, { ...agreed.get(id, uid), pending: { hash, base } });
    const rev = await link.upload(uid, text, base);
    agreed.set(id, uid, { rev, hash, at: clock.now() });
  }

  async function take(job: Job, keepsCopy: boolean): Promise<void> {
    const { id, name } = job.entry;
    job.theirs ??= await download(job.seen.uid);
    if (!job.theirs) return;
    const state = admitted(job.theirs);
    // Each device calls the versions of a campaign as it came to them.
    const isNamed = cleanName(state.campaign.name) === cleanName(name);
    if (isNamed) state.campaign.name = name;
    await road.inStep(id, job.theirs);
    let expected = await unplayed(job);
    if (expected === undefined) return;
    if (keepsCopy) {
      if (!(await device.keepCopy(id, expected))) {
        throw new Refusal("There is no room to keep a copy of the version here first.");
      }
      expected = await unplayed(job);
      if (expected === undefined) return;
    }
    if (await device.replace(id, state, expected)) await settle(id, job.rev!);
    else around.again();
  }

  /** Adds the other version of a campaign that is here, under a name that says where it was played. */
  async function addBeside(state: CampaignState, rev: number, beside: string): Promise<string> {
    const date = { month: "short", day: "numeric" } as const;
    const day = new Date(clock.now()).toLocaleDateString(undefined, date);
    state.campaign.name = cleanName(state.campaign.name);
    const id = device.add(state, ` (copy from another device, ${day})`);
    await settle(id, rev, { beside });
    return id;
  }

  /** Both were played: this one becomes a campaign of its own, and the account's stands beside it. */
  async function keepBoth(job: Job): Promise<void> {
    const { id, name } = job.entry;
    const theirs = admitted(job.theirs!);
    // Under its new id the account will not have them.
    await road.bring(id, job.seen);
    const expected = await unplayed(job);
    if (expected === undefined) return;
    const own = parsed(expected) as CampaignState;
    own.campaign.uid = device.newUid();
    // First of all: a page that closes now leaves two campaigns that both find their way.
    if (!(await device.replace(id, own, expected))) return around.again();
    device.setRecord(id, null);
    const copy = await addBeside(theirs, job.rev!, id);
    around.note(`“${name}” was changed on two devices: you have both versions now.`);
    await upload(job, 0);
    await road.inStep(copy, job.theirs!);
  }

  function gone({ entry: { id, name }, seen: { uid } }: Job): void {
    agreed.set(id, uid, { ...agreed.get(id, uid), gone: true });
    around.note(
      `“${name}” was deleted from your account on another device. It stays on this device.`,
    );
    voice.gone(id);
  }

  /** Downloads the account's version and sees how the two stories stand. */
  async function compare(job: Job): Promise<void> {
    const { uid } = job.seen;
    job.theirs ??= await download(uid);
    // Deleted a moment ago: the next run finds that out from the list.
    if (!job.theirs) around.again();
  }

  const ACTS: Record<Exclude<Action, "leave">, (job: Job) => unknown> = {
    wait: () => {},
    look: compare,
    upload: (job) => upload(job, job.rev ?? 0),
    agree: ({ entry: { id }, seen: { uid }, rev, theirs }) => {
      agreed.set(id, uid, { rev: rev!, hash: theirs!.hash, at: clock.now() });
    },
    take: (job) => take(job, false),
    takeOver: (job) => take(job, true),
    keepBoth,
    gone,
    askAgain: ({ entry }) => voice.gone(entry.id),
  };
  const GOES_ON: readonly Action[] = ["look", "agree"];

  async function actionFor({ entry, seen, rev, theirs }: Job): Promise<Action> {
    const { id, isStarter } = entry;
    const copy = theirs && {
      hash: theirs.hash,
      story:
        theirs.hash === seen.hash
          ? "ahead"
          : await compared(seen, road.idsHere(id), theirs, road.idsThere(seen.uid)),
    };
    return decide({
      user,
      here: { hash: seen.hash, isStarter: isStarter && !seen.isPlayed, isBusy: device.isBusy(id) },
      account: rev === undefined ? undefined : { rev, copy },
      agreed: agreed.get(id, seen.uid),
    });
  }

  /** The campaign as it stands; one of the first versions is given its permanent id. */
  async function seenOf({ id }: Entry): Promise<Seen | undefined> {
    const seen = await look(id);
    if (!seen || seen.uid) return seen;
    await device.replace(id, clone(parsed(seen.text)) as CampaignState, seen.text);
    return look(id);
  }

  /** False while a chapter of a synced story is missing on either side. */
  async function isWhole({ id }: Pick<Entry, "id">): Promise<boolean> {
    const now = await look(id);
    if (!now) return true;
    const { rev, gone, user: owner } = agreed.get(id, now.uid);
    return !rev || gone || owner !== user || road.inStep(id, now);
  }

  async function bring(entry: Entry, rev: number | undefined): Promise<boolean> {
    let seen = await seenOf(entry);
    const job = { entry, rev } as Job;
    for (let count = 0; seen && count < MOST_LOOKS; count++) {
      job.seen = seen;
      const action = await actionFor(job);
      if (action !== "leave") await ACTS[action](job);
      if (!GOES_ON.includes(action) || !job.theirs) break;
      seen = await look(entry.id);
    }
    return isWhole(entry);
  }

  /** The campaign here that was one with this one once: another device made two of it. */
  async function versionHere({ turns }: Seen, name: string): Promise<string | undefined> {
    const ids = new Set(turns);
    for (const entry of device.campaigns()) {
      if (cleanName(entry.name) !== name) continue;
      if ((await look(entry.id))?.turns.some((id) => ids.has(id))) return entry.id;
    }
    return undefined;
  }

  async function isHere(uid: string): Promise<boolean> {
    for (const { id } of device.campaigns()) if ((await look(id))?.uid === uid) return true;
    return false;
  }

  /** A campaign that this device doesn't know yet; gives its id here. */
  async function arrive(uid: string, rev: number): Promise<string | undefined> {
    if (await isHere(uid)) return undefined;
    const theirs = await download(uid);
    // Another window may have brought it meanwhile.
    if (!theirs || (await isHere(uid))) return undefined;
    const state = admitted(theirs);
    const beside = await versionHere(theirs, cleanName(state.campaign.name));
    if (beside) return addBeside(state, rev, beside);
    const id = device.add(state, "");
    await settle(id, rev);
    return id;
  }

  return { bring, arrive, isWhole, agreed, fetchChapters: road.bring };
}
