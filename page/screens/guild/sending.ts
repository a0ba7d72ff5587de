/*
 * Opens the dialog that sends guild members on a mission and commits the result. The available
 * members are fixed when it opens; they fill the plates and the team buttons. A team button only
 * sets ticks, and sending reads the ticks and the form back from the page, so the inputs
 * themselves hold the choice until then.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { GuildMember } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { type FormField, fieldBlock, readFields } from "../../kit/fields";
import { saveWithEnter } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { actionButton, pickPlates } from "../../kit/shared";
import { isAvailable } from "../../rules/economy/guild/members";
import { DIFF, sendGuildMission } from "../../rules/economy/guild/missions";

const FIELDS = [
  {
    key: "title",
    label: "Mission",
    placeholder: "e.g. Clear the goblin camp on the ridge",
    full: true,
  },
  {
    key: "difficulty",
    label: "Difficulty",
    type: "select",
    options: Object.keys(DIFF),
    default: "Moderate",
  },
  { key: "days", label: "Days away", type: "number", default: 2 },
  { key: "reward", label: "Reward (gp)", type: "number", default: 25 },
  { key: "xp", label: "XP each", type: "number", default: 50 },
] as const satisfies readonly FormField[];

/**
 * Read from the page at each call, so the ticks are current. The selector depends on the wrapper
 * class in the dialog body, and each value is a member id, as set in the plates.
 */
const ticks = (root: HTMLElement): HTMLInputElement[] => [
  ...root.querySelectorAll<HTMLInputElement>(".who-goes input"),
];

function body(members: readonly GuildMember[]): Markup {
  // Built from the members passed in, so a team with nobody available gets no button.
  const teams = [...new Set(members.flatMap(({ team }) => team || []))];
  return html`
    <form class="form-grid">${FIELDS.map((field) => fieldBlock(field, {}))}</form>
    <div class="who-goes">
      <h3>Who goes? (more members = better odds)</h3>
      ${
        teams.length > 0 &&
        html`<p class="row">Send a team: ${teams.map((team) =>
          actionButton({ label: team, press: html`data-act="team" data-team="${team}"` }, "small"),
        )}</p>`
      }
      ${pickPlates({
        label: "Who goes?",
        field: html`data-field="member"`,
        isMany: true,
        chosen: [],
        plates: members.map(({ id, name, level, role, team }) => ({
          value: id,
          title: name,
          note: `L${level ?? 1} ${role ?? ""}${team ? ` · ${team}` : ""}`,
        })),
      })}
    </div>`;
}

function send(root: HTMLElement): void {
  const { title, difficulty, ...amounts } = readFields(root, FIELDS, {});
  const members = ticks(root).flatMap(({ checked, value }) => (checked ? value : []));
  // Thrown before the commit, so a plan without a title or members leaves the campaign as it was.
  if (!title || !members.length) {
    throw new Refusal("Name the mission and pick at least one member");
  }
  const plan = {
    title: String(title),
    difficulty: String(difficulty),
    members,
    days: num(amounts.days),
    reward: num(amounts.reward),
    xp: num(amounts.xp),
  };
  commit(`Mission sent: ${title}`, (state) => void sendGuildMission(state, plan));
}

export function missionDialog(): void {
  const state = get();
  // Without a guild the list is empty too, and both cases end in the notice below instead of a
  // dialog with nobody to pick.
  const members = state.guild?.members.filter((member) => isAvailable(state, member)) ?? [];
  if (!members.length) {
    const text =
      "No independent guild members are ready. Party companions keep their current whereabouts and assignments.";
    toast(text, "bad");
    return;
  }
  modal({
    title: "Send a mission",
    wide: true,
    body: body(members),
    actions: [{ label: "Cancel" }, { label: "Send them", primary: true, onClick: send }],
    onMount(root) {
      saveWithEnter(root);
      delegate(root.querySelector<HTMLElement>(".who-goes")!, {
        team({ team }) {
          // The team replaces the selection instead of adding to it: ticks outside the team are
          // cleared. Pressing one team and then another leaves just the second ticked, and single
          // members can still be changed by hand afterwards.
          const ids = members.flatMap((one) => (one.team === team ? one.id : []));
          for (const tick of ticks(root)) tick.checked = ids.includes(tick.value);
        },
      });
    },
  });
}
