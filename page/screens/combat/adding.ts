/*
 * Opens a form for foes that are to join the fight, and adds them in a single step. `askedFoes`
 * turns the form's values, together with the chosen preset if there is one, into a foe and a
 * count, and `addEnemies` puts them into the campaign. A foe of the player's own can be stored as
 * a preset in the same commit, so the two changes belong together.
 */
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { form } from "../../kit/forms";
import { addEnemies, askedFoes, type FoeForm } from "../../rules/combat/foes";

/**
 * Presets are chosen by their position written as text, from "0" on, so this value can't be
 * mistaken for one of them.
 */
const CUSTOM = "";

/** Asks which foes join the fight: from a preset, or of the player's own. */
export function addCombatants(): void {
  const { enemyPresets: presets } = get();
  form({
    title: "Add combatants",
    wide: true,
    submit: "Add",
    fields: [
      {
        key: "preset",
        label: "From preset",
        type: "select",
        options: [
          { value: CUSTOM, label: "— custom —" },
          ...presets.map(({ name, hp, ac }, place) => ({
            value: String(place),
            label: `${name} (HP ${hp}, AC ${ac})`,
          })),
        ],
      },
      { key: "count", label: "How many", type: "number" },
      {
        key: "name",
        label: "Custom name (optional)",
        placeholder: "Overrides preset name",
      },
      { key: "hp", label: "HP (custom)", type: "number" },
      { key: "ac", label: "AC (custom)", type: "number" },
      { key: "init", label: "Initiative bonus (custom)", type: "number" },
      { key: "attack", label: "Attack (custom)", placeholder: "+4 · 1d6+2" },
      {
        key: "save",
        label: "Save custom as preset?",
        type: "select",
        options: ["No", "Yes"],
      },
    ],
    value: { preset: presets.length ? "0" : CUSTOM, count: 1, save: "No" },
    onSave(values) {
      // The position counts in the list read when the form opened, the same that made the options.
      const preset = values.preset === CUSTOM ? undefined : presets[Number(values.preset)];
      // Worked out before the commit, because the name of the step needs both the count and the
      // foe's name.
      const { count, foe } = askedFoes(get(), values as FoeForm, preset);
      commit(
        `Added ${count} × ${foe.name}`,
        (state) => {
          addEnemies(state, foe, count);
          // A foe that came from a preset is not stored as one again, even if "Yes" was chosen.
          if (values.save !== "Yes" || preset) return;
          const { name, hp, ac, init, attack } = foe;
          state.enemyPresets.push({ name, hp, ac, init, attack, notes: "" });
        },
        { silent: true },
      );
    },
  });
}
