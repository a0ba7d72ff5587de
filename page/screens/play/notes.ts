/*
 * Opens two dialogs, one that awards experience and one that writes a journal entry, and commits
 * each as a single step. The experience form grows with the hero's own tracks, and on saving those
 * fields are gathered into one map by track id.
 */
import type { Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { journal as write } from "../../campaign/figures/journal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { xp as award } from "../../rules/actions/experience";

/**
 * The prefix keeps a track's field apart from the fixed ones: a track with the id "notes" gets the
 * key "track notes".
 */
const trackKey = (id: string): string => `track ${id}`;

/** Awards experience to the hero at the keyboard. */
export function xp(start: Loose = {}): void {
  const { campaign, progression } = get();
  const { smithLevels, tracks } = progression;
  // Without smith levels the field is left out, and smithXP stays a mere starting value of 0.
  const craft: FormField[] = smithLevels.length
    ? [{ key: "smithXP", label: `${campaign.labels.track || "Smithing"} XP`, type: "number" }]
    : [];
  form({
    title: "Award XP",
    fields: [
      {
        key: "activity",
        label: "Activity",
        required: true,
        full: true,
        placeholder: "Goblin scout defeated",
      },
      {
        key: "charXP",
        label: "Character XP (adventure, combat, quests)",
        type: "number",
        full: true,
      },
      ...craft,
      ...tracks.map(
        ({ id, name }): FormField => ({ key: trackKey(id), label: `${name} XP`, type: "number" }),
      ),
      { key: "relatedId", label: "Related ID", rare: true },
      { key: "notes", label: "Notes / rolls", full: true, rare: true },
    ],
    rareTitle: "Related ID, notes",
    value: { smithXP: 0, charXP: 0, ...start },
    submit: "Award",
    onSave(values) {
      const gains = tracks.map(({ id }) => [id, num(values[trackKey(id)])] as const);
      // Tracks that gain nothing are dropped, so gains of 5 and 0 leave one entry with 5.
      const trackXP = Object.fromEntries(gains.filter(([, amount]) => amount));
      commit(`XP awarded: ${values.activity}`, (state) => award(state, { ...values, trackXP }));
    },
  });
}

/** Writes into the party's journal. */
export function journal(): void {
  // The day and time at opening make the suggested title, which the player may overwrite.
  const { day, time } = get().meta;
  form({
    title: "Journal entry",
    fields: [
      { key: "k", label: "Title", required: true, full: true },
      { key: "v", label: "What happened", type: "textarea", required: true },
    ],
    value: { k: `Day ${day} ${time}` },
    submit: "Add to journal",
    onSave({ k, v }) {
      commit("Journal updated", (state) => write(state, k, v));
    },
  });
}
