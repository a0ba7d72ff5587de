import { has, isRecord, type Loose, own } from "../../basics/data";
import { html } from "../../basics/markup";
import { Refusal } from "../../basics/refusal";
import { report } from "../../basics/report";
import { assertDataKeys } from "../../campaign/migrate/key-guard";
import type { CampaignState, HeroView } from "../../campaign/record";
import { clock, saysElapsed } from "../continuity/clock";
import { campaignOf } from "../heroes/model";
import { tellIgnored } from "../keys/ignored";
import { type LogLine, type UpdateLog, updateKeys } from "../keys/table";
import { passTime } from "./passing-days";
import { restMinutes } from "./rest-keys";

/** Refuses what is no update block, before anything reads it. */
export function assertUpdate(update: unknown): asserts update is Loose {
  if (!isRecord(update)) throw new Refusal("Update must be a JSON object.");
  assertDataKeys(update);
}

/**
 * How far the clock moves before anything happens. A reply may tell a journey and the night after
 * it, with the morning on which the rest ends: the journey took what the rest leaves.
 */
function timeBefore(campaign: CampaignState, update: Loose): number {
  const { minutes } = clock(campaign, update);
  if (!minutes || !update.rest) return minutes;
  const before = saysElapsed(update) ? -1 : minutes - restMinutes(update.rest);
  if (before >= 0) return before;
  throw new Refusal(
    "Rest already advances the clock. Remove the separate time advance from this update.",
  );
}

const LASTING = 24 * 60;

function moveClock(state: HeroView, update: Loose, log: UpdateLog): void {
  const campaign = campaignOf(state);
  const minutes = timeBefore(campaign, update);
  if (!minutes) return;
  // What went on days ago isn't going on any more; a night may pass over a siege.
  if (minutes > LASTING) Object.assign(campaign.meta, { situation: "", nextAction: "" });
  const tellNews = passTime(campaign, minutes);
  log.op(html`Clock advanced to Day ${campaign.meta.day}, ${campaign.meta.time}`);
  tellNews(log);
}

/** A value that a key can't read is the model's mistake for the player, and ours for the log. */
function orRefuse(key: string, change: () => void): void {
  try {
    change();
  } catch (error) {
    if (error instanceof Refusal) throw error;
    report(error);
    throw new Refusal(`The app could not read the "${key}" of this update.`, { cause: error });
  }
}

/**
 * Applies an update block in place and tells what it did. What it throws refuses the whole
 * block and may leave the state half changed: hand in a copy.
 */
export function applyUpdate(state: HeroView, update: unknown): LogLine[] {
  assertUpdate(update);
  const lines: LogLine[] = [];
  const log: UpdateLog = {
    op: (text, glance) => void lines.push({ text, ...(glance && { glance }) }),
    warn: (text) => void lines.push({ text, warn: true }),
  };
  const keys = updateKeys().filter(({ key }) => has(update, key));
  for (const { key, check } of keys) orRefuse(key, () => check?.(update[key]));
  moveClock(state, update, log);
  for (const { key, apply } of keys) {
    const value = own(update, key);
    if (value) orRefuse(key, () => apply?.(state, value, log, update));
  }
  tellIgnored(update, log);
  return lines;
}
