import { isNumeric, num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { textOf } from "../../../campaign/figures/collections";
import { seqId } from "../../../campaign/figures/ids";
import type { CrewMember, HeroView, Venture } from "../../../campaign/record";
import { type Given, isGiven } from "../../actions/given";
import { amountOf } from "../booking";
import { memberDays } from "./owed";
import { byKey } from "./records";

export type MemberFields = Given<CrewMember>;

const TEXTS = ["name", "role", "team", "status", "skill", "notes"] as const;

/** What was given, made right; XP goes through `awardCrew` alone. */
function read(given: MemberFields): Partial<CrewMember> {
  const fields: Partial<CrewMember> = {};
  for (const key of TEXTS) {
    if (given[key] !== undefined && given[key] !== null) fields[key] = textOf(given[key]).trim();
  }
  if (isGiven(given.wage)) {
    fields.wage = amountOf(given.wage, "Wage must be a nonnegative amount.", 0);
  }
  if (isGiven(given.level)) fields.level = Math.max(1, num(given.level));
  if (isNumeric(given.arrears)) fields.arrears = round(given.arrears);
  if (!fields.status) delete fields.status;
  return fields;
}

/** Hires somebody, or changes the member of that id or name. */
export function upsertStaff(
  state: HeroView,
  venture: Venture,
  given: MemberFields,
): { m: CrewMember; added: boolean } {
  const id = textOf(given.id);
  const byId = id ? venture.staff.find((one) => one.id === id) : undefined;
  const member = byId ?? byKey(venture.staff, given.name);
  const fields = read(given);
  if (!member) return { m: hire(state, venture, id, fields), added: true };
  // Found as "ANA", Ana keeps her name; whoever names the id may write it anew.
  if (!byId || !fields.name) delete fields.name;
  keepPay(state, venture, member, fields);
  return { m: Object.assign(member, fields), added: false };
}

function hire(
  state: HeroView,
  { staff }: Venture,
  id: string,
  fields: Partial<CrewMember>,
): CrewMember {
  if (!fields.name) throw new Refusal("A hire needs a name");
  const next = seqId(
    staff.map((one) => one.id),
    "HIRE",
  );
  const member: CrewMember = {
    id: id || next,
    name: "",
    role: "",
    team: "",
    wage: 0,
    level: 1,
    status: "Working",
    skill: "",
    hired: num(state.meta.day),
    notes: "",
    ...fields,
  };
  staff.push(member);
  return member;
}

/** What was earned until today stays owed, whatever happens to wage or post from now on. */
function keepPay(
  state: HeroView,
  venture: Venture,
  member: CrewMember,
  fields: Partial<CrewMember>,
): void {
  const today = num(state.meta.day);
  const wasAway = member.status === "Departed";
  const isAway = (fields.status ?? member.status) === "Departed";
  const comesBack = wasAway && !isAway;
  const hasNewWage = fields.wage !== undefined && fields.wage !== num(member.wage);
  if (hasNewWage || comesBack) {
    const earned = memberDays(state, venture, member) * num(member.wage);
    fields.arrears ??= round(num(member.arrears) + earned);
    // After a clock set back, the days already counted must not count again.
    member.wageFrom = Math.max(today, num(member.wageFrom));
  }
  if (comesBack) {
    member.hired = today;
    delete member.left;
  }
  if (isAway && !wasAway) member.left = today;
}

/** Somebody leaves: they stay on the list, without further pay. */
export function dismiss(state: HeroView, venture: Venture, { id }: CrewMember): void {
  upsertStaff(state, venture, { id, status: "Departed" });
}
