/*
 * Runs whole syncs between two pretend devices and one pretend account, and looks at what each
 * side holds afterwards. Before each test the desk sends a campaign with the turns T1 and T2 and
 * the phone fetches it, so both start in step at the account's revision 1. The order of the syncs
 * matters: whoever comes second meets the other's version and has to settle it. Faults are put in
 * by handing `page` a link or a device with one operation replaced, while the stores beneath stay
 * the same.
 */
import { beforeEach, describe, expect, test } from "vitest";
import {
  type FakeAccount,
  type FakeDevice,
  fakeAccount,
  fakeDevice,
} from "../../../tests/fixtures/synced-devices";
import type { CampaignState, Chapter } from "../../campaign/record";

let account: FakeAccount;
let desk: FakeDevice;
let phone: FakeDevice;

const CAMPAIGN = "iron-road";
const UID = "C-iron";
/**
 * The `offline` flag makes `syncOnce` reject. Of the refusals below, 401 does so too, 409 asks for
 * another run, and the rest only become a problem of the one campaign.
 */
const NO_LINE = Object.assign(new Error("No connection."), { offline: true });
const refused = (status: number) => Object.assign(new Error(`No: ${status}.`), { status });

/** The phone's id for the campaign that the desk began. */
const there = () => [...phone.saves.keys()][0]!;

beforeEach(async () => {
  account = fakeAccount();
  desk = fakeDevice(account.link, "mira", "Windows PC");
  phone = fakeDevice(account.link);
  desk.begin(CAMPAIGN, UID, "T1", "T2");
  await desk.sync();
  await phone.sync();
});

test("play goes on from one device to the other and back", async () => {
  expect(phone.turns(there())).toEqual(["T1", "T2"]);
  phone.play(there(), "T3");
  await phone.sync();
  await desk.sync();
  desk.play(CAMPAIGN, "T4");
  await desk.sync();
  expect((await phone.sync()).problems).toEqual([]);
  expect(phone.turns(there())).toEqual(["T1", "T2", "T3", "T4"]);
  // At each step one side had the other's whole story, so nothing had to be set apart.
  expect([desk.names(), desk.copies, phone.copies]).toEqual([["Iron Road"], [], []]);
});

test("a save without play sends nothing but the question for the list", async () => {
  const asked: string[] = [];
  const asks = Object.entries(account.link).map(([name, ask]: [string, unknown]) => [
    name,
    (...given: unknown[]) => {
      asked.push(name);
      return (ask as (...given: unknown[]) => unknown)(...given);
    },
  ]);
  const sync = desk.page(Object.fromEntries(asks));
  await sync();
  // The text is a different one now, so it is surveyed anew; that alone must not be taken for play
  // and cause an upload.
  desk.change(CAMPAIGN, ({ meta }) => {
    meta.savedAt = "later";
  });
  await sync();
  expect(asked).toEqual(["list", "list"]);
});

test("played on both: both versions are kept, under names that are the same on both devices", async () => {
  desk.play(CAMPAIGN, "T3-desk");
  phone.play(there(), "T3-phone");
  await phone.sync();
  await desk.sync();
  const [ownName, name] = desk.names();
  expect([ownName, name]).toEqual([
    expect.stringMatching(/^Iron Road \(played on Windows PC, Nov 4, .+\)$/),
    "Iron Road",
  ]);
  // The desk's own version stays under its old local id but gives up the permanent one. The
  // account's version comes in under a new local id and keeps `UID`, so both devices still mean
  // the same campaign by it.
  const [own, copy] = [...desk.saves.keys()];
  expect([desk.turns(own!).at(-1), desk.turns(copy!).at(-1)]).toEqual(["T3-desk", "T3-phone"]);
  expect(desk.read(copy!).campaign.uid).toBe(UID);
  expect(desk.records.get(copy!)).toMatchObject({ beside: CAMPAIGN });
  expect(desk.notes).toEqual([
    "“Iron Road” was changed on two devices: you have both versions now.",
  ]);
  // The phone's version is the account's already and stays as it is; the desk's arrives as a
  // campaign of its own.
  await phone.sync();
  expect(phone.names()).toEqual([name, ownName]);
  expect([...phone.saves.keys()].map((id) => phone.turns(id).at(-1))).toEqual([
    "T3-phone",
    "T3-desk",
  ]);
});

// Only two versions of one campaign get telling names. These have different permanent ids, so the
// same name is no conflict.
test("two campaigns that only share a name keep it", async () => {
  phone.begin("other", "C-other", "T1-other");
  await phone.sync();
  await desk.sync();
  expect(desk.names()).toEqual(["Iron Road", "Iron Road"]);
});

const guide =
  (words: string) =>
  ({ campaign, rules }: CampaignState): void => {
    // The guide is a single text, where two devices can clash; rules are a list, where the words
    // of both can stand side by side.
    campaign.guide = words;
    rules.push({ k: words, v: "" });
  };

test.each([
  ["the phone's words wait in the account", () => [phone, desk]],
  ["the phone's words come to a story that is further", () => [desk, phone]],
])("what only one device wrote stands beside what the other played: %s", async (_name, order) => {
  phone.change(there(), guide("Be kind."));
  desk.play(CAMPAIGN, "T3");
  // The first two syncs settle who meets whose version. The extra round carries the result back to
  // the device that went first.
  for (const device of [...order(), desk, phone]) await device!.sync();
  for (const [device, id] of [[desk, CAMPAIGN] as const, [phone, there()] as const]) {
    expect(device.turns(id)).toEqual(["T1", "T2", "T3"]);
    expect(device.read(id).campaign.guide).toBe("Be kind.");
    expect([device.names(), device.toldOf()]).toEqual([["Iron Road"], []]);
  }
});

test("where both wrote in the same place, the other one's words are kept and named", async () => {
  phone.change(there(), guide("Be kind."));
  desk.change(CAMPAIGN, guide("Be cruel."));
  await phone.sync();
  await desk.sync();
  // Without this second turn the phone wouldn't have the rule that the desk added.
  await phone.sync();
  for (const device of [desk, phone]) {
    const [{ campaign, rules }] = [...device.saves.keys()].map(device.read) as [CampaignState];
    expect(campaign.guide).toBe("Be kind.");
    expect(rules.map(({ k }) => k).sort()).toEqual(["Be cruel.", "Be kind."]);
  }
  // The desk synced second, so its guide gave way: its record names the place, and its whole
  // version is kept for the player to read.
  expect(desk.records.get(CAMPAIGN)).toMatchObject({ replaced: [{ what: ["campaign guide"] }] });
  expect(desk.toldOf()[0]).toContain('"guide":"Be cruel."');
});

test("what two releases wrote is not made one: the other version is kept, and told", async () => {
  phone.change(there(), guide("Be kind."));
  desk.change(CAMPAIGN, (save) => {
    // Another rules version keeps the two from being merged place by place. The desk's story goes
    // on to T3 while the phone's still ends at the common T2, so the desk's version stays and the
    // phone's is set aside whole.
    save.settings = { rulesVersion: 99 } as never;
    save.saga.turns.push({ id: "T3" } as never);
  });
  await phone.sync();
  await desk.sync();
  expect([desk.turns(CAMPAIGN), desk.names()]).toEqual([["T1", "T2", "T3"], ["Iron Road"]]);
  expect(desk.toldOf()[0]).toContain("Be kind.");
});

describe("on a device that keeps no text of what was agreed", () => {
  // Without the text from the last agreement nobody can tell who changed what: the two versions
  // can only be compared with each other.
  beforeEach(() => void desk.agreed.clear());

  test("gold spent at the table is play, although the story has no turn of it", async () => {
    // The account has T1 to T3 and so every turn of the desk, but not this ledger entry.
    // `compared` asks for the logs besides the turns, so the account's version doesn't count as
    // ahead and both are kept.
    desk.change(
      CAMPAIGN,
      ({ ledger }) => void ledger.push({ id: "D1-GOLD-01", change: -5 } as never),
    );
    phone.play(there(), "T3");
    await phone.sync();
    await desk.sync();
    expect(desk.names()).toHaveLength(2);
  });

  test("what the account's version replaces is kept, and told", async () => {
    // A guide is no play: the account's longer story may take the place of this version, as long
    // as its text is kept.
    desk.change(CAMPAIGN, guide("Be cruel."));
    phone.play(there(), "T3");
    await phone.sync();
    await desk.sync();
    expect([desk.turns(CAMPAIGN), desk.names()]).toEqual([["T1", "T2", "T3"], ["Iron Road"]]);
    expect(desk.toldOf()[0]).toContain("Be cruel.");
  });
});

const chapterText = (...ids: string[]) =>
  `js1:${JSON.stringify({ turns: ids.map((id) => ({ id })) })}`;

/** The phone has moved its first turns into a chapter. */
function sealOnPhone(...ids: string[]): void {
  // Chapters lie beside the save, under the campaign's local id and the name of the chapter. The
  // account has them under the permanent id instead.
  phone.chapters.set(`${there()}/T1`, chapterText(...ids));
  phone.change(there(), ({ saga }) => {
    // The turns leave the save and are counted in the archive, so the total stays the same: of T1
    // to T4 with three sealed, one turn and a chapter of three still make 4.
    saga.turns = saga.turns.slice(ids.length);
    const list = [{ name: "T1", first: "T1", last: ids.at(-1), turns: ids.length } as Chapter];
    saga.archive = { count: ids.length, list };
  });
}

describe("chapters", () => {
  test("a device that is far behind gets no second version", async () => {
    desk.change(CAMPAIGN, ({ saga }) => {
      saga.summary = "Tidied.";
    });
    phone.play(there(), "T3", "T4");
    sealOnPhone("T1", "T2", "T3");
    await phone.sync();
    expect((await desk.sync()).problems).toEqual([]);
    // The desk still ended at T2, the last turn both had agreed on, so the account's version is
    // simply ahead, although its save no longer lists T2 itself.
    expect([desk.names(), desk.turns(CAMPAIGN)]).toEqual([["Iron Road"], ["T4"]]);
    expect(desk.chapters.get(`${CAMPAIGN}/T1`)).toBe(chapterText("T1", "T2", "T3"));
  });

  test("turns of the same numbers are no proof that the other device has them", async () => {
    desk.play(CAMPAIGN, "T3-desk");
    phone.play(there(), "T3-phone", "T4-phone");
    // Three turns on the desk stand against 1 + 3 = 4 on the phone. By number the phone could have
    // all of them, but T3-desk is neither in its save nor in its chapter.
    sealOnPhone("T1", "T2", "T3-phone");
    await phone.sync();
    await desk.sync();
    expect(desk.names()).toHaveLength(2);
  });

  test("a save waits for a chapter that the account refuses, and nothing counts as synced", async () => {
    phone.play(there(), "T3");
    sealOnPhone("T1", "T2");
    // The chapter has to go out before the save that leaves its turns out; otherwise another
    // device could fetch a story whose beginning is nowhere. So the refusal keeps the revision at
    // 1, and the next run makes it 2.
    const sendChapter = () => Promise.reject(refused(413));
    const { problems } = await phone.page({ ...account.link, sendChapter })();
    expect(problems).toEqual(["“Iron Road”: No: 413."]);
    expect(account.campaigns.get(UID)?.rev).toBe(1);
    expect((await phone.sync()).problems).toEqual([]);
    expect(account.campaigns.get(UID)?.rev).toBe(2);
  });

  test("a chapter that hasn't arrived yet is told, and fetched by a later run", async () => {
    phone.play(there(), "T3");
    sealOnPhone("T1", "T2");
    await phone.sync();
    const [[place, text]] = [...account.chapters] as [[string, string]];
    // The save itself can still be fetched. Only the chapter is unreadable, so it isn't stored
    // here, and the step ends with false, which `syncOnce` turns into this one sentence.
    account.chapters.set(place, "damaged");
    expect((await desk.sync()).problems).toEqual([
      "Some of the oldest story of “Iron Road” is still on another device.",
    ]);
    expect(desk.chapters.size).toBe(0);
    account.chapters.set(place, text);
    // The account's revision hasn't changed since the last run, yet the chapter that is still
    // lacking must be asked for again.
    expect((await desk.sync()).problems).toEqual([]);
    expect(desk.chapters.size).toBe(1);
  });
});

describe("chapters that are not all there", () => {
  test("a second version whose chapter hasn't arrived is not told to be in step", async () => {
    desk.play(CAMPAIGN, "T3-desk");
    phone.play(there(), "T3-phone");
    sealOnPhone("T1");
    await phone.sync();
    account.chapters.clear();
    const { problems, isDone } = await desk.sync();
    // A lacking chapter is a problem, but leaves `isDone` true: only an error that was thrown
    // clears it. The desk's own version still has T1 among its turns and adds no problem.
    expect([problems.length, isDone, desk.names().length]).toEqual([1, true, 2]);
  });

  test("a damaged one is never sent, and the account's takes its place", async () => {
    phone.play(there(), "T3");
    sealOnPhone("T1", "T2");
    // The prefix, the JSON and even the number of entries are right, but the first entry has no id
    // where T1 should be. A check of the form alone would let it through.
    phone.chapters.set(`${there()}/T1`, 'js1:{"turns":[null,{"id":"T2"}]}');
    expect((await phone.sync()).problems).toHaveLength(1);
    expect(account.chapters.size).toBe(0);
    account.chapters.set(`${UID}/T1`, chapterText("T1", "T2"));
    expect((await phone.sync()).problems).toEqual([]);
    expect(phone.chapters.get(`${there()}/T1`)).toBe(chapterText("T1", "T2"));
  });
});

test("a copy made before its oldest story had come finds it beside the campaign it is of", async () => {
  phone.play(there(), "T3");
  sealOnPhone("T1", "T2");
  await phone.sync();
  const chapters = new Map(account.chapters);
  account.chapters.clear();
  await desk.sync();
  const copy = desk.read(CAMPAIGN);
  // Under this new permanent id the account has no chapters at all, so the copy can only get its
  // oldest story from the campaign it was made of.
  copy.campaign.uid = "C-copy";
  const id = desk.device.add(copy, " (copy)");
  expect((await desk.sync()).problems).toHaveLength(2);
  for (const [place, text] of chapters) account.chapters.set(place, text);
  // What this run reports is left open: the copy may look for the chapter before the campaign has
  // it. By the next run both must be whole.
  await desk.sync();
  expect((await desk.sync()).problems).toEqual([]);
  expect(desk.chapters.get(`${id}/T1`)).toBe(chapterText("T1", "T2"));
  expect(account.chapters.has("C-copy/T1")).toBe(true);
});

describe("a page that closes, and a line that breaks", () => {
  test("an upload whose answer never came is known as the own one", async () => {
    desk.play(CAMPAIGN, "T3");
    // The account takes the upload and counts up to revision 2, but the desk never learns of it.
    const upload: typeof account.link.upload = async (...given) => {
      await account.link.upload(...given);
      throw NO_LINE;
    };
    await expect(desk.page({ ...account.link, upload })()).rejects.toThrow("No connection.");
    desk.play(CAMPAIGN, "T4");
    await desk.page()();
    // Revision 2 must be recognised as the desk's own upload. Taken for another device's play, it
    // would have made a second version; instead T4 goes out on top of it as revision 3.
    expect([desk.names(), account.campaigns.get(UID)?.rev]).toEqual([["Iron Road"], 3]);
  });

  test("a fresh device opens what came before the line broke", async () => {
    desk.begin("two", "C-2", "T1");
    await desk.sync();
    const download: typeof account.link.download = (uid) =>
      uid === UID ? account.link.download(uid) : Promise.reject(NO_LINE);
    const opened: string[] = [];
    // `push` gives the new length, so this also answers that the campaign was opened.
    const openArrived = (id: string) => opened.push(id) > 0;
    const tablet = fakeDevice(account.link);
    const sync = tablet.page({ ...account.link, download }, { ...tablet.device, openArrived });
    await expect(sync()).rejects.toThrow("No connection.");
    // The run fails at the second campaign, but its `finally` still opens the first: a later run
    // would find it here already and not count it as arrived.
    expect(opened).toEqual(["campaign-1"]);
  });

  test("a campaign that another device saved a moment before is looked at again", async () => {
    desk.play(CAMPAIGN, "T3");
    const upload = () => Promise.reject(refused(409));
    // This run resolves although the upload was refused: 409 asks for another run instead of
    // ending this one.
    await desk.page({ ...account.link, upload })();
    expect(desk.state.again).toBe(1);
  });
});

describe("play meanwhile", () => {
  const MEANWHILE: [string, (device: FakeDevice) => void][] = [
    ["a step", () => desk.play(CAMPAIGN, "T-late")],
    ["a reply of the Game Master", () => desk.busy.add(CAMPAIGN)],
    [
      "a visit at a friend's table",
      () => {
        desk.state.isVisiting = true;
      },
    ],
  ];

  test.each(MEANWHILE)("%s during a download is never written over", async (_name, meanwhile) => {
    phone.play(there(), "T3");
    await phone.sync();
    const download: typeof account.link.download = async (uid) => {
      // Play goes on after the run has looked at the save and before it has the account's version,
      // so what it knows of the save is out of date by then.
      meanwhile(desk);
      return account.link.download(uid);
    };
    const before = desk.turns(CAMPAIGN);
    await desk.page({ ...account.link, download })();
    // Only the first two turns are compared, since one of the cases adds T-late behind them.
    expect(desk.turns(CAMPAIGN).slice(0, 2)).toEqual(before);
    expect(desk.turns(CAMPAIGN)).not.toContain("T3");
    // The number is left open: during a visit each check between campaigns asks for another run
    // again.
    expect(desk.state.again).toBeGreaterThan(0);
  });

  test("a step made while a download is being stored is never taken for the account's", async () => {
    phone.play(there(), "T3");
    await phone.sync();
    const replace: typeof desk.device.replace = async (...given) => {
      const placed = await desk.device.replace(...given);
      // The save changes after the download was placed and before the run goes on. What is noted
      // as agreed must be the downloaded text: if the guide were counted in, T4's version would
      // later replace it as nothing new.
      desk.change(CAMPAIGN, guide("Be kind."));
      return placed;
    };
    await desk.page(account.link, { ...desk.device, replace })();
    phone.play(there(), "T4");
    await phone.sync();
    await desk.sync();
    expect(desk.turns(CAMPAIGN)).toEqual(["T1", "T2", "T3", "T4"]);
    expect(desk.read(CAMPAIGN).campaign.guide).toBe("Be kind.");
  });

  test.each(MEANWHILE)("%s puts off the second version too", async (_name, meanwhile) => {
    desk.play(CAMPAIGN, "T3-desk");
    phone.play(there(), "T3-phone");
    await phone.sync();
    const problems = (): string[] => {
      meanwhile(desk);
      return [];
    };
    await desk.page(account.link, { ...desk.device, problems })();
    expect(desk.names()).toEqual(["Iron Road"]);
    // Neither half of the split may have happened: no second campaign, and no new permanent id for
    // the one that is here.
    expect(desk.read(CAMPAIGN).campaign.uid).toBe(UID);
  });
});

describe("what the account says", () => {
  test("a version that can't be read replaces nothing, and holds up nobody else", async () => {
    // The newer revision makes the desk fetch this text, which lacks nearly everything a campaign
    // needs.
    account.campaigns.set(UID, { rev: 2, text: '{"campaign":{"uid":"C-iron"}}' });
    desk.begin("other", "C-other", "T1");
    const { problems } = await desk.sync();
    expect(problems).toEqual([expect.stringContaining("can't be read here: campaign info")]);
    expect(desk.turns(CAMPAIGN)).toEqual(["T1", "T2"]);
    expect(account.campaigns.get("C-other")?.rev).toBe(1);
  });

  test("deleted on another device: it stays here, and the player is asked", async () => {
    account.remove(UID);
    await desk.sync();
    await desk.sync();
    // One missing campaign is below the two that count as lost at once, so it is handled by
    // itself. It is asked about in each run until the player has answered.
    expect(desk.asked).toEqual([[CAMPAIGN], [CAMPAIGN]]);
    expect(desk.records.get(CAMPAIGN)).toMatchObject({ gone: true });
    expect(account.campaigns.get(UID)?.text).toBeUndefined();
    // With the record gone, the campaign is one that the account has never had, and goes up again.
    desk.records.set(CAMPAIGN, null);
    await desk.sync();
    expect(account.campaigns.get(UID)?.text).toBeDefined();
  });

  test("an account that lacks most campaigns at once marks none as gone: one question for all", async () => {
    desk.begin("two", "C-2", "T1");
    desk.begin("three", "C-3", "T1");
    await desk.sync();
    // Two of three are missing: that is at least 2, and 2 × 2 is more than 3, so `vanished` holds
    // both back. They are skipped before anything could be noted in their records.
    account.remove(UID);
    account.remove("C-2");
    await desk.sync();
    expect(desk.asked).toEqual([[CAMPAIGN, "two"]]);
    expect(JSON.stringify([...desk.records.values()])).not.toContain("gone");
  });

  test("a server that was set back gets the newer story, and keeps what was played there since", async () => {
    desk.play(CAMPAIGN, "T3");
    await desk.sync();
    const old = account.campaigns.get(UID)!.text!.replace(',{"id":"T3"}', "");
    // The account falls back to revision 1 while the desk remembers 2. The lower number must lead
    // to a comparison of the stories, and T3 then goes up as a new revision 2.
    account.campaigns.set(UID, { rev: 1, text: old });
    await desk.sync();
    expect(account.campaigns.get(UID)).toMatchObject({
      rev: 2,
      text: expect.stringContaining("T3"),
    });
  });

  test("campaigns of another account and untouched starters are left alone", async () => {
    const guest = fakeDevice(fakeAccount().link, "bran");
    guest.begin(CAMPAIGN, UID, "T1");
    // Bran's account has no such campaign, but the record names mira: it is neither sent nor taken
    // for one that was deleted.
    guest.records.set(CAMPAIGN, { rev: 4, user: "mira" });
    guest.begin("starter", "C-new");
    guest.starters.add("starter");
    const before = new Map(guest.records);
    await guest.sync();
    expect([guest.records, guest.asked]).toEqual([before, []]);
  });
});

describe("signed out in the middle of a sync", () => {
  /** The next player of the device signs in to an account of their own. */
  async function nextPlayer({ saves, records }: FakeDevice): Promise<FakeAccount> {
    const theirs = fakeAccount();
    const bran = fakeDevice(theirs.link, "bran");
    // Saves and records stay on the device when the player changes. Only the account name in a
    // record keeps a campaign from being sent for bran.
    for (const [id, text] of saves) bran.saves.set(id, text);
    for (const [id, record] of records) bran.records.set(id, record);
    await bran.sync();
    return theirs;
  }

  /** The device as it is for a player who signs out as soon as this operation has begun. */
  function untilOut(device: FakeDevice["device"], last: "add" | "replace"): FakeDevice["device"] {
    let isOut = false;
    const check = (): void => {
      if (isOut) throw refused(401);
    };
    const end = <Result>(result: Result): Result => {
      // Code that runs on without a pause after the operation can still write its record, but the
      // sign-out comes before anything that waits for the result. A record written only after an
      // `await` is therefore refused.
      queueMicrotask(() => {
        isOut = true;
      });
      return result;
    };
    return {
      ...device,
      [last]: (...given: unknown[]) =>
        end((device[last] as (...all: unknown[]) => unknown)(...given)),
      setRecord(id, record) {
        check();
        device.setRecord(id, record);
      },
    };
  }

  test("what had just arrived never gets into the next player's account", async () => {
    const tablet = fakeDevice(account.link);
    const sync = tablet.page(account.link, untilOut(tablet.device, "add"));
    await expect(sync()).rejects.toThrow("401");
    expect(tablet.names()).toEqual(["Iron Road"]);
    // The save lies here although the run broke off. Its record must already name mira, or bran's
    // sync would take it for a new campaign.
    expect([...(await nextPlayer(tablet)).campaigns]).toEqual([]);
  });

  test("nor does the version that was just becoming a campaign of its own", async () => {
    desk.play(CAMPAIGN, "T3-desk");
    phone.play(there(), "T3-phone");
    await phone.sync();
    const sync = desk.page(account.link, untilOut(desk.device, "replace"));
    await expect(sync()).rejects.toThrow("401");
    // The version has its new permanent id already. A record made under the old one still tells
    // whose it is, since `records` keeps the account when the ids differ.
    expect(desk.read(CAMPAIGN).campaign.uid).not.toBe(UID);
    expect([...(await nextPlayer(desk)).campaigns]).toEqual([]);
  });
});

test("a copy of a copy is named once", async () => {
  const name = "Iron Road (from another device) (copy from another device, Oct 1)";
  const rename = (device: FakeDevice, id: string, turn: string) =>
    device.change(id, (state: CampaignState) => {
      state.campaign.name = name;
      state.saga.turns.push({ id: turn } as never);
    });
  rename(phone, there(), "T3-phone");
  rename(desk, CAMPAIGN, "T3-desk");
  await phone.sync();
  await desk.sync();
  // Both old endings are gone and one new one is there; the pattern allows no further brackets
  // inside it.
  expect(desk.names()[0]).toMatch(/^Iron Road \(played on [^()]+\)$/);
});
