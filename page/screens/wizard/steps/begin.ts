import { html, type Markup } from "../../../basics/markup";
import { ABILITIES } from "../../../campaign/figures/skills";
import { MODULES } from "../../../rules/creation/modules";
import { PRESETS } from "../../../rules/creation/presets";
import { startingGear } from "../../../rules/gear-kits";
import { type Answers, hasHero } from "../answers";
import { scoresOf } from "../hero";
import type { Step } from "./step";

const labelOf = (id: string): string => MODULES.find((one) => one.id === id)?.label ?? id;

function kitLabel({ hero }: Answers): string {
  const { kit } = hero.loadout ?? startingGear.firstLoadout(hero.era ?? "medieval");
  return startingGear.KITS.find(({ id }) => id === kit)?.label ?? kit;
}

const words = (text: string): number => text.trim().split(/\s+/).filter(Boolean).length;

function lines(answers: Answers): (readonly [title: string, text: string])[] {
  const { preset, modules, hero, town, startGold, guide } = answers;
  const chosen = modules.map((id) => labelOf(id)).join(", ");
  const lines: [string, string][] = [
    ["Style", `${PRESETS[preset].label} · ${chosen}`],
    [
      "Era",
      `${startingGear.era(hero.era).name}${hasHero(answers) ? ` · Kit: ${kitLabel(answers)}` : ""}`,
    ],
    ["Starts in", `${town || "Zizuziru"}, with ${startGold || 0} gp.`],
  ];
  const count = words(guide);
  if (count) {
    lines.push([
      "Campaign guide",
      `${count} words, followed by the Game Master from the first reply.`,
    ]);
  }
  return lines;
}

function scores({ hero }: Answers): Markup {
  const made = scoresOf(hero);
  return html`<dl class="six-scores">${ABILITIES.map((ability) => html`<div><dt>${ability}</dt><dd>${made[ability].final}</dd></div>`)}</dl>`;
}

export const begin: Step = {
  title: "Begin",
  about: (answers) => (hasHero(answers) ? scores(answers) : html``),
  draw: (answers) => html`
    <section class="title-page">
      <p class="eyebrow">Ready</p>
      <h3>${answers.name.trim() || "New campaign"}</h3>
      <dl>${lines(answers).map(([title, text]) => html`<dt>${title}</dt><dd>${text}</dd>`)}</dl>
      <p class="muted">Your other campaigns are untouched — switch between them with the tabs at the top.</p>
    </section>`,
};
