import { clamp, num, round } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { noCombat } from "../../campaign/figures/combatants";
import { homeTown } from "../../campaign/figures/defaults";
import { derive, type Figures } from "../../campaign/figures/derive";
import { seqId } from "../../campaign/figures/ids";
import { journal } from "../../campaign/figures/journal";
import { toGp } from "../../campaign/figures/money";
import type { HeroView, Item, RecoveryCache } from "../../campaign/record";
import { takeOff } from "../gear/taking-off";
import { campaignOf } from "../heroes/model";
import { xp } from "./experience";
import type { Given } from "./given";
import { gold } from "./gold";
import { holdStatus } from "./holds";

/** A defeat as a form or the Game Master tells it. */
export type Defeat = Given<{
  site: string;
  /** What is dropped; left out, all that the hero carries. */
  gold: number;
  xpLossPct: number;
  /** Where the hero wakes; left out, in the home town. */
  respawn: string;
  notes: string;
}>;

export interface DefeatResult {
  /** The recovery cache. */
  id: string;
  /** Character XP lost. */
  loss: number;
  /** Ids of the items dropped. */
  dropped: string[];
  gold: number;
}

const USUAL_LOSS = 10;
const MORNING = "8:00 a.m.";

/** The level stays: it doesn't follow XP down. */
function loseXp(s: HeroView, charXP: number, told: Defeat, cacheId: string): number {
  const percent = clamp(num(told.xpLossPct ?? USUAL_LOSS), 0, 100);
  const loss = Math.floor((Math.max(0, charXP) * percent) / 100);
  if (!loss) return 0;
  const awards = s.xpLog.map((award) => award.id);
  xp(s, {
    id: seqId(awards, "DEATH"),
    activity: `Defeat penalty: floor(${charXP} × ${percent}%)`,
    relatedId: cacheId,
    charXP: -loss,
    notes: told.site,
  });
  return loss;
}

/** Drops what is in the pack; what is worn or wielded stays on the hero. */
function dropItems(s: HeroView, { onHand }: Figures, cacheId: string): string[] {
  const inPack = ({ id, location }: Item): boolean =>
    location === "Carried" && (onHand[id] ?? 0) > 0;
  const dropped = s.items.filter(inPack);
  for (const item of dropped) {
    item.location = "Dropped";
    item.status = `In recovery cache ${cacheId}`;
  }
  const ids = dropped.map((item) => item.id);
  // Ammunition is carried and has a slot too: left there, it would be gear that is elsewhere.
  for (const id of ids) takeOff(s, id);
  return ids;
}

function dropGold(s: HeroView, figures: Figures, told: Defeat, cacheId: string): number {
  const coin = toGp(told.gold ?? figures.purse.carried);
  const dropped = round(clamp(coin, 0, Math.max(0, figures.gold)));
  if (!dropped) return 0;
  gold(s, {
    category: "Dropped carried gold — recoverable",
    desc: `Dropped at ${textOf(told.site) || "defeat site"}`,
    change: -dropped,
    relatedId: cacheId,
    purse: "carried",
    notes: "Not spent or lost; reclaim from the recovery cache.",
  });
  return dropped;
}

/** The next morning, whole again; the hours between are skipped, not lived through. */
function respawn(s: HeroView, place: string): void {
  const campaign = campaignOf(s);
  const { character } = s;
  campaign.meta.day += 1;
  campaign.meta.time = MORNING;
  campaign.meta.location = place || homeTown(s);
  campaign.combat = noCombat();
  character.hp.cur = character.hp.max;
  character.tempHp = 0;
  character.conditions = [];
  character.conditionNotes = {};
  character.deathSaves = { ok: 0, fail: 0 };
}

const andGold = (coin: number): string => (coin ? ` and ${coin} gp` : "");

/** Defeat under the respawn rule: what the hero carried waits in a recovery cache. */
export function defeat(s: HeroView, told: Defeat = {}): DefeatResult {
  const { meta, caches } = s;
  const figures = derive(s);
  const used = caches.map((cache) => cache.id);
  const id = seqId(used, "CACHE");
  const site = textOf(told.site);
  const loss = loseXp(s, figures.charXP, told, id);
  const dropped = dropItems(s, figures, id);
  const coin = dropGold(s, figures, told, id);
  caches.push({
    id,
    site: site || "Defeat site",
    day: meta.day,
    time: meta.time,
    gold: coin,
    items: dropped,
    open: true,
    notes: textOf(told.notes),
  });
  respawn(s, textOf(told.respawn));
  const campaign = campaignOf(s);
  const { location, day, time } = campaign.meta;
  journal(
    campaign,
    `Defeated — ${site || "unknown site"}`,
    `Lost ${loss} character XP (levels kept). ${dropped.length} carried item(s)${andGold(coin)} dropped into ${id}. Respawned in ${location} Day ${day}, ${time} at full HP; spent abilities not refreshed.`,
  );
  return { id, loss, dropped, gold: coin };
}

/** An item that was picked up and dropped again lies in the newest cache that names it. */
function liesIn({ caches }: HeroView, cache: RecoveryCache, item: Item): boolean {
  if (item.location !== "Dropped") return false;
  return caches.findLast(({ open, items }) => open && items.includes(item.id)) === cache;
}

/** Takes back what an open recovery cache still holds; false when there is no such cache. */
export function recoverCache(
  s: HeroView,
  cacheId: string,
  { note }: { note?: string } = {},
): boolean {
  const cache = s.caches.find(({ id, open }) => open && id === cacheId);
  if (!cache) return false;
  const { site, gold: coin } = cache;
  const found = s.items.filter((item) => liesIn(s, cache, item));
  for (const item of found) {
    item.location = "Carried";
    item.status = "Recorded";
    holdStatus(item);
  }
  if (coin > 0) {
    gold(s, {
      category: "Reclaimed dropped gold",
      desc: `Recovered from ${site}`,
      change: coin,
      relatedId: cacheId,
      purse: "carried",
      notes: "Restores dropped coin; not new income.",
    });
  }
  cache.open = false;
  cache.recoveredDay = s.meta.day;
  const text = `Reclaimed ${found.length} item(s)${andGold(coin)} at ${site}.`;
  journal(s, `Recovered ${cacheId}`, note ? `${text} ${note}` : text);
  return true;
}
