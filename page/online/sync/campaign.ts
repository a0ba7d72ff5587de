import { clone, parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { heavy } from "../../campaign/heavy";
import type { CampaignState } from "../../campaign/record";
import { admitted, download } from "./account-versions";
import { agreement } from "./agreement";
import { arrivals } from "./arriving";
import { chapterRoad } from "./chapters";
import { type AccountCopy, type Action, decide } from "./decide";
import type { Entry } from "./device";
import { isSameName, nameOfVersion } from "./names";
import { records } from "./record";
import { compared, comparedSince } from "./stories";
import type { Surroundings } from "./surroundings";
import type { Seen } from "./surveys";

/** One campaign on its way through a run. */
interface Job {
  entry: Entry;
  seen: Seen;
  /** The account's revision, when it has the campaign. */
  rev?: number | undefined;
  /** The account's version, once it was downloaded. */
  theirs?: Seen | undefined;
  /** What both went on from, once it is needed. */
  common?: Seen | undefined;
  story?: AccountCopy["story"];
  /** The account's version when it has become a campaign beside this one. */
  beside?: string;
}

/** After an answer that settles one thing the facts are looked at once more; twice is enough. */
const MOST_LOOKS = 4;

/** Brings one campaign after the other in step with the account. */
export function campaignSync(around: Surroundings) {
  const { device, link, clock, voice, look, user } = around;
  const agreed = records(device, user);
  const road = chapterRoad(device, link, agreed);
  const base = agreement({ device, clock, look, agreed, user });
  const { agree, settle } = base;
  const { arrive, addBeside } = arrivals(around, agreed, base);

  /** The campaign's text when nobody has played since the run looked at it. */
  async function unplayed({ entry, seen }: Job): Promise<string | undefined> {
    const now = await look(entry.id);
    const isStill = now?.hash === seen.hash && now.uid === seen.uid;
    if (isStill && !device.isVisiting() && !device.isBusy(entry.id)) return now.text;
    around.again();
    return undefined;
  }

  async function upload({ entry: { id } }: Job, base: number): Promise<void> {
    const now = await look(id);
    if (!now) return;
    const { hash, uid, text } = now;
    // Whoever finds the save must find the story that it lists.
    await road.inStep(id, now);
    agreed.set(id, uid, { ...agreed.get(id, uid), pending: { hash, base } });
    await agree(id, await link.upload(uid, text, base), now);
  }

  async function keepCopy(id: string, text: string): Promise<string> {
    const copy = await device.keepCopy(id, text);
    if (copy) return copy;
    throw new Refusal("There is no room to keep a copy of the version here first.");
  }

  /** What the player is still to read of, with what gives way now. */
  const untold = ({ entry: { id }, seen: { uid } }: Job, copy: string, what: string[]) => ({
    replaced: [...(agreed.get(id, uid).replaced ?? []), { copy, what }],
  });

  /** Puts a state in the campaign's place, unless somebody played meanwhile; gives its text there. */
  async function putInPlace(job: Job, state: CampaignState): Promise<string | undefined> {
    const { id, name } = job.entry;
    if (isSameName(state.campaign.name, name)) state.campaign.name = name;
    const expected = await unplayed(job);
    if (expected === undefined) return undefined;
    const placed = await device.replace(id, state, expected);
    if (placed === undefined) around.again();
    return placed;
  }

  async function take(job: Job, keepsCopy: boolean): Promise<void> {
    const { entry, seen, rev } = job;
    job.theirs ??= await download(link, seen.uid);
    if (!job.theirs) return;
    const state = admitted(device, job.theirs.text);
    await road.inStep(entry.id, job.theirs);
    if ((await unplayed(job)) === undefined) return;
    const more = keepsCopy ? untold(job, await keepCopy(entry.id, seen.text), []) : undefined;
    const placed = await putInPlace(job, state);
    if (placed !== undefined) await settle(entry.id, rev!, placed, more);
  }

  async function sendOver(job: Job): Promise<void> {
    const { entry, seen, rev, theirs } = job;
    const copy = await keepCopy(entry.id, theirs!.text);
    const record = agreed.get(entry.id, seen.uid);
    agreed.set(entry.id, seen.uid, { ...record, ...untold(job, copy, []) });
    await upload(job, rev!);
  }

  /** Makes one campaign of both versions; where both changed the same, the tale's side holds. */
  async function merge(job: Job): Promise<void> {
    const { entry, seen, rev, theirs, common, story } = job as Required<Job>;
    const { id } = entry;
    const [first, second] = story === "ahead" ? [theirs, seen] : [seen, theirs];
    await road.inStep(id, theirs);
    const { text, lost } = await heavy("merged", common.text, first.text, second.text);
    const isNews = text !== seen.text;
    if ((await unplayed(job)) === undefined) return;
    const isReplaced = isNews && second === seen;
    const copy = (isReplaced || lost.length > 0) && (await keepCopy(id, second.text));
    const placed = isNews ? await putInPlace(job, admitted(device, text)) : seen.text;
    if (placed === undefined) return;
    const more = copy && lost.length ? untold(job, copy, lost) : {};
    if (text === theirs.text) await settle(id, rev, placed, more);
    else await agree(id, rev, theirs, more);
  }

  /** Both were played: this one becomes a campaign of its own, and the account's stands beside it. */
  async function keepBoth(job: Job): Promise<void> {
    const { id, name } = job.entry;
    const theirs = admitted(device, job.theirs!.text);
    // Under its new id the account will not have them.
    await road.bring(id, job.seen);
    const expected = await unplayed(job);
    if (expected === undefined) return;
    const own = parsed(expected) as CampaignState;
    const ownName = nameOfVersion(own.campaign.name, device.deviceName(), clock.now());
    Object.assign(own.campaign, { uid: device.newUid(), name: ownName });
    // First of all: a page that closes now leaves two campaigns that both find their way.
    if ((await device.replace(id, own, expected)) === undefined) return around.again();
    const { replaced } = agreed.get(id, job.seen.uid);
    agreed.set(id, own.campaign.uid, replaced ? { replaced } : {});
    job.beside = await addBeside(theirs, job.rev!, id);
    around.note(`“${name}” was changed on two devices: you have both versions now.`);
    await upload(job, 0);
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
    job.theirs ??= await download(link, uid);
    // Deleted a moment ago: the next run finds that out from the list.
    if (!job.theirs) around.again();
  }

  const ACTS: Record<Exclude<Action, "leave">, (job: Job) => unknown> = {
    wait: () => {},
    look: compare,
    upload: (job) => upload(job, job.rev ?? 0),
    sendOver,
    agree: ({ entry: { id }, rev, theirs }) => agree(id, rev!, theirs!),
    take: (job) => take(job, false),
    takeOver: (job) => take(job, true),
    merge,
    keepBoth,
    gone,
    askAgain: ({ entry }) => voice.gone(entry.id),
  };
  const GOES_ON: readonly Action[] = ["look", "agree", "merge"];

  /** How the account's version stands to the one here. */
  async function copyOf(job: Job): Promise<AccountCopy | undefined> {
    const { entry, seen, rev, theirs } = job;
    if (!theirs) return undefined;
    const { hash } = theirs;
    if (hash === seen.hash) return { hash, story: "ahead", isTraced: false };
    const here = { seen, idsOf: road.idsHere(entry.id) };
    const account = { seen: theirs, idsOf: road.idsThere(seen.uid) };
    const isAlike = seen.rules === theirs.rules;
    job.common ??= isAlike ? await base.common(entry.id, seen.uid, rev!) : undefined;
    const { common } = job;
    job.story = await (common ? comparedSince(common, here, account) : compared(here, account));
    return { hash, story: job.story, isTraced: !!common };
  }

  async function actionFor(job: Job): Promise<Action> {
    const { entry, seen, rev } = job;
    const { id, isStarter } = entry;
    const record = agreed.get(id, seen.uid);
    const copy = rev === record.rev ? undefined : await copyOf(job);
    return decide({
      user,
      here: { hash: seen.hash, isStarter: isStarter && !seen.isPlayed, isBusy: device.isBusy(id) },
      account: rev === undefined ? undefined : { rev, copy },
      agreed: record,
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
    await base.keepIfInStep(entry.id);
    return (await isWhole(entry)) && (!job.beside || isWhole({ id: job.beside }));
  }

  return { bring, arrive, isWhole, agreed, fetchChapters: road.bring };
}
