import { html } from "../../basics/markup";
import { round } from "../../basics/numbers";
import { advance } from "../../campaign/figures/clock";
import { goldOf } from "../../campaign/figures/ledger";
import { coins } from "../../campaign/figures/money";
import type { CampaignState } from "../../campaign/record";
import type { UpdateLog } from "../keys/table";

/** "+6 food" and "−2 gp wages": what town and guild bring each day, beside what is news. */
const EVERYDAY = /^[+−]/;
const MOST_NEWS = 12;

/**
 * Moves the clock for a reply, and gives what tells of the days that ended: a building that stands,
 * a mission that came home, and what all of them together did to the purse.
 */
export function passTime(campaign: CampaignState, minutes: number): (log: UpdateLog) => void {
  const { day } = campaign.meta;
  const before = goldOf(campaign);
  const news = new Set(advance(campaign, minutes).filter((line) => !EVERYDAY.test(line)));
  const change = round(goldOf(campaign) - before);
  return (log) => {
    for (const line of [...news].slice(0, MOST_NEWS)) log.op(html`${line}`);
    if (!change) return;
    const figure = coins(change, { sign: true });
    const text = `Wages, upkeep and income since Day ${day}`;
    const tone = change > 0 ? "good" : "plain";
    log.op(html`${figure} — ${text}`, { kind: "gold", figure, text, tone });
  };
}
