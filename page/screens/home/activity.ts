/*
 * Draws the Hub's list of recent events. The ends of three logs (gold, XP and materials) are each
 * turned into the same kind of entry, joined, sorted with the newest first and cut to nine.
 * Nothing is kept between two drawings.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { Figures } from "../../campaign/figures/derive";
import { coins } from "../../campaign/figures/money";
import type { CampaignState, LedgerEntry, MaterialEvent, XpAward } from "../../campaign/record";
import { type IconName, icon } from "../../kit/icons";
import { empty, qty, t } from "../../kit/pieces";
import { plate } from "./card";

/** Something that came or went. */
interface Entry {
  day: number;
  /** Of one day the latest comes first; rows without the mark are older than all with it. */
  at: number;
  icon: IconName;
  headline: string;
  message: string;
}

/**
 * Three logs give at most 18 entries, of which SHOWN remain. One log alone can fill only 6 places.
 * The cut takes the end of each log, so it relies on new entries being appended.
 */
const FROM_EACH_LOG = 6;
const SHOWN = 9;

/**
 * Only a gain gets a sign here; zero stays without one.
 */
const gain = (amount: number): string => (amount > 0 ? "+" : "") + qty(amount);

const paid = ({ day, at, change, desc }: LedgerEntry): Entry => ({
  day: num(day),
  at: num(at),
  icon: "coins",
  headline: coins(change, { sign: true }),
  message: desc,
});

function learned({ day, at, smithXP, charXP, activity }: XpAward): Entry {
  // An award of 0 is falsy and drops out. With 50 for smithing and 0 for the character only the
  // smithing part remains; with neither, the headline is just "XP".
  const awards = [
    num(smithXP) && `${gain(num(smithXP))} smithing XP`,
    num(charXP) && `${gain(num(charXP))} XP`,
  ];
  return {
    day: num(day),
    at: num(at),
    icon: "star",
    headline: awards.filter(Boolean).join(" · ") || "XP",
    message: activity,
  };
}

const moved =
  ({ itemName }: Figures) =>
  ({ day, at, qty: amount, itemId, reason, project }: MaterialEvent): Entry => ({
    day: num(day),
    at: num(at),
    icon: "bag",
    // "+1 Longsword" would be a magic one.
    headline: `${gain(num(amount))} × ${itemName(itemId)}`,
    message: project ? `${reason} · ${project}` : reason,
  });

/** The latest of all logs, the newest first. */
function latest({ ledger, xpLog, materialLog }: CampaignState, figures: Figures): Entry[] {
  const entries = [
    ...ledger.slice(-FROM_EACH_LOG).map(paid),
    ...xpLog.slice(-FROM_EACH_LOG).map(learned),
    ...materialLog.slice(-FROM_EACH_LOG).map(moved(figures)),
  ];
  // The day decides first, then the mark: day 4 stands before day 3 whatever their marks. Full
  // ties keep the order of joining, with gold before XP before materials, because the sort is
  // stable.
  return entries.sort((one, other) => other.day - one.day || other.at - one.at).slice(0, SHOWN);
}

export function activity(state: CampaignState, figures: Figures): Markup {
  const rows = latest(state, figures).map(
    ({ day, icon: sign, headline, message }) => html`
      <li>${icon(sign)}<div><b>${headline}</b> <small>· Day ${day}</small> <p>${t(message)}</p></div></li>`,
  );
  const list = rows.length
    ? html`<ul class="list hub-events">${rows}</ul>`
    : empty("Nothing logged yet");
  return plate("Recent activity", list);
}
