import type { Markup } from "../basics/markup";
import { modal } from "./dialogs";
import { draw } from "./draw";
import { focusScreen } from "./focus";
import { follow } from "./following";

interface Sheet {
  title: string;
  body(): Markup;
  /** False where nothing in it is about the open campaign. */
  guard?: boolean;
  onMount?(content: HTMLElement): void;
}

/** A dialog of buttons that lead on: it makes way for what a press opens, and follows the story. */
export function sheet({ title, body, guard, onMount }: Sheet): void {
  modal({
    title,
    body: body(),
    actions: [{ label: "Close" }],
    guard,
    onMount(root, close) {
      const content = root.querySelector<HTMLElement>(".modal-body")!;
      follow(content, body);
      onMount?.(content);
      content.addEventListener("click", ({ target }) => {
        const pressed = target instanceof Element && target.closest("button, a");
        if (!pressed) return;
        // A switch leads nowhere: it changes what the sheet tells.
        const isSwitch = pressed.matches("[aria-pressed]");
        const before = document.title;
        // Afterwards: the button's own action is found by where the button stands.
        setTimeout(() => {
          if (isSwitch) {
            draw(content, body());
            return;
          }
          close();
          // What opened the sheet may stand on a screen that was left.
          if (document.title !== before) focusScreen();
        });
      });
    },
  });
}
