/*
 * Turns each of a crew member's skill tracks into a line with level, experience and a bar; the
 * crew table and the crew cards both use it.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState, CrewMember } from "../../campaign/record";
import { bar } from "../../kit/pieces";
import { memberTracks } from "../../rules/economy/ventures/crew-tracks";

/**
 * Fixed to one locale, so 1200 reads "1,200" whatever the browser's language.
 */
const english = new Intl.NumberFormat("en-US");

/** How far a member has come on each skill track that is theirs. */
export function skillLines(state: CampaignState, member: CrewMember): Markup[] {
  return memberTracks(state, member).map(({ track, level, xp, next, nextXp, pct, upcoming }) => {
    const hint = upcoming
      ? `Next at level ${upcoming.level}: ${upcoming.unlock}`
      : "Top level reached";
    const figure = next ? `${english.format(xp)}/${english.format(nextXp)} XP` : "max";
    return html`
      <span class="skill-line" title="${hint}"><span><b>${track.name} ${level}</b> · ${figure}</span>${bar(pct, "cyan")}</span>`;
  });
}
