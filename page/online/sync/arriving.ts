import type { CampaignState } from "../../campaign/record";
import { admitted, download } from "./account-versions";
import type { Agreement } from "./agreement";
import { cleanName, copyTag } from "./names";
import type { Records } from "./record";
import type { Surroundings } from "./surroundings";
import type { Seen } from "./surveys";

/** Campaigns of the account that this device doesn't have yet. */
export function arrivals(
  { device, link, clock, look, user }: Surroundings,
  agreed: Records,
  { settle }: Agreement,
) {
  /** Whose it is stands there at once: the player may sign out before it is settled. */
  function add(state: CampaignState, suffix: string): [id: string, text: string] {
    const id = device.add(state, suffix);
    agreed.set(id, state.campaign.uid, {});
    return [id, device.text(id) ?? ""];
  }

  /** Adds the other version of a campaign that is here. */
  async function addBeside(state: CampaignState, rev: number, beside: string): Promise<string> {
    const { name } = state.campaign;
    const isTaken = device.campaigns().some((entry) => entry.name === name);
    const [id, text] = add(state, isTaken ? copyTag(clock.now()) : "");
    await settle(id, rev, text, { beside });
    return id;
  }

  /** The campaign here that was one with this one once: another device made two of it. */
  async function versionHere({ turns }: Seen, name: string): Promise<string | undefined> {
    const ids = new Set(turns);
    for (const entry of device.campaigns()) {
      if (cleanName(entry.name) !== name) continue;
      const seen = await look(entry.id);
      const { user: owner = user } = seen ? agreed.get(entry.id, seen.uid) : {};
      // Another player of this device may have been given the same story.
      if (owner === user && seen?.turns.some((id) => ids.has(id))) return entry.id;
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
    const theirs = await download(link, uid);
    // Another window may have brought it meanwhile.
    if (!theirs || (await isHere(uid))) return undefined;
    const state = admitted(device, theirs.text);
    const beside = await versionHere(theirs, cleanName(state.campaign.name));
    if (beside) return addBeside(state, rev, beside);
    const [id, text] = add(state, "");
    await settle(id, rev, text);
    return id;
  }

  return { arrive, addBeside };
}
