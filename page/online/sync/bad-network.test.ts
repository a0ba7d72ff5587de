/*
 * Plays two devices of one account over a line that loses and delays requests, and checks that no
 * turn or rule written on either vanishes untold. One seeded random source picks the steps, the
 * order in which waiting requests get on and the fate of each. Pages also close in the middle of a
 * run. After every step each word must still stand on at least one device. At the end the line
 * turns good, the devices sync in turn, and each must hold every word that neither has told of.
 */
import { expect, test } from "vitest";
import { type Random, seededRandom } from "../../../tests/fixtures/random";
import { type FakeDevice, fakeAccount, fakeDevice } from "../../../tests/fixtures/synced-devices";
import type { Device, Link } from "./device";

const RUNS = 150;
const STEPS = 120;

const NO_LINE = Object.assign(new Error("No connection."), { offline: true });
const CLOSED = Object.assign(new Error("The page was closed."), { offline: true });

/** Requests that are on their way; the test says when each gets on. */
function slowLine(random: Random) {
  const waiting: (() => void)[] = [];
  const pause = (): Promise<void> => new Promise((go) => void waiting.push(go));
  // Any waiting request may be next, so a later one can overtake an earlier one.
  const letOn = (): void => waiting.splice(random.below(waiting.length), 1)[0]?.();

  /** A line that swallows requests, or their answers, or brings them when nobody waits any more. */
  function road(link: Link, isGood: () => boolean): Link {
    const slowly =
      <Given extends unknown[], Result>(ask: (...given: Given) => Promise<Result>) =>
      async (...given: Given): Promise<Result> => {
        if (isGood()) return ask(...given);
        await pause();
        // One draw settles the whole trip: below 0.08 the request never arrives, below 0.16 it
        // arrives after its sender saw it fail, below 0.24 it is carried out but the answer is
        // lost.
        const fate = random();
        if (fate < 0.08) throw NO_LINE;
        if (fate < 0.16) {
          // Nobody awaits this late request, so its failure is swallowed here; otherwise it would
          // surface as an unhandled rejection.
          void pause().then(() => ask(...given).catch(() => {}));
          throw NO_LINE;
        }
        const answer = await ask(...given);
        await pause();
        if (fate < 0.24) throw NO_LINE;
        return answer;
      };
    return {
      list: slowly(link.list),
      download: slowly(link.download),
      upload: slowly(link.upload),
      chapter: slowly(link.chapter),
      sendChapter: slowly(link.sendChapter),
    };
  }

  return { waiting, letOn, road };
}

/** The device's storage as one page has it: a closed page writes nothing any more. */
function pageStorage({ device }: FakeDevice) {
  let isClosed = false;
  const open = <Given extends unknown[], Result>(write: (...given: Given) => Result) => {
    return (...given: Given): Result => {
      if (isClosed) throw CLOSED;
      return write(...given);
    };
  };
  const storage: Device = {
    ...device,
    setRecord: open(device.setRecord),
    replace: open(device.replace),
    add: open(device.add),
    keepCopy: open(device.keepCopy),
    keepChapter: open(device.keepChapter),
  };
  const close = (): void => {
    isClosed = true;
  };
  return { storage, close };
}

/**
 * Promise callbacks that are already due run before setImmediate fires, so what a step set going
 * moves on before the next step.
 */
const settle = (): Promise<void> => new Promise((done) => setImmediate(done));

async function playBadly(seed: number): Promise<void> {
  const random = seededRandom(seed);
  const account = fakeAccount();
  const line = slowLine(random);
  let isGood = true;
  // Read anew at each request, so a change of isGood also reaches links that pages already hold.
  const link = line.road(account.link, () => isGood);
  const devices = [fakeDevice(account.link), fakeDevice(account.link)] as const;
  devices[0].begin("iron-road", "C-iron", "T1");
  for (const device of devices) await device.sync();
  isGood = false;

  const played: string[] = ["T1"];
  const written: string[] = [];
  const pages = new Map<FakeDevice, { run: () => Promise<unknown>; close(): void }>();
  const openPage = (device: FakeDevice): void => {
    const { storage, close } = pageStorage(device);
    pages.set(device, { run: device.page(link, storage), close });
  };
  for (const device of devices) openPage(device);
  const running = new Map<FakeDevice, object>();

  const somewhere = (device: FakeDevice): string => random.pick([...device.saves.keys()]);
  const STEPS_OF_PLAY: ((device: FakeDevice) => void)[] = [
    (device) => {
      const turn = `T${played.length + 1}-${random.below(1e6)}`;
      played.push(turn);
      device.play(somewhere(device), turn);
    },
    (device) => {
      const word = `rule-${random.below(1e9)}`;
      written.push(word);
      device.change(somewhere(device), ({ rules }) => void rules.push({ k: word, v: "" }));
    },
    (device) =>
      device.change(somewhere(device), ({ saga }) => {
        // Not noted in `written`: a newer summary replaces the older one, so a missing one proves
        // nothing.
        saga.summary = `Summary ${random.below(1e6)}`;
      }),
    (device) => {
      const id = somewhere(device);
      const { saga } = device.read(id);
      if (saga.turns.length < 6) return;
      const [first, , last] = device.turns(id) as [string, string, string];
      const turns = saga.turns.slice(0, 3);
      const text = `js1:${JSON.stringify({ turns })}`;
      let name = first;
      // A name taken by other turns grows: T1 becomes T1-2, then T1-2-2. The same text may share
      // its name.
      while ((device.chapters.get(`${id}/${name}`) ?? text) !== text) name += "-2";
      device.chapters.set(`${id}/${name}`, text);
      device.change(id, (save) => {
        save.saga.turns.splice(0, 3);
        save.saga.archive ??= { count: 0, list: [] };
        const { archive } = save.saga;
        // `from` is read before the count grows: the first chapter starts at 0, the next at 3.
        archive.list.push({ name, first, last, from: archive.count, turns: 3 } as never);
        archive.count += 3;
      });
    },
    (device) => {
      if (running.has(device)) return;
      const page = pages.get(device)!;
      running.set(device, page);
      const free = (): void => {
        // The run of a closed page may end late and must not clear the mark of its successor's
        // run.
        if (running.get(device) === page) running.delete(device);
      };
      page.run().then(free, free);
    },
    (device) => {
      if (random() < 0.7) return;
      pages.get(device)!.close();
      running.delete(device);
      openPage(device);
    },
  ];

  const textsOf = ({ saves, copies, chapters }: FakeDevice): string =>
    [...saves.values(), ...copies, ...chapters.values()].join("\n");
  // The quotes keep T1 from being found inside T10-52.
  const lost = (text: string): string[] =>
    [...played, ...written].filter((word) => !text.includes(`"${word}"`));

  for (let step = 0; step < STEPS; step++) {
    if (line.waiting.length && random() < 0.6) line.letOn();
    else random.pick(STEPS_OF_PLAY)(random.pick(devices));
    await settle();
    expect(lost(devices.map(textsOf).join("\n")), `seed ${seed}, step ${step}`).toEqual([]);
  }

  isGood = true;
  // Requests still under way keep their bad fates, so they are drained before the closing rounds.
  while (line.waiting.length) {
    line.letOn();
    await settle();
  }
  let problems: string[] = [];
  // What the second device sends can reach the first only a round later; only the last round's
  // problems count.
  for (let round = 0; round < 4; round++) {
    const runs = [await devices[0].page()(), await devices[1].page()()];
    problems = runs.flatMap((run) => run.problems);
  }
  expect(problems, `seed ${seed}`).toEqual([]);
  for (const device of devices) {
    const told = devices.flatMap((one) => one.toldOf());
    // Stricter than during play: copies no longer count, and the other device's saves don't help.
    const texts = [...device.saves.values(), ...device.chapters.values(), ...told].join("\n");
    expect(lost(texts), `seed ${seed}, at the end`).toEqual([]);
  }
  expect(devices[0].saves.size, `seed ${seed}`).toBe(devices[1].saves.size);
}

test("on a bad line, with pages that close: nothing that was saved is ever gone untold", async () => {
  // A failure names its seed; given as SEED, that one is played alone.
  const first = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
  for (let run = 0; run < (process.env.SEED ? 1 : RUNS); run++) await playBadly(first + run);
});
