/*
 * Turns the running ventures into text, one string per line, under a single heading. Each venture
 * goes through ventureLines, which puts the summary from mainLine above the optional crew, stock
 * and daily lines. Money, wages and quantities are worked out at call time from the logs and from
 * owed, and nothing here assigns to the state.
 */
import { signed } from "../../../campaign/figures/skills";
import type { CrewMember, HeroView, Venture } from "../../../campaign/record";
import { memberTracks } from "./crew-tracks";
import { onHand, treasury } from "./logs";
import { owed, paid, wagesPerDay } from "./owed";
import { ownerName } from "./owner";
import { list } from "./records";

/** The running ventures as the Game Master reads them. */
export function brief(state: HeroView): string[] {
  // Only an explicit false hides a venture; one whose active field is missing still counts as
  // running.
  const running = list(state).filter(({ active }) => active !== false);
  if (!running.length) return [];
  return [
    "## VENTURES (businesses & organizations the player runs or backs — only crew the player chose to hire)",
    ...running.flatMap((venture) => ventureLines(state, venture)),
  ];
}

function ventureLines(state: HeroView, venture: Venture): string[] {
  const { name, moduleAccruals, daily } = venture;
  const { pending } = owed(state, venture);
  const have = onHand(venture);
  const crew = paid(venture).map((member) => told(state, member));
  const goods = venture.stock
    .filter(({ id }) => have[id])
    .map((one) => `${have[one.id]} ${one.unit} ${one.name}${one.value ? ` @${one.value} gp` : ""}`);
  const lines = daily.map((line) => `${line.name} ${signed(line.change)} gp`);
  // A condition that fails leaves false in the array, and the filter at the end takes it out, so
  // an empty list costs no line.
  return [
    moduleAccruals.length > 0 &&
      `Unsettled module entries for ${name}: ${pending} gp net. These are pending, not paid or received.`,
    mainLine(state, venture),
    crew.length > 0 && `  crew: ${crew.join("; ")}`,
    goods.length > 0 && `  stock: ${goods.join("; ")}`,
    lines.length > 0 && `  daily: ${lines.join("; ")}`,
  ].filter((line) => line !== false);
}

function mainLine(state: HeroView, venture: Venture): string {
  const { id, name, kind, tie, location } = venture;
  const { days, net } = owed(state, venture);
  // An empty tie reads as "Owned", while an empty kind or location simply drops out of the
  // brackets.
  const what = [kind, tie || "Owned", location].filter(Boolean).join(", ");
  return [
    `- ${id} ${name} (${what})`,
    moneyOf(state, venture),
    `wages ${wagesPerDay(venture)} gp/day`,
    days > 0 && `${days} day(s) unsettled (${signed(net)} gp)`,
  ]
    .filter(Boolean)
    .join(" · ");
}

function moneyOf(state: HeroView, venture: Venture): string {
  if (venture.books === "shared") {
    const owner = ownerName(state, venture);
    return owner ? `uses ${owner}'s gold` : "uses the player's gold";
  }
  const gold = treasury(venture);
  return `treasury ${gold} gp${gold < 0 ? " (in debt)" : ""}`;
}

function told(state: HeroView, member: CrewMember): string {
  const { name, role, team, wage, status } = member;
  // The XP needed next is shown only while there is a next level: "XP 40/100" on the way, "XP 40"
  // at the end of the track.
  const tracks = memberTracks(state, member).map(
    ({ track, level, xp, next, nextXp }) =>
      `${track.name} level ${level} (XP ${xp}${next ? `/${nextXp}` : ""})`,
  );
  // "Working" is the usual case and goes unsaid. Departed members were already taken out by paid,
  // so another status, if shown, belongs to somebody still on the payroll.
  const parts = [
    role,
    team && `team ${team}`,
    `${wage} gp/day`,
    status !== "Working" && status,
    ...tracks,
  ];
  return `${name} (${parts.filter(Boolean).join(", ")})`;
}
