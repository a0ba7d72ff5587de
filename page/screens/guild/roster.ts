/*
 * Draws the guild's member table, with the readiness of each team in its heading. The heading
 * counts the active members, grouped by team name, while the table has a row for every entry in
 * the member list. The last cell of a row depends on the campaign state: a tag for a companion, a
 * button for an available member, or nothing.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { CampaignState, Guild, GuildMember } from "../../campaign/record";
import { empty, gp, qty, type TagTone, tag } from "../../kit/pieces";
import { row } from "../../kit/rows";
import { activeMembers, companionOf, isAvailable } from "../../rules/economy/guild/members";

/**
 * A status without an entry here gets the muted tone when its row is drawn.
 */
const TONES = new Map<string | undefined, TagTone>([
  ["Ready", "good"],
  ["Injured", "bad"],
  ["On mission", "warn"],
]);

export interface Team {
  name: string;
  members: GuildMember[];
  /** "2/3 ready" */
  ready: string;
}

/** The teams in the order in which their names first occur. */
export function teamsOf(guild: Guild): Team[] {
  const active = activeMembers(guild);
  // A missing or empty team name becomes an empty array, which flatMap drops, so members without a
  // team form no group. The Set keeps the order of first insertion.
  const names = new Set(active.flatMap(({ team }) => team || []));
  return [...names].map((name) => {
    const members = active.filter(({ team }) => team === name);
    const ready = members.filter(({ status }) => status === "Ready");
    return { name, members, ready: `${ready.length}/${members.length} ready` };
  });
}

function withParty(state: CampaignState, member: GuildMember): Markup | false {
  const companion = companionOf(state, member);
  // This has to come before the button: a member who is already a companion gets the tag and is
  // not offered again. Only an explicit false in present means elsewhere; an undefined one reads
  // as "With you".
  if (companion) {
    const { present, location } = companion;
    return tag(present === false ? `At ${location || "another place"}` : "With you", "gold");
  }
  const title = `${member.name} travels with you as a companion: a full sheet with stats, skills and gear, run by the GM or by you`;
  return (
    isAvailable(state, member) &&
    html`<button type="button" class="btn small" data-act="bring" data-id="${member.id}" title="${title}">Bring along</button>`
  );
}

function line(state: CampaignState, member: GuildMember): Markup {
  const { id, name, role, team, wage, rank, level, status, recover, loyalty, gear } = member;
  // The days left show only beside "Injured", so a count that outlasts the injury stays hidden.
  const days = status === "Injured" && num(recover) > 0 && html` <small>${recover}d</small>`;
  return row(
    `member-${id}`,
    html`
      <tr class="${status === "Departed" && "departed"}">
        <td><button type="button" data-act="member" data-id="${id}">${name}</button> <small>${id}</small><small class="member-about">${[role, team, gp(wage)].filter(Boolean).join(" · ")}</small></td>
        <td>${rank}</td><td class="num member-level">${level ?? 1}</td>
        <td>${tag(status, TONES.get(status) ?? "muted")}${days}</td>
        <td class="num member-loyalty">${qty(loyalty)}</td><td class="member-gear">${gear}</td>
        <td>${withParty(state, member)}</td>
      </tr>`,
  );
}

export function roster(state: CampaignState, guild: Guild): Markup {
  const teams = teamsOf(guild).map(({ name, ready }) => `${name} ${ready}`);
  const { members } = guild;
  return html`
    <section class="panel"><h2 class="eyebrow">Roster <small>${teams.join(" · ")}</small></h2>
      ${
        members.length
          ? html`
            <div class="table-wrap"><table class="roster">
              <thead><tr><th>Member</th><th>Rank</th><th class="num">Lvl</th><th>Status</th><th class="num">Loyalty</th><th>Gear</th><th>Party</th></tr></thead>
              <tbody>${members.map((member) => line(state, member))}</tbody></table></div>`
          : empty("No members yet — recruit your first.")
      }
    </section>`;
}
