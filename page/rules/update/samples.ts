/*
 * Supplies the tests with an open campaign, a block of 32 keys to send to it, and a readable form
 * of the log. The campaign is built through the same actions and updates that the app uses, then
 * migrated, opened and saved. Build it before the block, because the block takes the foes' ids
 * from its first encounter. The bare imports are there for their side effects on loading.
 */
import type { Loose } from "../../basics/data";
import { plain } from "../../basics/markup";
import { setState } from "../../campaign/live/open";
import { migrate } from "../../campaign/migrate";
import type { CampaignState } from "../../campaign/record";
import { save } from "../../campaign/saves/saves";
import "../continuity";
import { core } from "../core";
import "../party";
import { partyOf } from "../party/samples";
import "../survival";
import type { LogLine } from "../keys/table";

/**
 * The open campaign of these tests: Ash at the keyboard with nine torches, a rope and 15 gold
 * pieces, Birch beside them, and a fight behind them whose goblin got away.
 */
export function openParty(): CampaignState {
  const state = partyOf("Ash", "Birch");
  Object.assign(state.meta, { location: "Mill", day: 4, time: "9:00 a.m." });
  // Three points below the maximum, so both a loss and a recovery can show.
  state.character.hp = { cur: 9, max: 12 };
  // Without "respawn" the defeat key would only warn and change nothing.
  Object.assign(state.settings, { deathRule: "respawn", relaxedRests: true });
  state.campaign.modules = ["survival"];
  core.actions.newItem(state, { id: "EQ-001", name: "Torch", qty: 9, location: "Carried" });
  core.actions.newItem(state, { id: "EQ-002", name: "Rope", qty: 1, location: "Carried" });
  // Two separate updates, because the fight has to exist before it can end. Together they leave
  // the encounter that settleCombat refers to in the block.
  for (const combat of [{ start: true, foes: [{ name: "Goblin", hp: 7 }] }, { end: true }]) {
    // No foe is marked as defeated here, so the goblin's 50 XP are still open for the block to
    // settle.
    core.applyUpdate(state, { combat });
  }
  // The campaign must be the open one before save is called, since save takes no argument and
  // can't be told which to store.
  setState(migrate(state));
  save();
  return state;
}

/** A block with every key that can stand beside the others. */
export const wholeBlock = ({ encounters }: CampaignState): Loose => ({
  rolls: [{ label: "Look around", skill: "Perception" }],
  options: ["Go on"],
  updateId: "GM-7",
  scene: "forest",
  mood: "calm",
  meta: { location: "Old bridge", savedAt: "now" },
  character: { hp: { cur: 5 }, conditions: "Prone" },
  features: [{ name: "Rage", usesMax: 2, usesLeft: 1, recovery: "Long rest" }],
  newItems: [{ name: "Pie", qty: 2, location: "Carried" }],
  items: [{ itemId: "EQ-001", qty: -1, reason: "Burnt down" }],
  reserve: [{ itemId: "EQ-001", qty: 1 }],
  hold: [{ itemId: "EQ-002", contract: "COM-001", qty: 1 }],
  gold: [{ desc: "Toll", change: "-2 sp", purse: "carried" }],
  moveGold: { gp: 5, to: "stored" },
  tracks: [{ name: "Fishing", milestones: [{ level: 2, unlock: "Nets" }] }],
  xp: [{ activity: "A fine catch", track: "Fishing", xp: 120, charXP: 10 }],
  quests: [{ title: "The lost mine", giver: "Bo", note: "The map lies under the mill" }],
  upsert: { contacts: [{ id: "NPC-001", name: "Bo", role: "Miller" }] },
  remove: { contacts: ["NPC-009"] },
  defeat: { site: "Old bridge" },
  recoverCache: ["CACHE-001"],
  move: [{ itemId: "EQ-002", to: "Hidden: under the bridge" }],
  companions: [{ name: "Cole", species: "Human", class: "Fighter" }],
  survival: { drink: 1 },
  rest: "long",
  settleCombat: {
    id: "ENC-001",
    foes: encounters?.[0]?.foes.map(({ id }) => ({ id, status: "defeated", xp: 50 })),
  },
  combat: { start: true, foes: [{ name: "Wolf", hp: 11, cr: "1/4" }] },
  give: [{ from: "Ash", to: "Birch", itemId: "EQ-001", qty: 1 }],
  heroes: { Birch: { gold: [{ desc: "A find", change: 3 }], journal: "Found a purse." } },
  journal: [{ k: "The bridge", v: "It still stands." }],
  summary: "A long day.",
  revision: "Chapter two",
});

/** The lines as the player reads them; a warning begins with "! ". */
export function told(log: readonly LogLine[]): string[] {
  // Drops the markup, so expectations can be written as plain sentences; only the warning flag
  // survives, as the prefix.
  return log.map(({ text, warn }) => (warn ? "! " : "") + plain(text));
}
