/*
 * Puts together the text that goes to the Game Master with a request. prompt starts with a heading
 * and the JSON of requestSnapshot, then adds the rule paragraphs held in the constants, one line
 * to each. The state decides which paragraphs appear: OWNERS and APART need on(state), CLASS needs
 * a hero of level 1, SURVIVAL needs hasNeeds, and the others go out with every request.
 */
import type { CampaignState, HeroView } from "../../campaign/record";
import { list } from "../heroes/list";
import { on } from "../heroes/model";
import { hasNeeds } from "../survival/needs";
import { requestSnapshot } from "./facts";

const READING = `Before you write, check every named hero's weapon, gear, place and condition against the records above. Reserved amounts cannot be spent, and what is stored, hidden or with somebody else is not in its owner's hands. When facts conflict or a missing fact matters, ask briefly instead of inventing.`;

/**
 * Begins with a space because prompt glues it to the end of READING on the same line; APART hangs
 * on SCENE in the same way.
 */
const OWNERS = ` Item ids are unique only within their owner: never borrow one from another hero. "physicalHolders" overrides old summaries, and "unverified" gear is not an established possession.`;

const CLASS = `CLASS CORRECTIONS, only when the player explicitly asks, for a hero of level 1: "heroes": {"exact name": {"rebuildClass": {"classPath": "Ranger", "skills": ["Athletics", "Investigation", "Perception"], "choice": {"main": "Undead", "second": "Forest"}}}}, with the choices the player confirmed. Never just rename the class. At higher levels the player edits the sheet.`;

const CLOCK = `CLOCK TRANSACTION: the recorded day and time are authoritative: no morning, dawn or new day while the clock says night, and no new time in prose without the "time" that passed. A "rest" advances the clock itself: never send advanceMinutes beside it.`;

const SURVIVAL = `SURVIVAL: the app computes the reserves from elapsed game time; higher is better. Eating or drinking sends "survival" under that hero as {"drink":1} or {"eat":1} (servings), {"drink":"full"} or {"eat":"full"} for one's fill; with "itemId" the app uses up what comes from the hero's own inventory, so never remove it separately. Water from a stream or a cask needs only "drink". Never set percentages. Needs that reach zero never authorise automatic damage or death.`;

const SCENE = `SCENE TRANSACTION: a real change of scene carries "meta" with the new "location" and "situation" in the same reply; talk and rules answers need none. Plans, options, a roll for travel and memories move nobody. No silent teleporting.`;

const APART = ` A companion who stays elsewhere has "present": false, a "location" and an "assignment", and "present": true only on really rejoining: membership is not presence. Other split-party details go into a journal entry; the shared location is the acting party's scene.`;

const CREATION = `NPC CREATION: build each new companion from their role, era, condition and story: fitting clothing and abilities, no class kit, weapons only if they have them. Record their gear once, with "newItems" under their exact name in "heroes"; it is authoritative from then on.`;

/**
 * One such hero is enough: a party of levels 5 and 1 still gets CLASS, whose own wording limits
 * the correction to the hero of level 1.
 */
const isBeginner = (state: HeroView): boolean =>
  list(state).some(({ view }) => view.character.level <= 1);

/** The facts and the rules that tie them to the update; what can't come up isn't spoken of. */
export function prompt(state: CampaignState): string {
  const isParty = on(state);
  // JSON.stringify without indentation gives a single line, so the records stay whole on the
  // second line, where the test looks for them. The optional paragraphs are spread from arrays, so
  // one that is left out adds no blank line.
  return [
    "[APP CONTINUITY CHECK — generated from current records for this request]",
    JSON.stringify(requestSnapshot(state)),
    READING + (isParty ? OWNERS : ""),
    ...(isBeginner(state) ? [CLASS] : []),
    CLOCK,
    ...(hasNeeds(state) ? [SURVIVAL] : []),
    SCENE + (isParty ? APART : ""),
    CREATION,
  ].join("\n");
}
