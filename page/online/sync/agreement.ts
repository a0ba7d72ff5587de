import { heavy } from "../../campaign/heavy";
import type { Clock, Device } from "./device";
import type { Records, SyncRecord } from "./record";
import type { Look, Seen } from "./surveys";

interface Parts {
  device: Device;
  clock: Clock;
  look: Look;
  agreed: Records;
  user: string;
}

/** What this device and the account last agreed on: the revision, and its text for the next merge. */
export function agreement({ device, clock, look, agreed, user }: Parts) {
  async function keep(id: string, { uid, text }: Seen): Promise<void> {
    if (!(await device.keepAgreed(id, text))) return;
    agreed.set(id, uid, { ...agreed.get(id, uid), isKept: true });
  }

  /** The account has this text at this revision. */
  async function agree(id: string, rev: number, seen: Seen, more: SyncRecord = {}): Promise<void> {
    agreed.set(id, seen.uid, { rev, hash: seen.hash, at: clock.now(), ...more });
    await keep(id, seen);
  }

  /**
   * What came from the account was stored here as this text. What stands here by now may hold a
   * step more: taken for the account's, it would give way to the next download.
   */
  async function settle(id: string, rev: number, text: string, more?: SyncRecord): Promise<void> {
    const now = await look(id);
    const found = now?.text === text ? now : await heavy("survey", text);
    if (found) await agree(id, rev, { ...found, text }, more);
  }

  /** A device that synced before such texts were kept begins with what is in step. */
  async function keepIfInStep(id: string): Promise<void> {
    const now = await look(id);
    const { hash, isKept, gone, user: owner } = now ? agreed.get(id, now.uid) : {};
    if (now && !isKept && !gone && owner === user && hash === now.hash) await keep(id, now);
  }

  /** The text that both went on from; nothing where it isn't kept, or the account was set back. */
  async function common(id: string, uid: string, rev: number): Promise<Seen | undefined> {
    const { rev: known = rev, hash } = agreed.get(id, uid);
    const text = rev > known ? await device.agreedText(id) : undefined;
    const found = text && (await heavy("survey", text));
    return found && found.hash === hash ? { ...found, text: text! } : undefined;
  }

  return { agree, settle, keepIfInStep, common };
}

export type Agreement = ReturnType<typeof agreement>;
