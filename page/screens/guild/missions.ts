/*
 * Draws a guild's mission panel from the tail of its mission list, the last entry first. The
 * status splits that tail: Active missions go through the shared progress display, the others
 * become past rows. Past rows beyond the first few move into a fold.
 */
import { listOf } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { counted } from "../../basics/texts";
import type { Guild, GuildMission } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { empty, gp } from "../../kit/pieces";
import { foldOut, unseen } from "../../kit/shared";
import { underWay } from "../holdings/under-way";

/**
 * Counts active and past missions together, because the cut comes before the split by status. With
 * 3 active among the 12, 9 past ones remain: 5 open and 4 folded.
 */
const MOST = 12;
/** Of the past ones: older ones are folded away. */
const SHOWN = 5;

/**
 * An id without a matching member yields an empty array, which flatMap drops, so the line has no
 * gaps.
 */
const namesOf = ({ members }: Guild, mission: GuildMission): string =>
  listOf(mission.members)
    .flatMap((id) => members.find((member) => member.id === id)?.name ?? [])
    .join(", ");

/**
 * A reward of 0 is falsy and falls out with the filter, leaving the difficulty alone.
 */
const active = (guild: Guild, mission: GuildMission): Markup =>
  underWay({
    ...mission,
    notes: [
      namesOf(guild, mission),
      [mission.difficulty, num(mission.reward) && gp(mission.reward)].filter(Boolean).join(" · "),
    ],
  });

function past(guild: Guild, mission: GuildMission): Markup {
  const { title, status, difficulty, daysReq, reward, outcome } = mission;
  // Whatever else a finished mission's status says counts as bad here and shows a dash in place of
  // the reward.
  const isSuccess = status === "Succeeded";
  const about = [difficulty, counted(num(daysReq), "day"), namesOf(guild, mission)];
  return html`
    <li class="past-mission ${isSuccess ? "good" : "bad"}">${icon(isSuccess ? "check" : "x")}
      <b>${unseen(`${status}:`)} ${title}</b><span>${isSuccess && num(reward) ? gp(reward, { sign: true }) : "—"}</span>
      <small>${about.filter(Boolean).join(" · ")}</small><small>${outcome}</small></li>`;
}

export function missions(guild: Guild): Markup {
  const newest = guild.missions.slice(-MOST).reverse();
  const away = newest.filter(({ status }) => status === "Active");
  const home = newest.filter(({ status }) => status !== "Active");
  const list = (rows: readonly GuildMission[]): Markup =>
    html`<ul class="past-missions">${rows.map((mission) => past(guild, mission))}</ul>`;
  const older = home.slice(SHOWN);
  return html`
    <section class="panel"><h2 class="eyebrow">Missions</h2>
      ${!newest.length && empty("No missions yet.")}
      ${away.length > 0 && html`<ul class="works">${away.map((mission) => active(guild, mission))}</ul>`}
      ${home.length > 0 && list(home.slice(0, SHOWN))}
      ${older.length > 0 && foldOut({ key: "older-missions", title: `${older.length} older missions`, body: list(older) })}
    </section>`;
}
