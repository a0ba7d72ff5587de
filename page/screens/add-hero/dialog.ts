/*
 * Opens the dialog and keeps one `Making` for as long as it is open. Events change that object and
 * then the whole body is drawn from it again, so the object, not the page, holds the truth. The
 * main button passes it to `addHero`, or to `sendHero` for a guest.
 */
import { nothing } from "../../basics/markup";
import type { Ability } from "../../campaign/record";
import { delegate, fields, type Given, type Hooks } from "../../kit/delegate";
import { type Dialog, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { startingGear } from "../../rules/gear-kits";
import { rolled } from "../../rules/party/scores";
import { TW } from "../../tw";
import { body } from "./body";
import { type AddHeroOptions, type Making, newMaking, settleChoices, suggest, swap } from "./form";
import { addHero, sendHero } from "./sending";

/** Makes one more hero for the open campaign, or the hero of a friend at the host's table. */
export function addDialog(options: AddHeroOptions = {}): Dialog {
  const { guest } = options;
  const making = newMaking(options);
  let isSent = false;
  const send = (): void => {
    if (guest) sendHero(making);
    else addHero(making);
    // Reached only if nothing was refused; after a refusal, closing the dialog still counts as
    // leaving.
    isSent = true;
  };
  return modal({
    title: guest
      ? `Make your hero for ${guest.campaign || "this campaign"}`
      : "Add a hero to the party",
    // Drawn by the first redraw: fields would change their ids, and so be others, in the second.
    body: nothing,
    wide: true,
    actions: [
      { label: guest ? "Leave the game" : "Cancel" },
      { label: guest ? "Join with this hero" : "Add hero", primary: true, onClick: send },
    ],
    onMount: (el) => listen(el.querySelector<HTMLElement>(".modal-body")!, making),
    onClose() {
      if (guest && !isSent) options.onCancel?.();
    },
  });
}

function listen(root: HTMLElement, making: Making): void {
  const { form, gear } = making;
  const redraw = (): void => {
    draw(root, body(making));
    // Binding follows drawing, because it needs the gear controls that were just drawn.
    startingGear.bind?.(root, gear, redraw);
  };
  const then =
    (change: (data: Hooks) => void) =>
    (data: Hooks): void => {
      change(data);
      redraw();
    };
  const write = (value: Given, { key = "" }: Hooks): void => {
    Object.assign(form, { [key]: value ?? "" });
  };
  // The first set of hooks only writes, so typing causes no redraw; the second also settles and
  // redraws.
  fields(
    root,
    { answer: write },
    {
      answer(value, data) {
        write(value, data);
        // Only another class resets the order; doing so for each answer would undo the player's
        // swaps.
        if (data.key === "cls") suggest(making);
        settleChoices(form);
        redraw();
      },
    },
  );
  delegate(root, {
    swap: then(({ ability }) => swap(making, ability as Ability)),
    suggest: then(() => suggest(making)),
    rollAgain: then(() => {
      making.roll = rolled();
    }),
    make: then(() => {
      // Deleted, not emptied, since an empty key still means bringing a hero.
      delete form.bring;
    }),
    bring: then(() => {
      form.bring = TW.party?.myHeroes?.()[0]?.key ?? "";
    }),
  });
  // The first draw, which fills the body that the dialog opened without.
  redraw();
}
