import { html } from "../../../basics/markup";
import { startingGear } from "../../../rules/gear-kits";
import { KIT_NOTE } from "../../starting-gear/picker";
import { classGear } from "../hero";
import type { Step } from "./step";

export const gear: Step = {
  title: "Gear & era",
  isHeros: true,
  about({ hero }) {
    const { name, note } = startingGear.era(hero.era);
    return html`<div class="wide-only"><h3 class="wizard-title">${name}</h3><p class="book-words">${note}</p><p class="muted">${KIT_NOTE}</p></div>`;
  },
  draw: ({ hero }) => html`${startingGear.render?.(hero, false, () => classGear(hero))}`,
};
