/*
 * Works out the four tiles of the inventory's summary: the items held, two that depend on the
 * campaign, and the rations. They are computed from the state and figures at each drawing, and
 * nothing is kept between drawings.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { bar, gp, qty } from "../../kit/pieces";
import { type Dial, dials } from "../../kit/shared";
import { type MaterialStock, materialStock } from "../../rules/economy/crafting/materials";
import { capacity, carriedWeight, isCarried } from "./load";

const WHAT_COUNTS = "The Weight column adds up to this (equipped and carried items only)";

function load(state: CampaignState, { items }: Figures): Dial {
  const weight = carriedWeight(items);
  const most = capacity(state);
  // Only guesses that enter the sum are mentioned: an item that is used up or left elsewhere adds
  // no weight.
  const isGuess = items.some((item) => item.weightGuess && item.onHand > 0 && isCarried(item));
  return {
    label: "Carried weight",
    figure: qty(weight),
    unit: `lb of ${qty(most)} lb you can carry`,
    note: html`<span class="bag-load" title="${WHAT_COUNTS}">${bar(weight / most, weight > most ? "low" : "")}${isGuess && "≈ estimates included"}</span>`,
  };
}

/**
 * Counts rows and not pieces: 20 arrows in one row are one item held. A negative stock counts as a
 * row too.
 */
function held(state: CampaignState, { items }: Figures): Dial {
  const rows = items.filter(({ onHand }) => onHand !== 0);
  // Both factors are kept from falling below 0, or a value of -2 and a stock of -3 would add 6 to
  // the worth.
  const worth = rows.reduce(
    (sum, { value, onHand }) => sum + Math.max(0, num(value)) * Math.max(0, onHand),
    0,
  );
  const events = `${qty(state.materialLog.length)} logged events`;
  return {
    label: "Items held",
    figure: rows.length,
    note: worth > 0 ? `${events} · worth about ${gp(round(worth))}` : events,
  };
}

/** A campaign with a forge counts its metal, any other what the hero wears and carries. */
function middle(state: CampaignState, figures: Figures): Dial[] {
  const { items } = figures;
  const stock = (label: string, { item, onHand }: MaterialStock): Dial => ({
    label,
    figure: qty(onHand),
    unit: "lb",
    note: `${qty(item?.reserved)} reserved`,
  });
  const iron = materialStock(state, "iron");
  // Whether an iron item is found decides, not how much of it is on hand.
  if (iron.item) {
    return [stock("Workable iron", iron), stock("Charcoal", materialStock(state, "charcoal"))];
  }
  const worn = items.filter(({ onHand, location }) => onHand !== 0 && location === "Equipped");
  return [
    {
      label: "Equipped",
      figure: worn.length,
      note: html`<span class="bag-worn">gear in use</span>`,
    },
    load(state, figures),
  ];
}

export function summary(state: CampaignState, figures: Figures): Markup {
  const { food } = figures.res;
  // The warning starts below 2, so exactly 2 still reads "Fed for now".
  const rations = {
    label: "Rations",
    figure: qty(food),
    note: food < 2 ? "Restock soon" : "Fed for now",
  };
  return html`<div class="bag-summary">${dials([held(state, figures), ...middle(state, figures), rations])}</div>`;
}
