/*
 * Builds three settings sections, each pairing a `draw` that renders controls from the campaign's
 * state with a `done` table of handlers. A control's `data-field` and its key in `done` are the
 * same word, so renaming one means renaming the other. The handlers take the incoming value as
 * unchecked, narrow it to something storable, and only then write it inside a `commit` callback.
 */
import { html, type Markup } from "../../basics/markup";
import { deathRule, homeTown } from "../../campaign/figures/defaults";
import { commit } from "../../campaign/live/commit";
import type { CampaignState } from "../../campaign/record";
import { setting } from "./controls";
import type { Section } from "./section";

/* The rules that belong to the open campaign: each change is a step of it, with its undo. */

const options = (chosen: string, all: readonly (readonly [string, string])[]): Markup =>
  html`${all.map(([value, label]) => html`<option value="${value}"${value === chosen && html` selected`}>${label}</option>`)}`;

export const resting: Section = {
  id: "resting",
  title: "This campaign · Resting",
  draw: ({ settings }) => html`
    <label class="setting"><span><b>Relaxed resting (house rule)</b><small>Standard campaigns otherwise require at least 1 HP at the start and 24 game hours between long-rest benefits. Custom campaigns keep their existing rest rules. This never revives a dead hero.</small></span>
      <input type="checkbox" data-field="relaxedRests"${settings.relaxedRests && html` checked`}></label>`,
  done: {
    relaxedRests: (value) =>
      commit("Rest house rule changed", ({ settings }) => {
        // Only a real `true` turns the rule on; anything else, a missing value included, is stored
        // as false.
        settings.relaxedRests = value === true;
      }),
  },
};

export const combatExperience: Section = {
  id: "combat-xp",
  title: "This campaign · Combat experience",
  // A stored mode other than "full", or none at all, is shown as split, so the select always has a
  // chosen option.
  draw: ({ settings }) => html`
    <button type="button" class="btn small" data-encounter-review>Review encounter XP</button>
    ${setting(
      "XP distribution",
      html`<select data-field="combatXP" aria-label="XP distribution">${options(
        settings.combatXPMode === "full" ? "full" : "split",
        [
          ["split", "Split encounter XP among participants"],
          ["full", "Full encounter XP for each participant (house rule)"],
        ],
      )}</select>`,
      "Applies to future combat awards, including participating companions. Previous XP stays unchanged.",
    )}`,
  done: {
    combatXP(value) {
      // An unknown value is dropped before `commit`, so it leaves no step behind.
      if (value !== "split" && value !== "full") return;
      commit("Combat XP sharing changed", ({ settings }) => {
        settings.combatXPMode = value;
      });
    },
  },
};

/**
 * The town box is drawn only while the respawn rule is on, since the classic rule has no use for
 * it.
 */
function falling(state: CampaignState): Markup {
  const rule = deathRule(state);
  return html`
    ${setting(
      "When a hero falls",
      html`<select data-field="deathRule" aria-label="When a hero falls">${options(rule, [
        ["standard", "Classic — three failed death saves and the hero dies"],
        [
          "respawn",
          "Respawn rule — lose 10% XP, carried gear dropped in a recovery cache, wake up in town next morning",
        ],
      ])}</select>`,
    )}
    ${
      rule === "respawn" &&
      setting(
        "Heroes wake up in",
        html`<input type="text" data-field="town" aria-label="Heroes wake up in" value="${homeTown(state)}">`,
      )
    }
    <p class="muted">Only this campaign changes. The Game Master is told which rule you play by.</p>`;
}

export const thisCampaign: Section = {
  id: "this-campaign",
  title: "This campaign",
  subtitle: ({ campaign }) => campaign.name,
  draw: falling,
  done: {
    deathRule(value) {
      // Unlike the XP mode, an unknown value isn't dropped here: it falls back to "standard",
      // which the step's label calls classic.
      const rule = value === "respawn" ? "respawn" : "standard";
      commit(`Death rule: ${rule === "respawn" ? "respawn" : "classic"}`, ({ settings }) => {
        settings.deathRule = rule;
      });
    },
    town(value) {
      const town = String(value).trim();
      // A name of nothing but spaces trims to an empty string and leaves the old town in place.
      if (!town) return;
      commit(`Respawn town: ${town}`, ({ campaign }) => {
        // The spread keeps the other fields of the setting, and also works when there is no
        // setting yet.
        campaign.setting = { ...campaign.setting, town };
      });
    },
  },
};
