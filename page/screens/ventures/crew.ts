/*
 * Builds the crew tab of a venture: a row of tools with a tag for each team, then a table of the
 * people. The tags count paid members, while the table lists the whole staff and marks departed
 * people with a class of their own. The button and the rows carry data-act names, which must match
 * keys in the click table of the ventures page.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState, CrewMember, Venture } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { empty, gp, type TagTone, t, tag } from "../../kit/pieces";
import { paid, teams } from "../../rules/economy/ventures/owed";
import { skillLines } from "./skill-lines";

/**
 * A status that isn't listed here falls back to the muted tone, so it still gets a tag.
 */
const TONES = new Map<string, TagTone>([
  ["Working", "good"],
  ["On assignment", "info"],
  ["Injured", "bad"],
]);

export const statusTag = ({ status }: CrewMember): Markup =>
  tag(status, TONES.get(status) ?? "muted");

function line(state: CampaignState, member: CrewMember): Markup {
  const { id, name, role, team, wage, status, level, skill, hired, notes } = member;
  // An empty array is truthy, hence the test on its length below: without tracks, the cell shows
  // the member's plain level and skill.
  const skills = skillLines(state, member);
  return html`
    <tr class="${status === "Departed" && "gone"}" data-act="staff" data-id="${id}">
      <td><b>${name}</b></td><td>${t(role)}</td><td>${team}</td><td class="num">${gp(wage)}</td>
      <td>${statusTag(member)}</td><td>${skills.length ? skills : html`${level} ${skill}`}</td>
      <td>Day ${hired}</td><td>${t(notes)}</td></tr>`;
}

/** The people whom the player chose to hire. */
export function crew(state: CampaignState, venture: Venture): Markup {
  const groups = [...teams(paid(venture))];
  const table = html`
    <div class="table-wrap"><table class="crew-table">
      <thead><tr><th>Name</th><th>Role</th><th>Team</th><th class="num">Wage/day</th><th>Status</th><th>Skill</th><th>Since</th><th>Notes</th></tr></thead>
      <tbody>${venture.staff.map((member) => line(state, member))}</tbody></table></div>`;
  return html`
    <div class="row venture-tools"><button type="button" class="btn" data-act="hire">${icon("plus")}Hire someone</button>
      <span class="muted">Only the people you choose to bring on — not everyone you meet.</span>
      ${groups.map(([team, members]) => tag(`${team} · ${members.length}`, "gold"))}</div>
    ${venture.staff.length ? table : empty("Nobody hired yet.")}`;
}
