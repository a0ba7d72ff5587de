/*
 * Runs the repair twice: first on a copy, to list what it would change, then on the campaign
 * itself once the player agrees. Both runs use the same function, so the list and the deed follow
 * the same rules.
 */
import { html } from "../../basics/markup";
import { openCopy } from "../../campaign/live/open";
import { tryThenCommit } from "../../campaign/live/trial";
import { modal } from "../../kit/dialogs";
import { toast } from "../../kit/notices";
import { repair } from "../../rules/gear/corrections";

/** Shows what would mend the impossible placements, and does it when the player says so. */
export function review(): void {
  // The repair changes the state that it is given, hence the copy; here its lines are all that is
  // wanted.
  const lines = repair(openCopy());
  if (!lines.length) {
    toast("Equipment slots are consistent.");
    return;
  }
  modal({
    title: "Review equipment corrections",
    body: html`
      <p class="prose">No items will be added or deleted. Armor class will be recalculated from your gear. Review any custom AC bonus afterwards.</p>
      <ul>${lines.map((line) => html`<li>${line}</li>`)}</ul>`,
    actions: [
      { label: "Cancel" },
      {
        label: "Apply corrections",
        primary: true,
        onClick() {
          // The restore point comes first; if it can't be made, the refusal is shown and the
          // campaign stays as it was.
          tryThenCommit("Corrected equipment slots", repair, {
            point: {
              label: "Before equipment corrections",
              refusal: "Could not create a restore point. Nothing changed.",
            },
          });
        },
      },
    ],
  });
}
