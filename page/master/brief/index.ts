import { derive } from "../../campaign/figures/derive";
import { get } from "../../campaign/live/open";
import type { BriefOptions } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";
import { prompt } from "../../rules/continuity/prompt";
import { view } from "../../rules/continuity/unconfirmed";
import { core } from "../../rules/core";
import { withoutTags } from "../tags";
import { caches, gold, inventory } from "./belongings";
import { fight } from "./fight";
import { features, skills } from "./growth";
import { hero } from "./hero";
import { houseRules } from "./house-rules";
import { guide, now, opening } from "./opening";
import { recap } from "./recap";
import type { Section, Subject } from "./section";
import { journal, party, plan, ventures, world } from "./story";
import { crafting, jobs, recipes, workshop } from "./work";
import { whoTheyAre } from "./written";

const SECTIONS: readonly Section[] = [
  opening,
  guide,
  whoTheyAre,
  now,
  fight,
  hero,
  skills,
  features,
  gold,
  caches,
  inventory,
  jobs,
  crafting,
  workshop,
  recipes,
  world,
  plan,
  ventures,
  party,
  journal,
  houseRules,
];

const DEFAULTS: Required<BriefOptions> = {
  contacts: true,
  recipes: true,
  forge: true,
  history: 8,
  plan: false,
};

export interface BriefSection {
  name: string;
  lines: string[];
}

/** The open campaign as the Game Master reads it, section by section. */
export function sections(options: BriefOptions = {}): BriefSection[] {
  const campaign = get();
  const state = view(campaign);
  const subject: Subject = { state, figures: derive(state), options: { ...DEFAULTS, ...options } };
  const records = SECTIONS.map((section) => ({
    name: section.name,
    lines: section(subject).map(withoutTags),
  }));
  return [...records, { name: "continuity", lines: continuity(campaign) }];
}

function continuity(campaign: CampaignState): string[] {
  const [tag, ...facts] = prompt(campaign).split("\n");
  return tag ? ["", tag, ...facts.map(withoutTags)] : [];
}

/** What throws here keeps a save from loading: the check of a save reads its brief too. */
export function brief(options?: BriefOptions): string {
  return sections(options)
    .flatMap(({ lines }) => lines)
    .join("\n");
}

core.brief = brief;
core.recap = recap;
