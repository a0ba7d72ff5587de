/*
 * Turns the purse, the caches left after a defeat and the stock of items into lines of text for
 * the Game Master's brief. The exported functions take a Subject, the state with the figures
 * worked out from it, and return an array of lines, where an empty array means no section. The
 * inventory is the longest: its heading carries the load, its rows come from the items, and after
 * them stand the request for missing details and the next free IDs.
 */
import { num, round } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { StockedItem } from "../../campaign/figures/derive";
import { nextIds } from "../../campaign/figures/ids";
import { coins } from "../../campaign/figures/money";
import type { CampaignState } from "../../campaign/record";
import { missing as withoutDetails } from "../../rules/gear/enrich";
import { weightOf } from "../../rules/gear/weights";
import { inline, type Subject, told } from "./section";

/**
 * The total and its two parts are taken from the figures as they are; nothing is added up here.
 * The empty first line sets the heading apart from the section before it.
 */
export function gold({ state: { campaign }, figures }: Subject): string[] {
  const { modules, labels } = campaign;
  const { carried, forge } = figures.purse;
  const where = modules.includes("business")
    ? `stored at the ${(labels.business || "forge").toLowerCase()}`
    : "stored (at home / bank / camp)";
  return [
    "",
    `## GOLD ${figures.gold} gp accessible (${coins(figures.gold)}): ${carried} carried, ${forge} ${where}`,
  ];
}

export function caches({ figures: { openCaches, itemName } }: Subject): string[] {
  if (!openCaches.length) return [];
  return [
    "## RECOVERY CACHES (dropped on defeat — owned but unavailable until recovered)",
    ...openCaches.map(({ id, site, day, gold: lost, items }) => {
      // IDs are sent along with the names, so that the model can point at an item exactly. A cache
      // with 5 gp and nothing else reads "5 gp, no items".
      const named = items.map((item) => `${item} ${itemName(item)}`).join(", ");
      const held = told(lost && `${lost} gp`, named || "no items").join(", ");
      return `- ${id} at ${site} (Day ${day}): ${held}`;
    }),
  ];
}

const CARRIED = ["Equipped", "Carried"];
const POUNDS_PER_STRENGTH = 15;
const MOST_PROPS = 90;

const OVERLOADED = ` — OVER CAPACITY: the hero cannot walk far like this. Bulk goods bought for a workshop or home (fuel, ore, bars, timber, sacks) belong at that place's location ("Stored: …"), not "Carried": move them there when the story allows, or ask the player where they go.`;

/**
 * Only a count of exactly zero drops an item. A negative one keeps its row, where itemLine marks
 * it for correction.
 */
export function inventory(subject: Subject): string[] {
  const { state, figures } = subject;
  return [
    `## INVENTORY (ID · name · on hand · reserved · location)${load(subject)}`,
    ...figures.items.filter((item) => item.onHand !== 0).map(itemLine),
    ...missing(subject),
    recordIds(state),
  ];
}

const WORKSHOP = ["CRAFT", "FG", "R"];

/** Items get theirs from the app; other records are sent with one. */
function recordIds(state: CampaignState): string {
  // The kinds named here are picked out only so that the rest, "records", goes without them.
  const { EQ, TL, MT, DOC, MM, ...records } = nextIds(state);
  const hasWorkshop = state.campaign.modules.includes("business");
  const ids = Object.entries(records).filter(([kind]) => hasWorkshop || !WORKSHOP.includes(kind));
  return `Next free IDs for new records: ${ids.map(([, id]) => id).join(", ")}`;
}

/**
 * Only the exact places "Equipped" and "Carried" weigh on the hero; "Stored: the mill" doesn't. A
 * negative count weighs nothing, or it would lighten the load: 2 anvils of 100 lb and -3 arrows of
 * 100 lb make 200 lb, not -100.
 */
function load({ state: { character }, figures: { items } }: Subject): string {
  const weights = items
    .filter(({ location }) => CARRIED.includes(location))
    .map((item) => weightOf(item) * Math.max(0, item.onHand));
  const weight = round(weights.reduce((sum, pounds) => sum + pounds, 0));
  // A strength of 0 counts as 10, which gives 150 lb. With 12 the limit is 180 lb, and a load of
  // exactly 180 brings no warning yet.
  const capacity = (num(character.abilities.STR) || 10) * POUNDS_PER_STRENGTH;
  return ` · carried load ${weight} lb of ${capacity} lb${weight > capacity ? OVERLOADED : ""}`;
}

function itemLine(item: StockedItem): string {
  const { id, name, onHand, unit, reserved, location, props } = item;
  // The rarity goes through textOf before it is compared or printed, since a record may hold
  // something other than text there. "Common" is left unsaid.
  const rarity = textOf(item.rarity);
  return `- ${inline(
    id,
    rarity && !sameName(rarity, "common") ? `${name} (${rarity})` : name,
    `${onHand} ${unit}`,
    reserved && `reserved ${reserved}`,
    location,
    props?.slice(0, MOST_PROPS),
    onHand < 0 && "NEGATIVE — needs correcting",
  )}`;
}

function missing({ state }: Subject): string[] {
  const items = withoutDetails(state);
  if (!items.length) return [];
  const names = items.map(({ id, name }) => `${id} ${name}`).join(", ");
  return [
    `ITEMS NEEDING DETAILS — in your next update add them with "upsert": {"items": [{"id", "props" (classic stats: "AC 13 + DEX (max 2) · medium armor", "1d6 slashing · light"), "desc" (one vivid sentence), "rarity", "value" (gp), "weight" (lb)}]}: ${names}`,
  ];
}
