import { type Drawable, html } from "../../basics/markup";
import { type Dialog, modal } from "../../kit/dialogs";
import { saveWithEnter } from "../../kit/forms";
import { TW } from "../../tw";
import { type FieldName, fieldBlock, type Given } from "./fields";
import { errorLine, send } from "./sending";

interface Question {
  title: string;
  intro: Drawable;
  fields: readonly FieldName[];
  button: string;
  /** Whose password it is, for the browser's password keeper, where no field says so. */
  owner?: string;
  /** The dialog closes once this is done; a failure keeps it open. */
  run(given: Given): Promise<unknown>;
}

let current: Dialog | undefined;

/** False once the player has closed the dialog, whatever is still under way. */
export const isAsking = (): boolean => current?.el.isConnected ?? false;

/** One dialog at a time: who has forgotten the password is done with the one that asked for it. */
export function ask({ title, intro, fields, button, owner, run }: Question): void {
  current?.close();
  const submit = async (root: HTMLElement): Promise<void> => {
    if (!(await send(root, run))) return;
    dialog.close();
    TW.render?.();
  };
  const dialog = modal({
    title,
    body: html`
      <p class="muted">${intro}</p>
      <form class="account-form" novalidate>
        ${owner && html`<input value="${owner}" autocomplete="username" hidden>`}
        ${fields.map((name) => fieldBlock(name))}${errorLine}
      </form>`,
    actions: [
      { label: "Cancel" },
      {
        label: button,
        primary: true,
        onClick: (root) => {
          void submit(root);
          return false;
        },
      },
    ],
    onMount: saveWithEnter,
  });
  current = dialog;
}
