/*
 * Turns the Game Master's rest, defeat and cache entries into changes of the campaign and log
 * lines. A rest is first read into one checked record, so a malformed value is refused before any
 * hero is touched. Then each resting hero recovers, and only afterwards does the clock move, once
 * for them all. A defeat takes effect only under the respawn rule, and a cache is recovered by its
 * id. The table at the end ties each key to the function that applies it.
 */
import { has, isRecord, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { fmtDuration, restEnd } from "../../campaign/figures/clock";
import { textOf } from "../../campaign/figures/collections";
import { isDead } from "../../campaign/figures/conditions";
import { deathRule } from "../../campaign/figures/defaults";
import type { CampaignState, HeroView } from "../../campaign/record";
import { defeat, recoverCache } from "../actions/defeat";
import { known } from "../actions/given";
import { longRest, shortRest, shortRestTold } from "../actions/rests";
import { list } from "../heroes/list";
import { activeId, campaignOf, on, withHero } from "../heroes/model";
import type { UpdateKey, UpdateLog } from "../keys/table";
import { passTime } from "./passing-days";

const MINUTES = { short: 60, long: 480 } as const;

type Kind = keyof typeof MINUTES;

interface Rest {
  kind: Kind;
  minutes: number;
  healed: number;
  hitDice: number;
  ate: boolean;
}

function readRest(value: unknown): Rest {
  // A bare value stands for the type alone, so "long" and {"type": "long"} are read the same way.
  const said = known(isRecord(value) ? value : { type: value });
  // Letter case, outer blanks and a trailing "rest" don't matter: "Short rest" gives "short",
  // while "nap" matches nothing and is refused.
  const named = /^\s*(short|long)(?:\s+rest)?\s*$/i.exec(textOf(said.type))?.[1]?.toLowerCase();
  if (!named) throw new Refusal("Rest type must be short or long.");
  const kind: Kind = named === "long" ? "long" : "short";
  for (const key of ["minutes", "healed", "hitDice"]) {
    if (!has(said, key)) continue;
    // What isn't a number becomes -1, so the test for negative amounts refuses it too. Zero is
    // allowed for healed and hitDice, but not for minutes.
    const amount = isNumeric(said[key]) ? num(said[key]) : -1;
    if (amount < 0 || (key === "minutes" && !amount)) throw new Refusal(`Invalid rest ${key}.`);
  }
  // The usual length stands in only when no minutes were told: "long" alone gives 480.
  const { minutes = MINUTES[kind], healed, hitDice, ate = true } = said;
  if (typeof ate !== "boolean") throw new Refusal("Rest ate must be true or false.");
  return { kind, minutes: num(minutes), healed: num(healed), hitDice: num(hitDice), ate };
}

/**
 * Reads the whole rest to learn its length, so it throws the same refusals, even over a field such
 * as ate.
 */
export const restMinutes = (value: unknown): number => readRest(value).minutes;

/** Who takes the rest: in a party everybody who is there and alive. */
function resting(state: CampaignState): string[] {
  // Outside a party the active hero rests without being checked for death; the filter below is for
  // parties only.
  if (!on(state)) return [activeId(state)];
  const heroes = list(state).filter(({ away, present, view }) => !away && present && !isDead(view));
  if (!heroes.length) throw new Refusal("No present living heroes can take this rest.");
  return heroes.map(({ id }) => id);
}

/** The whole party rests at once: the clock moves a single time. */
function takeRest(state: HeroView, value: unknown, log: UpdateLog): void {
  const campaign = campaignOf(state);
  const { kind, minutes, healed, hitDice, ate } = readRest(value);
  // The end is worked out while the clock still shows the start, because passTime moves it below.
  const completedAt = restEnd(campaign, minutes);
  const acting = activeId(campaign);
  for (const id of resting(campaign)) {
    // The healing and Hit Dice told belong to the acting hero. The others take a short rest
    // without them, and a long rest uses neither.
    const own = id === acting ? { healed, diceSpent: hitDice } : {};
    withHero(campaign, id, (hero) => {
      // Zero minutes for each hero keeps the rests from adding up: three heroes on a long rest
      // still cost 480 minutes, which passTime counts once.
      if (kind === "long") longRest(hero, { ate, completedAt, minutes: 0 });
      else shortRest(hero, { ...own, minutes: 0 });
    });
  }
  const tellNews = passTime(campaign, minutes);
  if (kind === "long") {
    log.op(
      html`Long rest — HP, Hit Dice, abilities and spell slots restored (clock +${fmtDuration(minutes)})`,
    );
  } else log.op(html`${shortRestTold(healed)}`);
  // Told last, so that the news of the hours gone by follows the line about the rest itself.
  tellNews(log);
}

function takeDefeat(state: HeroView, value: unknown, log: UpdateLog): void {
  if (deathRule(state) !== "respawn") {
    log.warn(
      html`The GM sent "defeat", but this campaign uses standard death rules — nothing was changed. If your hero died, use the Fallen button.`,
    );
    return;
  }
  const { id, loss, dropped, gold } = defeat(state, isRecord(value) ? value : {});
  const coin = gold !== 0 && ` and ${gold} gp`;
  const { day } = campaignOf(state).meta;
  log.op(
    html`DEFEAT: −${loss} character XP, ${dropped.length} carried item(s)${coin} dropped into <b>${id}</b>; respawn Day ${day} 8:00 a.m.`,
  );
}

function recoverCaches(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const cache of listOf(value)) {
    // An id without an open cache costs only a warning, and the remaining ids are still tried.
    const id = textOf(cache);
    if (recoverCache(state, id)) log.op(html`Recovered cache <b>${id}</b>`);
    else log.warn(html`No open cache ${id}`);
  }
}

export const restKeys: readonly UpdateKey[] = [
  { key: "defeat", taught: '{"site": where}', apply: takeDefeat },
  { key: "recoverCache", apply: recoverCaches },
  {
    key: "rest",
    taught:
      '"short" or "long"; after a journey in the same reply, and for a sleep until morning, with "time": {"day": n, "time": "7:00 a.m."}, the moment the rest ends',
    apply: takeRest,
  },
];
