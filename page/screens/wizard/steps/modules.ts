import { html } from "../../../basics/markup";
import { pickPlates } from "../../../kit/shared";
import { MODULES } from "../../../rules/creation/modules";
import { PRESETS } from "../../../rules/creation/presets";
import { edits } from "../controls";
import { box } from "../pieces";
import type { Step } from "./step";

export const modules: Step = {
  title: "Modules",
  about({ preset }) {
    const { label, desc } = PRESETS[preset];
    return html`<h3 class="wizard-title">${label}</h3><p class="book-words">${desc}</p>`;
  },
  draw({ preset, modules: chosen, trackName }) {
    const isClassic = PRESETS[preset].format === "standard";
    return html`
      <p class="muted">${
        isClassic
          ? "Classic adventures come with these screens. Add or remove any you like."
          : "Pick the systems this campaign uses. You can change them later."
      }</p>
      ${pickPlates({
        label: "Modules",
        field: html`data-field="module"`,
        isMany: true,
        chosen,
        width: "20rem",
        plates: MODULES.map(({ id, label, desc }) => ({ value: id, title: label, note: desc })),
      })}
      ${
        !isClassic &&
        chosen.includes("progression") &&
        box({
          label: "Custom skill track (optional, e.g. Smithing, Leadership, Alchemy)",
          press: edits("campaign", "trackName"),
          value: trackName,
          placeholder: "Leave blank for none",
        })
      }`;
  },
};
