import type { CampaignState, HeroView } from "../../campaign/record";
import { list } from "../party/list";
import { on } from "../party/model";
import { hasNeeds } from "../survival/needs";
import { requestSnapshot } from "./facts";

const READING = `How to read it: the rows of "inventories" follow "inventoryColumns", and each group names its owner. Reserved quantities cannot be spent or transferred. Before you write, check every named hero's weapon, item holder, equipped state and location against these facts. Item ids are unique only within their owner: never borrow one from another hero. Items stored, hidden or with somebody else are not in their owner's hands. Physical holder records override old summaries. Unverified class-kit items are not established possessions. When facts conflict or a missing fact matters, ask briefly instead of inventing.`;

const CLASS = `CLASS CORRECTIONS: only when the player explicitly asks, correct a class with heroes[exactName].rebuildClass = {"classPath":"Ranger","skills":["Athletics","Investigation","Perception"],"choice":{"main":"Undead","second":"Forest"}} and the player's confirmed choices. It serves standard level-one heroes and keeps gear, XP, money, abilities and damage. Never just rename character.classPath, and never claim success without an applied update. Higher levels and custom builds go to a reviewed manual edit of the sheet.`;

const CLOCK = `CLOCK TRANSACTION: the recorded day and time are authoritative: no morning, dawn or new day while the saved clock says night. Elapsed time goes in time.advanceMinutes. A rest sends "rest" alone, which advances the clock itself: never both. The app rolls over midnight and updates needs. Tell no new time in prose without the matching clock update, and never send contradictory absolute times and elapsed minutes.`;

const SURVIVAL = `SURVIVAL: the app computes the reserves from elapsed game time; higher is better. Eating or drinking sends "survival" under that hero as {"drink":1} or {"eat":1} (servings), plus "itemId" when the serving comes from the hero's own inventory: the app uses it up, so never remove it separately. Drinking or eating one's fill sends {"drink":"full"} or {"eat":"full"}: from a stream, barrel or camp meal the meter fills to 100%, and with "itemId" the app uses only as many servings as it takes. Water from a cask, a stream or another source needs only drink. Never set percentages. Needs that reach zero never authorise automatic damage or death.`;

const SCENE = `SCENE TRANSACTION: a real change of scene carries meta.location and meta.situation in the same "tolve-update" block. Talk and rules answers need no update, and the scene is kept when you omit it. A party that moves names its new location in the same reply; proposed travel, options, a roll request for travel and memories move nobody. No silent teleporting.`;

const APART = ` Companions' whereabouts go as companions:[{name:"exact name",present:false,location:"Mill",assignment:"Watch wounded"}], with present:true only when they really rejoin: membership is not presence. Other split-party details go into a journal entry; the shared location is the acting party's scene. Recent recorded state outranks summaries.`;

const TRANSFERS = `Real transfers use the top-level "give" as [{"from":"exact hero name","to":"exact hero name","itemId":"source item ID","qty":1}]; never also remove or add the same item. "move" is for storage or caches, not a second transfer. `;

const CREATION = `NPC CREATION: build each new companion from its established role, era, condition and story facts: fitting clothing and abilities, weapons optional, unarmed civilians allowed, never a default fighter loadout. Record its confirmed gear once under that exact hero in a "heroes" update; it is authoritative from then on. A recruited companion starts without unearned class gear. New weapons are earned story events, never a way to excuse an earlier mistake of the narration.`;

const isBeginner = (state: HeroView): boolean =>
  list(state).some(({ view }) => view.character.level <= 1);

/** The facts and the rules that tie them to the update; what can't come up isn't spoken of. */
export function prompt(state: CampaignState): string {
  const isParty = on(state);
  return [
    "[APP CONTINUITY CHECK — generated from current records for this request]",
    JSON.stringify(requestSnapshot(state)),
    READING,
    ...(isBeginner(state) ? [CLASS] : []),
    CLOCK,
    ...(hasNeeds(state) ? [SURVIVAL] : []),
    SCENE + (isParty ? APART : ""),
    (isParty ? TRANSFERS : "") + CREATION,
  ].join("\n");
}
