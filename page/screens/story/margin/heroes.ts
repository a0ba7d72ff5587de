import { html, type Markup } from "../../../basics/markup";
import type { CampaignState } from "../../../campaign/record";
import { type Action, actionButton, heroRows, shortName } from "../../../kit/shared";
import { guestLock } from "../../../rules/party/keyboard";
import { list, type PartyEntry } from "../../../rules/party/list";
import { on } from "../../../rules/party/model";
import { TW } from "../../../tw";
import { glance } from "../../party/glance";
import { hasMargin } from "./room";

const action = (label: string, press: Markup, title: string): Action => ({
  label,
  press: html`${press} title="${title}"`,
});

/** What is done to a hero without leaving the story. */
export function toolsOf(entry: PartyEntry): Action[] {
  const { id, name, player, away, active, companion } = entry;
  const who = player || shortName(name);
  const hit = action("−HP", html`data-gl-hp="damage" data-id="${id}"`, `${name} takes damage`);
  const heal = action("+HP", html`data-gl-hp="heal" data-id="${id}"`, `Heal ${name}`);
  const stats = action(
    "Stats",
    html`data-party-stats="${id}"`,
    `See ${name}'s abilities, skills and features`,
  );
  if (guestLock()) return id === TW.coop?.heroId ? [hit, heal, stats] : [stats];
  if (away) {
    return [action(`${who} is back`, html`data-party-back="${id}"`, `${who} plays on`), stats];
  }
  const play = companion
    ? action("Gear", html`data-hero="${id}"`, `Open ${name}'s sheet, gear and inventory`)
    : action("Play", html`data-hero="${id}"`, `Switch to ${name}`);
  const leave = companion
    ? action("Part ways", html`data-comp-leave="${id}"`, `${name} leaves the party`)
    : action("Away", html`data-party-away="${id}"`, `${who} is leaving the table for now`);
  return [hit, heal, ...(active ? [] : [play]), leave, stats];
}

/** Who decides for a companion, and where they are. */
export function companionTools(entry: PartyEntry): Action[] {
  const { id, name, companion, gm, present, location, assignment } = entry;
  if (!companion || guestLock()) return [];
  const where = present ? "With the party" : `At ${location}`;
  return [
    action(
      gm ? "GM controls" : "You control",
      html`data-gl-ctl="${id}"`,
      `Who decides what ${name} does? Click to switch.`,
    ),
    action(
      assignment ? `${where} · ${assignment}` : where,
      html`data-comp-presence="${id}"`,
      `Change where ${name} is staying`,
    ),
  ];
}

const small = (one: Action): Markup => actionButton(one, "small");

/** What concerns the whole party. */
export function forAll(): Action[] {
  return [
    action(
      "Compare the party",
      html`data-party-compare`,
      "Everyone's abilities and key skills side by side",
    ),
    ...(guestLock()
      ? []
      : [
          action(
            "Split the loot",
            html`data-loot`,
            "Share out gold and hand items between the heroes",
          ),
        ]),
  ];
}

/** The party: rows beside the story, or a strip over it. */
export function heroesBeside(state: CampaignState): Markup | false {
  // In a fight the others' hit points stand in the order of battle.
  if (!on(state) || (state.combat.active && hasMargin())) return false;
  const rows = list(state).map((entry) => ({
    hero: glance(state, entry.id)!,
    tools: [...toolsOf(entry), ...companionTools(entry)].map(small),
    ...(!guestLock() && { inspire: html`data-gl-insp="${entry.id}"` }),
  }));
  return html`
    <section class="story-party" aria-label="The party">
      ${heroRows(rows, hasMargin())}
      <p class="party-links">${forAll().map((one) => small({ look: "ghost", ...one }))}</p>
    </section>`;
}
