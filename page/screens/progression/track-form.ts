/*
 * Opens the form that adds, changes or removes a skill track, and registers it as TW.trackForm.
 * Milestones become lines of text when the form opens and rows again when it is saved. Saving and
 * deleting go through commit, whose callbacks look the track up by id in the state they are
 * handed, not in the object read at opening.
 */
import { Refusal } from "../../basics/refusal";
import { normTrack, trackOf } from "../../campaign/figures/tracks";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, SkillTrack } from "../../campaign/record";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { actions } from "../../rules/actions";
import { TW } from "../../tw";

const FIELDS = [
  { key: "name", label: "Skill name", required: true, placeholder: "e.g. Fishing" },
  { key: "max", label: "Top level", type: "number" },
  { key: "base", label: "XP from level 1 to 2", type: "number" },
  { key: "step", label: "Extra XP for each level after that", type: "number" },
  {
    key: "milestones",
    label:
      'Milestones and rewards, one per line as "level: reward". Leave it empty and the Game Master writes them as you level.',
    type: "textarea",
    rows: 6,
    placeholder: "5: One fishing skill point\n10: Can handle rare fish",
  },
] as const satisfies readonly FormField[];

const HELP =
  "A skill your heroes level up besides their character level, like Fishing, Leadership or Alchemy. The Game Master awards its XP in the story. XP to go from level L to L+1 = the first-level XP + the extra XP per level × (L − 1).";

/** "5: One point" and "Level 10 - Rare fish" are milestones; a line of another form is none. */
export function milestonesIn(text: string): SkillTrack["milestones"] {
  return text.split(/\n+/).flatMap((line) => {
    // The word "level" may stand first, then digits, one of the marks : - – . and a reward. "Level
    // 10 - Rare fish" gives "10" and "Rare fish"; a line that does not match leaves both undefined
    // and is dropped.
    const [, level, unlock] = /^\s*(?:level\s*)?(\d+)\s*[:\-–.]\s*(\S.*)$/i.exec(line) ?? [];
    return unlock ? [{ level: Number(level), unlock: unlock.trim() }] : [];
  });
}

function beginning(track: SkillTrack | null): object {
  if (!track) return { name: "", max: 20, base: 100, step: 50, milestones: "" };
  const lines = track.milestones.map(({ level, unlock }) => `${level}: ${unlock}`);
  // Written as "5: One point", a form that milestonesIn can read back on saving.
  return { ...track, milestones: lines.join("\n") };
}

function showScreen({ campaign }: CampaignState): void {
  campaign.modules ??= [];
  // Checked first, so that saving a second track does not list the screen twice.
  if (!campaign.modules.includes("progression")) campaign.modules.push("progression");
}

/** Adds a skill track; with the key of one, changes it. */
export function trackForm(state: CampaignState = get(), key = ""): void {
  const track = key ? trackOf(state, key) : null;
  form({
    title: track ? `Skill track: ${track.name}` : "Add a skill track",
    help: HELP,
    wide: true,
    fields: FIELDS,
    value: beginning(track),
    submit: track ? "Save" : "Add the track",
    onSave({ name, max, base, step, milestones }) {
      const given = { name, max, base, step, milestones: milestonesIn(milestones) };
      // Asks the campaign as it stands at saving, so a track added while the form was open is
      // found too.
      if (!track && trackOf(get(), name)) {
        throw new Refusal(`There is already a ${name} track.`);
      }
      commit(`Skill track ${track ? "updated" : "added"}: ${name}`, (now) => {
        if (track) change(now, track.id, given);
        else actions.track(now, given);
        showScreen(now);
      });
    },
    ...(track && {
      onDelete: () =>
        commit(`Skill track removed: ${track.name}`, ({ progression }) => {
          progression.tracks = progression.tracks.filter(({ id }) => id !== track.id);
        }),
    }),
  });
}

function change({ progression }: CampaignState, id: string, given: object): void {
  const track = progression.tracks.find((one) => one.id === id);
  if (!track) throw new Refusal("This skill track is no longer there. Nothing was changed.");
  // Writes into the object already in the list, so fields that normTrack does not return keep
  // their values. The id comes last in the spread and wins over one in the given values.
  Object.assign(track, normTrack({ ...given, id }));
}

TW.trackForm = trackForm;
