/*
 * Holds the guild's dialogs: recruiting and editing members, the guild's details, the charter
 * rules, and taking a member along with the party. The click table at the end ties them to the
 * buttons of the screen. Each dialog reads the open campaign when it opens, and changes go through
 * commit or editRow, mostly with functions from the guild rules. Rows are looked up again by id or
 * by finder instead of being held, since the campaign may change while a dialog is open.
 */
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Guild, GuildMember } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { refuse, toast } from "../../kit/notices";
import {
  bringAlong,
  changeGuild,
  changeMember,
  newMember,
  recruit,
  removeMember,
} from "../../rules/economy/guild/roster";
import { rowByText } from "../chronicle/row-by-text";

const ROLES = "Fighter Scout Healer Mage Smith Quartermaster Diplomat Rogue".split(" ");
const STATUSES = ["Ready", "On mission", "Injured", "Resting", "Departed"];

/**
 * Empty and undefined words become empty lists, which flatMap drops, and the Set keeps the first
 * of equals: "Red Hawks", undefined, "Red Hawks" gives one team.
 */
const distinct = (words: readonly (string | undefined)[]): string[] => [
  ...new Set(words.flatMap((word) => word || [])),
];

/** A rank or status that the list no longer has stays the member's own. */
const memberFields = ({ ranks, members }: Guild, { rank, status }: Partial<GuildMember> = {}) =>
  [
    { key: "name", label: "Name", required: true },
    { key: "role", label: "Role", type: "datalist", options: ROLES },
    { key: "rank", label: "Rank", type: "select", options: distinct([...ranks, rank]) },
    { key: "level", label: "Level", type: "number" },
    {
      key: "team",
      label: "Team / party (optional)",
      type: "datalist",
      options: distinct(members.map(({ team }) => team)),
      placeholder: "e.g. Red Hawks",
    },
    { key: "status", label: "Status", type: "select", options: distinct([...STATUSES, status]) },
    { key: "wage", label: "Wage (gp/day)", type: "number" },
    { key: "loyalty", label: "Loyalty (0–100)", type: "number" },
    { key: "gear", label: "Issued gear (from the armory)" },
    { key: "notes", label: "Notes", type: "textarea" },
  ] as const satisfies readonly FormField[];

function recruitForm(): void {
  const { guild } = get();
  if (!guild) return;
  // The fields are made without a member, so the ranks and statuses on offer are the guild's ranks
  // and the fixed statuses.
  form({
    title: "Recruit a member",
    wide: true,
    fields: memberFields(guild),
    value: newMember(guild),
    onSave: (values) =>
      commit(`${values.name} joins the guild!`, (state) => void recruit(state, values)),
  });
}

function memberForm(id: string): void {
  const { guild } = get();
  const member = guild?.members.find((one) => one.id === id);
  if (!guild || !member) return;
  const { name } = member;
  // The finder gets the state of the moment, so the member is found by id even if the list has
  // changed since the dialog opened.
  editRow(({ guild: now }) => now?.members.find((one) => one.id === id), {
    title: `Edit ${name}`,
    // A name changed in the form is the one told; otherwise the name from the opening of the
    // dialog stands.
    step: (changed) => `${changed.name ?? name} updated`,
    wide: true,
    fields: memberFields(guild, member),
    write: changeMember,
    remove: { step: `${name} removed`, run: removeMember },
  });
}

function detailsForm(): void {
  editRow(({ guild }) => guild, {
    title: "Guild details",
    step: "Guild updated",
    fields: [
      { key: "name", label: "Guild name", required: true },
      { key: "motto", label: "Motto" },
      { key: "reputation", label: "Reputation (0–100)", type: "number" },
      { key: "ranks", label: "Ranks, lowest first (comma list)", full: true },
    ],
    // Ranks are a list in the guild but one line of text in the form: ["Novice", "Adept"] is shown
    // as "Novice, Adept". Their order counts, lowest first.
    value: ({ ranks, ...guild }) => ({ ...guild, ranks: ranks.join(", ") }),
    write: changeGuild,
  });
}

const RULE = [
  { key: "k", label: "Rule", required: true, full: true },
  { key: "v", label: "What it says", type: "textarea", required: true },
] as const;

function addRule(): void {
  form({
    title: "New charter rule",
    fields: RULE,
    // A new rule goes to the end of the charter, so the positions of the others, by which the
    // screen names them, stay the same.
    onSave: ({ k, v }) =>
      commit("Charter updated", ({ guild }) => void guild?.charter.push({ k, v })),
  });
}

function ruleForm(at: number): void {
  // Rules have no id; the screen gives just the position in the charter, and the finder made from
  // it serves both the title and the form.
  const find = rowByText(({ guild }) => guild?.charter ?? [], at);
  editRow(find, {
    title: `Edit: ${find(get())?.k}`,
    step: "Charter updated",
    fields: RULE,
    remove: {
      step: "Rule removed",
      // The rule was found in this guild's charter, so the guild is there. As with any indexOf on
      // objects, it must be the same object, not a copy.
      run({ guild }, rule) {
        const { charter } = guild!;
        charter.splice(charter.indexOf(rule), 1);
      },
    },
  });
}

const ALONG_MS = 7000;

function bring(id: string): void {
  // Read before the change, as the name is needed for the step's label as well as for the notice.
  const name = get().guild?.members.find((one) => one.id === id)?.name;
  try {
    // The callback's true comes back through commit, so the good news is told only when the change
    // went through. It is silent because the longer notice below, with its undo, takes the place
    // of the usual one.
    const came = commit(
      `${name} joins the party`,
      (state) => {
        bringAlong(state, id);
        return true;
      },
      { silent: true },
    );
    const text = `${name} travels with you now. The GM plays them — switch it on their card in the party bar, or press Gear to manage their equipment.`;
    if (came) toast(text, "good", { ms: ALONG_MS, undo: true });
  } catch (error) {
    // What bringAlong throws ends here as a notice; the second text is there for an error that has
    // no words for the player.
    refuse(error, "This member can't come along.");
  }
}

export const formClicks: ClickTable = {
  recruit: recruitForm,
  // A missing id becomes an empty one, for which memberForm finds no member and opens nothing.
  member: ({ id = "" }) => memberForm(id),
  details: detailsForm,
  addRule,
  // The position arrives as text from data-i and has to be a number before it can point into the
  // charter.
  rule: ({ i }) => ruleForm(Number(i)),
  bring: ({ id = "" }) => bring(id),
};
