import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import { empty, t } from "../../kit/pieces";
import { button } from "./press";

const TEXTS = [
  ["situation", "Current situation"],
  ["nextAction", "Next action"],
  ["pending", "Pending choices"],
  ["threats", "Threats"],
] as const;

const LAST = [["lastSession", "What happened last"]] as const;

/** Where the story was put down: a page of the book, open at the mark. */
export function leftOff({ meta }: CampaignState): Markup {
  const told = TEXTS.filter(([key]) => meta[key]);
  // On the way to the next place nothing is going on yet; what was done last is known.
  const shown = told.length || !meta.lastSession ? told : LAST;
  const texts = shown.map(
    ([key, name]) => html`<dt>${name}</dt><dd class="story">${t(meta[key])}</dd>`,
  );
  return html`
    <section class="leaf hub-left-off">
      <h2 class="eyebrow">Where we left off ${button("Edit", html`data-act="editNow"`, "ghost small")}</h2>
      ${texts.length ? html`<dl>${texts}</dl>` : empty("Nothing noted yet")}
    </section>`;
}

const FIELDS = [
  // Without a place every later update of the Game Master would be refused.
  { key: "location", label: "Location", full: true, required: true },
  { key: "situation", label: "Current situation", type: "textarea" },
  { key: "nextAction", label: "Next action", type: "textarea" },
  { key: "pending", label: "Pending choices", type: "textarea" },
  { key: "threats", label: "Active threats", type: "textarea" },
] as const;

export function editLeftOff(): void {
  editRow(({ meta }) => meta, {
    title: "Where we left off",
    fields: FIELDS,
    step: "Campaign status updated",
    wide: true,
  });
}
