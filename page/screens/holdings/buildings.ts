/*
 * Draws the buildings that stand and the catalogue of what can be built. Both lists describe gains
 * through one helper, which multiplies by the level for a standing building and uses level 1 for
 * an offer. The buttons carry only action names and ids or kinds; the click handlers look up the
 * rest. Above the offers, a hint about storing coin appears when stored gold falls short.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { purseOf } from "../../campaign/figures/ledger";
import type { Building, CampaignState, Holdings } from "../../campaign/record";
import { empty, gp, qty, tag } from "../../kit/pieces";
import { type Action, actionButton, unseen } from "../../kit/shared";
import { type CatalogueRow, catalogueOf } from "../../rules/economy/holdings/catalogue";
import { canAfford } from "../../rules/economy/holdings/construction";
import { isAtWork, isBase, levelOf } from "../../rules/economy/holdings/figures";
import { forLink } from "../../rules/economy/ventures/records";

/** "+12 food/day", "houses 30", "1 gp/day": what a level multiplies. */
function gainsOf({ produces = {}, housing, upkeep }: Partial<Building>, level = 1): string[] {
  // At level 3, food 4 becomes "+12 food/day" and housing 10 becomes "houses 30". Amounts pass
  // through num before they are multiplied.
  const made = Object.entries(produces).map(
    ([key, amount]) => `+${qty(num(amount) * level)} ${key}/day`,
  );
  const beds = num(housing) * level;
  const cost = round(num(upkeep) * level);
  // Zero housing or upkeep leaves an empty text, which the filter removes. Upkeep stands last.
  return [...made, beds ? `houses ${qty(beds)}` : "", cost ? `${gp(cost)}/day` : ""].filter(
    Boolean,
  );
}

function plot(building: Building): Markup {
  const { id, name, status, effect = "" } = building;
  const level = levelOf(building);
  const works = isAtWork(building);
  const gains = gainsOf(building, level);
  // Upkeep takes one place in the gains but is no benefit. A building with upkeep alone has one
  // entry, 1 > 1 is false, and the effect text leads the line instead.
  const doesMore = gains.length > (num(building.upkeep) ? 1 : 0);
  // The closing full stop goes, because the effect is joined to the upkeep with a dot between
  // them.
  const line = doesMore ? gains : [effect.replace(/\.$/, ""), ...gains].filter(Boolean);
  const upgrade: Action = {
    label: "Upgrade",
    look: "ghost",
    name: `Upgrade ${name}`,
    press: html`data-act="upgrade" data-id="${id}"`,
  };
  // The label names the condition that the click reports, so it is the opposite of the present
  // one. Both labels press the same action, which toggles.
  const change: Action = {
    label: works ? "Damaged" : "Repaired",
    look: works ? "ghost" : "outline",
    press: html`data-act="damage" data-id="${id}"`,
  };
  // What the building needs most stands in its line, the other one opens with it.
  const [outside, inside] = works ? [upgrade, change] : [change, upgrade];
  return html`
    <li class="plot ${!works && "damaged"}">
      <details data-box="building-${id}">
        <summary><b class="plot-level">${unseen("Level")} ${level}</b>
          <span><b>${name}</b>${!works && html` ${tag(status, "bad")}`}<small>${line.join(" · ")}</small></span></summary>
        <div class="plot-more"><p>${effect}</p><p class="row">${works && tag(status, "good")}${actionButton(inside, "small")}</p></div>
      </details>
      ${actionButton(outside, "small")}
    </li>`;
}

export function buildings(holdings: Holdings): Markup {
  const ofBase = isBase(holdings);
  // Matches the kind of holdings, as the heading does, since a base and a settlement start with
  // different buildings.
  const none = ofBase
    ? "An empty plot. Start with a Great hall."
    : "Nothing built yet. Start with a Farm and Cottages.";
  const { buildings: all } = holdings;
  return html`
    <section class="panel"><h2 class="eyebrow">${ofBase ? "Facilities" : "Buildings"} <small>${all.length}</small></h2>
      ${all.length ? html`<ul class="plots">${all.map(plot)}</ul>` : empty(none)}
    </section>`;
}

function offer(state: CampaignState, row: CatalogueRow): Markup {
  const { kind, cost, res = {}, days, desc } = row;
  const goods = Object.entries(res).map(([key, amount]) => `${qty(amount)} ${key}`);
  // One text does two jobs: it is shown under the price as the reason, and its presence disables
  // the button.
  const issue = canAfford(state, row);
  return html`
    <li class="offer">
      <b>${kind}</b>
      <p>${desc} <small>${gainsOf(row).join(" · ")}</small></p>
      <span>${[...goods, `${days} days`].join(" · ")}</span>
      <b class="offer-cost">${gp(cost)}</b>
      ${issue && html`<small class="offer-issue">${issue}</small>`}
      ${actionButton({ label: "Build", press: html`data-act="build" data-kind="${kind}"`, name: `Build ${kind}`, disabled: !!issue }, "small")}
    </li>`;
}

/** Coin in the hero's pocket builds nothing: whoever has enough of it reads where it has to be. */
function toStore(state: CampaignState, rows: readonly CatalogueRow[]): Markup | false {
  const { carried, forge } = purseOf(state);
  // The hint is left out when the linked books are "own" or the stored gold covers each single
  // row. With 100 stored and rows costing 40 and 150, the second fails, so the hint appears if the
  // hero carries any coin. The rows are compared one by one, not as a sum.
  const isStored =
    forLink(state, "holdings")?.books === "own" || rows.every(({ cost }) => cost <= forge);
  if (isStored || carried <= 0) return false;
  const store: Action = { label: "Store coin", press: html`data-act="storeCoin"`, look: "outline" };
  return html`<p class="row"><span>You carry <b>${gp(carried)}</b> and have <b>${gp(forge)}</b> stored.</span>${actionButton(store, "small")}</p>`;
}

export function toBuild(state: CampaignState, { type }: Holdings): Markup {
  const rows = catalogueOf(type);
  return html`
    <section class="panel works-last"><h2 class="eyebrow">Build something</h2>
      <p class="muted">gold comes from the linked settlement treasury or its owner’s stored purse · costs scale with level for upgrades</p>
      ${toStore(state, rows)}
      <ul class="offers">${rows.map((row) => offer(state, row))}</ul>
    </section>`;
}
