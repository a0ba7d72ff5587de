/*
 * Builds the workshop screen and registers it when the module is imported. render joins the
 * heading, planner, running jobs, optional crew panel and drawers into one tree from the state and
 * its derived figures. A press is then matched by its data-act name in clicks and handed to the
 * module that owns the step. The planner sits in an element with the id "planner", which its own
 * module looks up to redraw that part alone.
 */
import { html, type Markup } from "../../basics/markup";
import { derive, type Figures } from "../../campaign/figures/derive";
import { signed } from "../../campaign/figures/skills";
import { isActive } from "../../campaign/figures/tones";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { PLACES } from "../../kit/places";
import { drawers, drawing } from "../../kit/shared";
import { view } from "../../kit/views";
import "../../rules/economy/crafting";
import { TW } from "../../tw";
import { anvil, history } from "./anvil";
import { assets, craftRules, editAsset, editRecipe, recipeBook } from "./books";
import { complete, editCraft } from "./job-forms";
import { askAbandon, checkQuality, customWork, work } from "./job-steps";
import { planner, plannerClicks, plannerFields } from "./planner";

function head({ smith, smithCheck }: Figures): Markup {
  const check = signed(smithCheck);
  const about = [
    `Smithing level ${smith.level}`,
    `smith proficiency +${smith.bonus}`,
    `INT smith check ${check}`,
    smith.unlock,
  ];
  // An empty unlock text is filtered out before joining, so the line never ends in a loose
  // separator.
  return html`
    <header class="page-head trade-head"><h1>The Forge</h1><p>${about.filter(Boolean).join(" · ")}</p>
      <button type="button" class="btn ghost" data-act="editCraft">${icon("plus")}Custom project</button>
      <button type="button" class="btn" data-act="smithCheck">${icon("dice")}Smith check ${check}</button></header>`;
}

/** What is rarely wanted lies in drawers under the crew. */
function chest(state: CampaignState): Markup {
  // craftRules is renamed because the imported function of that name draws the rules drawer
  // further down.
  const { forge, recipes, craftRules: rules, repairs, crafting } = state;
  // Jobs that are no longer active keep their order in the list, so over.at(-1) peeks at the last
  // of them, or at nothing when there is none.
  const over = crafting.filter(({ status }) => !isActive(status));
  return drawers([
    {
      key: "forge-assets",
      title: "Forge & upgrades",
      count: forge.length,
      picture: drawing("hammer"),
      peek: forge.map(({ name }) => name).join(", "),
      body: assets(state),
    },
    {
      key: "forge-recipes",
      title: "Recipe book",
      count: recipes.length,
      picture: drawing("book"),
      peek: recipes.map(({ name }) => name).join(", "),
      // Without a recipe there is nothing to plan.
      isOpen: !recipes.length,
      body: recipeBook(state),
    },
    ...(rules.length || repairs.length
      ? [
          {
            key: "forge-rules",
            title: "Crafting rules",
            picture: drawing("scroll"),
            peek: rules[0],
            body: craftRules(state),
          },
        ]
      : []),
    {
      key: "forge-history",
      title: "Project history",
      count: over.length,
      picture: drawing("kit"),
      peek: over.at(-1)?.name,
      body: history(over),
    },
  ]);
}

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  // Zero jobs leave false in the heading instead of a label; one reads "1 job" and two "2 jobs".
  const jobs = figures.activeCrafts.length;
  const crew = `${state.campaign.labels.business || "Forge"} crew — smiths & apprentices you hire`;
  return html`
    ${head(figures)}
    <div class="workshop">
      <section class="panel"><h2 class="eyebrow">Job planner <small class="wide-only">pick a recipe — see time, stock, cost and XP before you commit</small></h2>
        <div id="planner">${planner(state)}</div></section>
      <section class="panel"><h2 class="eyebrow">On the anvil ${jobs > 0 && html`<small>${jobs} ${jobs === 1 ? "job" : "jobs"}</small>`}</h2>${anvil(figures)}</section>
    </div>
    ${TW.ventures?.crewPanel?.(state, "business", crew)}
    ${chest(state)}`;
}

/**
 * The bonus is derived at the press and not read off the drawn button, so the roll follows the
 * current state. A bonus shown as +5 gives the expression 1d20+5.
 */
function smithCheck(): void {
  const bonus = signed(derive(get()).smithCheck);
  TW.dice?.roll({ expr: `1d20${bonus}`, label: "Smithing check" });
}

const clicks: ClickTable = {
  smithCheck,
  // The "Custom project" button carries no id, and editCraft takes a missing id as a request for a
  // new project.
  editCraft: ({ id }) => editCraft(id),
  editAsset: ({ id }) => editAsset(get(), id),
  editRecipe: ({ id }) => editRecipe(get(), id),
  // Attributes arrive as text, so hours must become a number before log compares and multiplies
  // it.
  work: ({ id = "", hours }) => work(id, Number(hours)),
  custom: ({ id = "" }) => customWork(id),
  quality: ({ id = "" }) => checkQuality(id),
  complete: ({ id = "" }) => complete(id),
  abandon: ({ id = "" }) => askAbandon(id),
  ...plannerClicks,
};

view({ ...PLACES.forge, render, clicks, done: plannerFields });
