/*
 * Shows the survival reserves of each hero in a dialog and lets them eat or drink from what they
 * carry. Opening it draws one card per hero; a button press reads that card's select and sends
 * hero, item and supply through a trial commit, where the survival rules may refuse by throwing.
 * The cards are drawn from the live state, so they follow a serving eaten as well as an undo.
 */
import { html, type Markup } from "../../basics/markup";
import { derive } from "../../campaign/figures/derive";
import { get } from "../../campaign/live/open";
import { tryThenCommit } from "../../campaign/live/trial";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { fieldBlock, fieldId, type Option } from "../../kit/fields";
import { follow } from "../../kit/following";
import { refuse, toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { withYou } from "../../rules/actions/with-you";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { survival } from "../../rules/survival";
import type { Supply } from "../../rules/survival/supplies";

const RULES = html`
  <p>Higher is better. Food lasts 24 game hours; water lasts 12. One food serving restores 50%; one clean-water serving restores 25%. Below 25%: look for supplies. At 0%: urgently seek supplies. These are campaign house rules; no automatic damage, infection or death is applied.</p>
  <p>Only consume edible food or clean water. A waterskin or pack is a container, not a water serving. Record water portions in Inventory first. For custom supplies, use Inventory → Edit → Survival use.</p>`;

const BUTTONS: readonly (readonly [Supply, label: string])[] = [
  ["food", "Eat 1 serving"],
  ["water", "Drink 1 serving"],
];

/** What the hero can eat or drink here and now. */
function servings({ view }: PartyEntry): Option[] {
  // At least one whole serving must be free: half a portion of water is not offered, nor is food
  // left in storage, nor a container such as a waterskin.
  return derive(view)
    .items.filter((item) => item.available >= 1 && withYou(item) && survival.kind(item) !== "none")
    .map(({ id, name, available }) => ({ value: id, label: `${name} (${qty(available)})` }));
}

/**
 * The select is keyed by the hero's id, which is how `open` finds the right one again. It lists
 * food and water together; a serving that does not suit the pressed button is turned down by the
 * rules, not here.
 */
function section(hero: PartyEntry): Markup {
  const { id, name, view } = hero;
  const nothing = { value: "", label: "Choose a food or clean-water serving" };
  const choice = fieldBlock(
    {
      key: id,
      label: "Supply from this hero's carried inventory",
      type: "select",
      options: [nothing, ...servings(hero)],
    },
    {},
  );
  return html`
    <section class="card" aria-label="${name}">
      <h3>${name}</h3>
      ${survival.meters(view)}
      ${choice}
      <div class="row">${BUTTONS.map(
        ([supply, label]) =>
          html`<button type="button" class="btn" data-act="consume" data-id="${id}" data-supply="${supply}">${label}</button>`,
      )}</div>
    </section>`;
}

/** False when nothing was consumed; the player has been told why. */
function consume(heroId: string, itemId: string, supply: string): boolean {
  // The empty first option ends here, before any commit is tried, so it leaves no step to undo.
  if (!itemId) {
    toast("Choose a serving first.", "bad");
    return false;
  }
  // The rules refuse by throwing inside the trial, so the open campaign stays as it was and the
  // player gets a notice instead.
  try {
    const done = tryThenCommit("Consumed survival supplies", (state) => {
      survival.consume(state, heroId, itemId, supply);
      return true;
    });
    // Only the `true` returned by the step itself counts as eaten; any other outcome of the trial
    // is reported as false.
    return done === true;
  } catch (error) {
    refuse(error, "The serving could not be consumed.");
    return false;
  }
}

const sections = (): Markup => html`${list(get()).map(section)}`;

/** The reserves of every hero, and what each has to eat and drink. */
export function open(): void {
  // The width is settled once, on opening, while the cards below are drawn again as the campaign
  // changes.
  modal({
    title: "Survival supplies",
    wide: list(get()).length > 1,
    body: html`${RULES}<div class="cards supplies">${sections()}</div>`,
    actions: [{ label: "Close" }],
    onMount(root) {
      follow(root.querySelector<HTMLElement>(".supplies")!, sections);
      // Looked up at each use and not kept, because a redraw may have put another select in its
      // place.
      const choiceOf = (id: string) => root.querySelector<HTMLSelectElement>(`#${fieldId(id)}`);
      delegate(root, {
        consume({ id = "", supply = "" }) {
          // After a serving is consumed the cards are redrawn, so the focus is put back on the
          // hero's select for whoever uses the keyboard. A refusal leaves both choice and focus
          // alone.
          if (consume(id, choiceOf(id)?.value ?? "", supply)) choiceOf(id)?.focus();
        },
      });
    },
  });
}
