/*
 * Asks in a form where a companion is staying and writes the answer through `setPresence`. The
 * form starts from the companion's record, with the party's location filling in for a missing one.
 */
import { get } from "../../campaign/live/open";
import { tryThenCommit } from "../../campaign/live/trial";
import { form } from "../../kit/forms";
import { hero } from "../../rules/heroes/model";
import { setPresence } from "../../rules/party/whereabouts";

/**
 * The choice is compared with this same text on saving, so label and check cannot drift apart.
 */
const HERE = "With us";
const ELSEWHERE = "Elsewhere";

/** Asks where a companion is; any other hero is where the party is. */
export function presenceDialog(id: string): void {
  const state = get();
  const row = hero(state, id);
  if (!row?.companion) return;
  // Only an explicit false means elsewhere; a companion whose presence was never recorded counts
  // as with the party.
  form({
    title: "Companion whereabouts",
    fields: [
      { key: "scene", label: "In this scene", type: "select", options: [HERE, ELSEWHERE] },
      { key: "location", label: "Staying at" },
      { key: "assignment", label: "What they are doing", full: true },
    ],
    value: {
      scene: row.present === false ? ELSEWHERE : HERE,
      location: row.location || state.meta.location,
      assignment: row.assignment,
    },
    onSave: ({ scene, location, assignment }) =>
      tryThenCommit("Companion whereabouts updated", (st) =>
        setPresence(st, id, scene === HERE, location, assignment),
      ),
  });
}
