import { isRecord, own } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { normTrack, trackOf } from "../../campaign/figures/tracks";
import type { HeroView, XpAward } from "../../campaign/record";
import type { Given } from "./given";
import { stamp } from "./stamp";

/** An award; `track` with `xp` is the short form for XP of one skill track. */
export type Award = Given<XpAward & Record<"desc" | "track" | "xp", unknown>>;

/** The award's XP by track id. A skill without a track gets one, so that its XP counts. */
function trackGains(s: HeroView, { trackXP, track, xp }: Award): Record<string, number> {
  const gains = Object.entries(isRecord(trackXP) ? trackXP : {});
  if (textOf(track)) gains.push([textOf(track), xp]);
  const total: Record<string, number> = {};
  for (const [name, amount] of gains) {
    if (!num(amount)) continue;
    let gaining = trackOf(s, name);
    if (!gaining) {
      gaining = normTrack({ name });
      s.progression.tracks.push(gaining);
    }
    total[gaining.id] = round((own(total, gaining.id) ?? 0) + num(amount));
  }
  return total;
}

export function xp(s: HeroView, award: Award): XpAward {
  const row: XpAward = {
    ...stamp(s, "XP", award.id, award.day),
    activity: textOf(award.activity) || textOf(award.desc),
    relatedId: textOf(award.relatedId),
    smithXP: num(award.smithXP),
    charXP: num(award.charXP),
    notes: textOf(award.notes),
  };
  const trackXP = trackGains(s, award);
  if (Object.keys(trackXP).length) row.trackXP = trackXP;
  s.xpLog.push(row);
  return row;
}
