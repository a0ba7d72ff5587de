/*
 * Lists the house rules and lets the player add, change or remove them. A rule has no id, so its
 * card carries only its position; `edit` turns that into a finder that recognizes the rule by its
 * text even if the list has shifted meanwhile. New rules are committed here, while changes and
 * removals go through `editRow`.
 */
import { html, type Markup } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { editRow } from "../../kit/edit-row";
import { form } from "../../kit/forms";
import { icon } from "../../kit/icons";
import { t } from "../../kit/pieces";
import { rowByText } from "./row-by-text";

/**
 * The keys are the property names of a stored rule, so the same fields serve for adding and
 * editing.
 */
const FIELDS = [
  { key: "k", label: "Rule", required: true, full: true },
  { key: "v", label: "Agreement", type: "textarea", required: true },
] as const;

export function houseRules({ rules }: CampaignState): Markup {
  return html`
    <section class="panel">
      <h2 class="eyebrow">House rules<button type="button" class="btn ghost icon-only" data-act="addRule" title="Add a house rule">${icon("plus")}</button></h2>
      ${rules.map(
        ({ k, v }, at) => html`
          <div class="card agreement" data-act="rule" data-i="${at}"><h3>${k}</h3><p>${t(v)}</p></div>`,
      )}
    </section>`;
}

function add(): void {
  form({
    title: "New house rule",
    fields: FIELDS,
    // `push` returns the new length; `void` keeps that from becoming the result of the change.
    onSave: ({ k, v }) => commit("Rules updated", ({ rules }) => void rules.push({ k, v })),
  });
}

function edit(at: number): void {
  // Made before the editor opens, because the finder remembers the text that the rule has at this
  // moment.
  const find = rowByText(({ rules }) => rules, at);
  editRow(find, {
    title: `Edit: ${find(get())?.k}`,
    step: "Rules updated",
    fields: FIELDS,
    remove: {
      step: "Rule removed",
      // The place is looked up anew, as rows may have moved. `indexOf` compares by identity, so
      // `rule` has to be the row object of this same state.
      run: ({ rules }, rule) => rules.splice(rules.indexOf(rule), 1),
    },
  });
}

export const ruleClicks: ClickTable = {
  addRule: add,
  rule: ({ i }) => edit(Number(i)),
};
