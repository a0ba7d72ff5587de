/*
 * Opens the edit dialog for one ledger entry, with a way to delete it. The entry is named by its
 * id and looked up in the state that is handed in, so a shifted ledger doesn't lead to the wrong
 * row.
 */
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";

const FIELDS = [
  { key: "day", label: "Day", type: "number" },
  { key: "change", label: "Change (gp, − for spending)", type: "number", step: 0.01 },
  { key: "category", label: "Category" },
  { key: "relatedId", label: "Related ID" },
  { key: "desc", label: "Description", full: true },
  { key: "notes", label: "Notes", type: "textarea" },
] as const satisfies readonly FormField[];

/** Corrects an entry, wherever in the ledger it stands by now. */
export function editEntry(id: string): void {
  editRow(({ ledger }) => ledger.find((entry) => entry.id === id), {
    title: `Edit ${id}`,
    wide: true,
    step: `${id} updated`,
    fields: FIELDS,
    remove: {
      step: `Deleted ${id}`,
      // The entry must be the very object in this ledger: indexOf compares identity, and a −1
      // would make splice take the last row.
      run: ({ ledger }, entry) => ledger.splice(ledger.indexOf(entry), 1),
    },
  });
}
