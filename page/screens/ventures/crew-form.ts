/*
 * Holds the forms for hiring a crew member and for editing or removing one. Both share one set of
 * fields, whose values are split on saving: the ordinary ones go to `upsertStaff`, the three about
 * a skill track go to `awardCrew`. The state read on opening only fills the form; each change is
 * made on the state that the commit hands in, where venture and member are looked up again.
 */
import { num } from "../../basics/numbers";
import { journal } from "../../campaign/figures/journal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, CrewMember, Venture } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { dismiss, upsertStaff } from "../../rules/economy/ventures/crew";
import { awardCrew, memberTracks } from "../../rules/economy/ventures/crew-tracks";
import { paid, teams } from "../../rules/economy/ventures/owed";
import { find } from "../../rules/economy/ventures/records";
import { STATUSES } from "../../rules/economy/ventures/tables";
import { ventureOf } from "./venture-form";

const ROLES = [
  "Journeyman smith",
  "Apprentice",
  "Merchant",
  "Clerk",
  "Guard",
  "Cook",
  "Quartermaster",
  "Armorer",
  "Builder",
  "Hauler",
  "Healer",
  "Scout",
];

/** The skill track that a member levels, as far as it is known. */
function trackOf(state: CampaignState, member?: CrewMember): string {
  // A member may have several tracks, and the form deals with the first alone. Without one the
  // result is "", the value of the "— none —" option.
  const [first] = member ? memberTracks(state, member) : [];
  return first?.track.id ?? "";
}

function trackFields(state: CampaignState, member?: CrewMember): FormField[] {
  const { tracks } = state.progression;
  // A campaign without skill tracks gets none of these three fields, so their values are then
  // missing on saving and both callers must cope with that.
  if (!tracks.length) return [];
  const [first] = member ? memberTracks(state, member) : [];
  return [
    {
      key: "track",
      label: "Skill track they level",
      type: "select",
      options: [
        { value: "", label: "— none —" },
        ...tracks.map(({ id, name }) => ({ value: id, label: name })),
      ],
    },
    {
      key: "trackLevel",
      label: first
        ? `${first.track.name} level (now ${first.level})`
        : "Starting level on that track",
      type: "number",
    },
    {
      key: "xp",
      label: "Add XP for work done",
      type: "number",
      help: "Their own XP: it never counts toward your hero.",
    },
  ];
}

/**
 * `role` and `team` carry options without being selects. The team names are the keys of a map over
 * the paid crew, so each is offered once.
 */
const fieldsFor = (state: CampaignState, venture: Venture, member?: CrewMember): FormField[] => [
  { key: "name", label: "Name", required: true },
  { key: "role", label: "Role", options: ROLES },
  {
    key: "team",
    label: "Team / crew (optional)",
    options: [...teams(paid(venture)).keys()],
    placeholder: "e.g. Night shift, Red Hawks",
  },
  { key: "wage", label: "Wage (gp per day)", type: "number" },
  { key: "level", label: "Skill level", type: "number" },
  { key: "status", label: "Status", type: "select", options: STATUSES },
  { key: "skill", label: "Good at" },
  ...trackFields(state, member),
  { key: "notes", label: "Notes", type: "textarea" },
];

/**
 * Form values arrive unchecked, hence `unknown`; `num` makes numbers of them before they are used.
 */
interface Award {
  track?: unknown;
  trackLevel?: unknown;
  xp?: unknown;
}

/** The skill's own XP, where a track was chosen. */
function award(state: CampaignState, member: CrewMember, { track, trackLevel, xp }: Award): void {
  // Level and XP belong to a track, so without one they are dropped.
  if (!track) return;
  // A level or XP of 0 is passed on as undefined, which means not given and not a value to set.
  awardCrew(state, member, {
    track,
    trackLevel: num(trackLevel) || undefined,
    xp: num(xp) || undefined,
    activity: "Added by hand",
  });
}

export function hire(ventureId: string): void {
  const state = get();
  const venture = find(state, ventureId);
  if (!venture) return;
  form({
    title: `Hire for ${venture.name}`,
    wide: true,
    fields: fieldsFor(state, venture),
    value: { status: "Working", level: 1, wage: 1 },
    onSave(values) {
      // The track values are taken out first, so that they do not end up among the member's own
      // fields.
      const { track, trackLevel, xp, ...fields } = values;
      commit(`Hired ${String(values.name)} at ${venture.name}`, (now) => {
        // The member must be stored before the award, which needs the row that `upsertStaff`
        // returns.
        const { m } = upsertStaff(now, ventureOf(now, ventureId), fields);
        award(now, m, { track, trackLevel, xp });
        const role = m.role && ` (${m.role})`;
        // A wage of 0 is not mentioned. A cook named Birch at 2 gp is journaled as "Birch (Cook)
        // joined The Forge at 2 gp/day."
        const wage = m.wage ? ` at ${m.wage} gp/day` : "";
        journal(now, `Hired ${m.name}`, `${m.name}${role} joined ${venture.name}${wage}.`);
      });
    },
  });
}

export function editStaff(ventureId: string, memberId: string): void {
  const state = get();
  const venture = find(state, ventureId);
  const member = venture?.staff.find(({ id }) => id === memberId);
  if (!venture || !member) return;
  // The track as it was on opening: it fills the select, and on saving it tells whether another
  // was chosen.
  const known = trackOf(state, member);
  const { name } = member;
  // A way to find the row is handed over and not the row itself, so that the edit reaches the
  // member in the state of that moment.
  editRow((now) => find(now, ventureId)?.staff.find(({ id }) => id === memberId), {
    title: `Edit ${name}`,
    wide: true,
    step: `${name} updated`,
    fields: fieldsFor(state, venture, member),
    // The level shows where the member stands now, but XP starts blank because it is an amount to
    // add, not a total.
    value: (row) => ({
      ...row,
      track: known,
      trackLevel: memberTracks(state, row)[0]?.level ?? null,
      xp: null,
    }),
    // A track that is missing from the values counts as unchanged, not as taken away.
    write(row, { track = known, trackLevel, xp, ...fields }, now) {
      upsertStaff(now, ventureOf(now, ventureId), { ...fields, id: memberId });
      // An edit that touches only things like name or notes, with no level or XP given, makes no
      // award.
      if (track !== known || num(trackLevel) || num(xp)) award(now, row, { track, trackLevel, xp });
    },
    remove: {
      step: `${name} removed from ${venture.name}`,
      // `venture` above belongs to the state read on opening, so the one to change is fetched from
      // `now`.
      run: (now, row) => dismiss(now, ventureOf(now, ventureId), row),
    },
  });
}
