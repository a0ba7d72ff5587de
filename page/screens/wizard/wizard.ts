import { nothing } from "../../basics/markup";
import { delegate, fields } from "../../kit/delegate";
import { type Dialog, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { refuse } from "../../kit/notices";
import { isPhone, onPhoneChange } from "../../kit/phone";
import { startingGear } from "../../rules/gear-kits";
import { newAnswers } from "./answers";
import { book } from "./book";
import { drawAhead } from "./faces";
import { choicesOf, clicksOf, typingIn, type Wizard } from "./presses";
import { STEPS } from "./steps";

const FAILED = "The campaign could not be created.";

/** Opens the book in which a new campaign and its first hero are made. */
export function wizard(): Dialog {
  const answers = newAnswers();
  const stopDrawing = drawAhead(answers.hero.cls);
  let forget = (): void => {};
  return modal({
    title: "New campaign",
    // Drawn by the first redraw: fields would change their ids, and so be others, in the second.
    body: nothing,
    wide: true,
    guard: false,
    tapOutside: false,
    onClose() {
      stopDrawing();
      forget();
    },
    onMount(el, close) {
      const root = el.querySelector<HTMLElement>(".modal-body")!;
      const page = (): HTMLElement => root.querySelector<HTMLElement>(".book")!;
      const redraw = (): void => {
        if (!root.isConnected) return;
        draw(root, book(answers));
        startingGear.bind?.(root, answers.hero, redraw);
      };
      const open: Wizard = {
        answers,
        close,
        redraw,
        turn() {
          answers.isTurning = true;
          redraw();
          answers.isTurning = false;
          if (!root.isConnected) return;
          // Elsewhere the new page scrolls by itself, and asking for its place would cost a layout.
          if (isPhone()) page().scrollTop = 0;
          // The new page's name is heard, and the next Tab finds its first control.
          root.querySelector<HTMLElement>(".book-page")?.focus({ preventScroll: true });
          if (STEPS[answers.step]!.isLong) requestAnimationFrame(() => setTimeout(redraw));
        },
        show(selector) {
          const control = root.querySelector<HTMLElement>(selector);
          control?.scrollIntoView({ block: "center" });
          return control;
        },
        goTo(selector) {
          open.show(selector)?.focus({ preventScroll: true });
        },
      };
      listen(root, open);
      redraw();
      forget = onPhoneChange(redraw);
      // Focusing a control would scroll a phone past the first page.
      page().focus({ preventScroll: true });
    },
  });
}

function listen(root: HTMLElement, open: Wizard): void {
  const clicks = clicksOf(open);
  const trying = Object.entries(clicks).map(([name, run]) => [
    name,
    (...given: Parameters<typeof run>) => {
      try {
        run(...given);
      } catch (error) {
        refuse(error, FAILED);
      }
    },
  ]);
  delegate(root, Object.fromEntries(trying));
  fields(root, typingIn(open), choicesOf(open));
  root.addEventListener("click", ({ target }) => {
    // The account hears the press on the page's own element, so the button must still be there.
    if (target instanceof Element && target.closest("[data-cloud]")) setTimeout(open.close);
  });
}
