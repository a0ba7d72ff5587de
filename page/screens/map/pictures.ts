import type { Order } from "./picture";
import workerFile from "./picture-worker?worker&url";

type Answer = (picture: Blob | null) => void;

interface AddressPolicy {
  createScriptURL(address: string): string;
}
interface TrustedTypes {
  createPolicy(name: string, rules: AddressPolicy): AddressPolicy;
}

interface Job {
  order: Order;
  answer: Answer;
}

const jobs = new Map<number, Job>();
let worker: Worker | null | undefined;
let asked = 0;

/** The page's security policy takes the address of this worker from here alone. */
function workerAddress(): string {
  const { trustedTypes } = globalThis as { trustedTypes?: TrustedTypes };
  const rules: AddressPolicy = { createScriptURL: () => workerFile };
  return (trustedTypes?.createPolicy("lanternfall-map", rules) ?? rules).createScriptURL("");
}

/** Where no worker can be had, the page makes the picture itself, after it has drawn. */
async function makeHere({ order, answer }: Job): Promise<void> {
  try {
    const { pictureOf } = await import("./picture");
    await new Promise((resolve) => setTimeout(resolve, 50));
    answer(await pictureOf(order));
  } catch {
    answer(null);
  }
}

function startWorker(): Worker | null {
  try {
    const started = new Worker(workerAddress(), { type: "module" });
    started.onmessage = ({ data }: MessageEvent<{ id: number; picture: Blob | null }>) => {
      jobs.get(data.id)?.answer(data.picture);
      jobs.delete(data.id);
    };
    started.onerror = () => {
      worker = null;
      for (const job of jobs.values()) void makeHere(job);
      jobs.clear();
    };
    return started;
  } catch {
    return null;
  }
}

function made(order: Order): Promise<Blob | null> {
  if (worker === undefined) worker = startWorker();
  return new Promise((answer) => {
    if (!worker) return void makeHere({ order, answer });
    const id = ++asked;
    jobs.set(id, { order, answer });
    worker.postMessage({ id, order });
  });
}

/** The pictures made last; a failed one stays too, so that it isn't tried at every redraw. */
const pictures = new Map<string, Promise<Blob | null>>();
const MOST_PICTURES = 13;

/** The picture of an order, made once; nothing where it can't be had. */
export function picture(name: string, order: () => Order | Promise<Blob>): Promise<Blob | null> {
  const known = pictures.get(name);
  if (known) return known;
  if (pictures.size >= MOST_PICTURES) pictures.clear();
  const given = order();
  const fresh = given instanceof Promise ? given.catch(() => null) : made(given);
  pictures.set(name, fresh);
  return fresh;
}
