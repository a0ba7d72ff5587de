import { isRecord, listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { jobWord } from "../../campaign/figures/defaults";
import type { Contract, Recipe } from "../../campaign/record";
import { inline, type Subject, told } from "./section";

const LATEST_NOTES = 6;

export function jobs({ state, figures: { activeContracts } }: Subject): string[] {
  const heading = `## OPEN ${jobWord(state).many.toUpperCase()}`;
  if (!activeContracts.length) return ["", `${heading}: none`];
  return [
    "",
    `${heading} (add what is found with "quests" notes; finish a quest with status done)`,
    ...activeContracts.flatMap(jobLines),
  ];
}

function jobLines(job: Contract): string[] {
  const { id, client, objective, status, dueDay, pay, reward, project, log } = job;
  const task = objective || "(no description — fill it in with the contracts key)";
  const terms = told(
    `- ${id} ${client || "(no client)"}: ${task} — ${status}`,
    dueDay && `due Day ${dueDay}`,
    pay && `${pay} gp`,
    // Told twice, it would be paid twice.
    reward && reward !== `${pay} gp` && `reward: ${reward}`,
  );
  return [
    inline(terms.join(", "), project && `where: ${project}`),
    // The Game Master may have written anything there.
    ...listOf(log)
      .filter(isRecord)
      .slice(-LATEST_NOTES)
      .map(({ day, t }) => `    · Day ${textOf(day)}: ${textOf(t)}`),
  ];
}

export function crafting({ state, figures: { activeCrafts } }: Subject): string[] {
  if (!activeCrafts.length && !state.campaign.modules.includes("business")) return [];
  return [
    `## ACTIVE CRAFTING${activeCrafts.length ? "" : ": none"}`,
    ...activeCrafts.map(
      ({ id, name, status, hoursDone, hoursReq, reqs }) =>
        `- ${id} ${name}: ${status}, ${hoursDone ?? 0}/${hoursReq ?? "?"} hr — ${textOf(reqs)}`,
    ),
  ];
}

export function workshop({ state: { forge }, options }: Subject): string[] {
  if (!options.forge || !forge.length) return [];
  return [
    "## FORGE",
    ...forge.map(
      ({ id, name, status, quality, effect }) =>
        `- ${id} ${name} (${told(status, quality).join(", ")}): ${effect ?? ""}`,
    ),
  ];
}

export function recipes({ state, options }: Subject): string[] {
  if (!options.recipes || !state.recipes.length) return [];
  const supplies = state.supplies.map(({ name, price, unit }) => `${name} ${price} gp/${unit}`);
  return [
    "## RECIPES (iron lb / charcoal lb / handles / hours / sale gp / smith XP)",
    ...state.recipes.map(recipeLine),
    `Supplies: ${supplies.join(", ")}`,
  ];
}

function recipeLine({ id, name, iron, charcoal, handles, hours, price, xp }: Recipe): string {
  return `- ${id} ${name}: ${iron ?? 0}/${charcoal ?? 0}/${handles ?? 0}/${hours ?? 0}h/${price ?? 0}gp/${xp ?? 0}XP`;
}
