import { parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { heavy } from "../../campaign/heavy";
import type { CampaignState } from "../../campaign/record";
import type { Device, Link } from "./device";
import type { Seen } from "./surveys";

/** The account's version of a campaign; nothing when it was deleted meanwhile. */
export async function download(link: Link, uid: string): Promise<Seen | undefined> {
  const text = await link.download(uid);
  if (text === undefined) return undefined;
  const found = await heavy("survey", text);
  if (!found) throw new Refusal("The version in your account arrived damaged.");
  return { ...found, text };
}

/** The campaign in a text, when it may take a place here. */
export function admitted(device: Device, text: string): CampaignState {
  const state = parsed(text) as CampaignState;
  const problems = device.problems(state);
  if (!problems.length) return state;
  throw new Refusal(`The version in your account can't be read here: ${problems.join("; ")}`);
}
