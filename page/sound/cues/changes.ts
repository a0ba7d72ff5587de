import { num } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState, CombatLogEntry } from "../../campaign/record";
import { activeId } from "../../rules/heroes/model";
import type { PlainSound, SoundName } from "../effects/recipes";
import { soundForAction } from "./action-sound";

/** What can be heard of a campaign when it changes. */
export interface Snapshot {
  camp: string;
  hero: string;
  hp: number;
  gold: number;
  level: number;
  fight: boolean;
  /** The newest line of the fight's log. */
  log: string;
}

/** A sound, and the milliseconds after the change. */
export type Cue = readonly [name: SoundName, after: number];

const LEAST_GOLD = 0.001;
const COINS_MS = 150;
const FIRST_ACTION_MS = 350;
const NEXT_ACTION_MS = 650;
const MOST_ACTIONS = 4;

const keyOf = (line: CombatLogEntry | undefined): string => (line ? `${line.r}|${line.text}` : "");

export function snapshotOf(state: CampaignState): Snapshot {
  const { gold, char } = derive(state);
  return {
    camp: state.campaign.id,
    hero: activeId(state),
    hp: num(state.character.hp.cur),
    gold,
    level: char.level,
    fight: state.combat.active,
    log: keyOf(state.combat.log[0]),
  };
}

/** The lines that the fight's log has gained, newest first; none when its old end is gone. */
function newLines(log: readonly CombatLogEntry[], seen: string): readonly CombatLogEntry[] {
  if (!seen) return log;
  return log.slice(
    0,
    Math.max(
      0,
      log.findIndex((line) => keyOf(line) === seen),
    ),
  );
}

/** What others did in the fight, one blow after the other. */
function actionCues(log: readonly CombatLogEntry[], seen: string): Cue[] {
  return newLines(log, seen)
    .slice(0, MOST_ACTIONS)
    .reverse()
    .filter(({ act }) => act)
    .flatMap(({ act }, index): Cue[] => {
      const name = soundForAction(act);
      return name ? [[name, FIRST_ACTION_MS + index * NEXT_ACTION_MS]] : [];
    });
}

function bodySound(before: Snapshot, now: Snapshot): PlainSound | undefined {
  if (now.level > before.level) return "levelup";
  if (now.hp < before.hp) return "hurt";
  return now.hp > before.hp ? "heal" : undefined;
}

/** What a change sounds like. Another campaign or hero is no change: that makes no sound. */
export function cuesOf(before: Snapshot, now: Snapshot, log: readonly CombatLogEntry[]): Cue[] {
  if (now.camp !== before.camp) return [];
  const cues = actionCues(log, before.log);
  if (now.hero !== before.hero) return cues;
  if (now.fight && !before.fight) cues.push(["horn", 0]);
  if (before.fight && !now.fight && now.hp > 0) cues.push(["victory", 0]);
  const body = bodySound(before, now);
  if (body) cues.push([body, 0]);
  if (now.gold - before.gold > LEAST_GOLD) cues.push(["coins", COINS_MS]);
  return cues;
}
