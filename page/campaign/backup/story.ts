import { TW } from "../../tw";
import { key, readRaw } from "../chapters/storage";
import { heavy } from "../heavy";
import type { CampaignState } from "../record";
import type { Part } from "./file";

type Story = Pick<Part, "id" | "text" | "chapters">;

/**
 * A save's text with the chapters that it only lists, and how many of them are not all there. What
 * is missing here, or damaged, comes from the account when that has it.
 */
export async function withStory({ id, text, chapters }: Story) {
  const fill = async () => {
    const stored = await Promise.all(chapters.map(({ name }) => readRaw(key(id, name))));
    return heavy("filled", text, stored);
  };
  const here = await fill();
  if (!here.missing || !TW.cloud?.fetchChapters) return here;
  await TW.cloud.fetchChapters(id).catch(() => {});
  return fill();
}

/** The same for a save that leaves this device, or comes from another one. */
export async function wholeSave(
  state: CampaignState,
  id = state.campaign.id,
): Promise<{ text: string; missing: number }> {
  const text = JSON.stringify(state);
  const chapters = state.saga?.archive?.list ?? [];
  return chapters.length ? withStory({ id, text, chapters }) : { text, missing: 0 };
}
