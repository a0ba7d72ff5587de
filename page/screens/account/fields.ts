/*
 * Describes the fields of the account forms in one table, draws a field from it and reads a filled
 * form back. The table's key ties the two ends together: it becomes the input's `name`, and the
 * same key fetches the value later.
 */
import { html, type Markup } from "../../basics/markup";

interface AccountField {
  label: string;
  type?: "text" | "email" | "password" | "checkbox";
  /** What the browser and its password keeper may fill in. */
  autocomplete?: string;
  /** The most characters it takes. */
  most?: number;
}

/**
 * The password entries differ in `autocomplete`: "current-password" offers the saved one,
 * "new-password" lets the browser suggest and save another.
 */
const FIELDS = {
  username: {
    label: "Username (friends add you by this)",
    autocomplete: "nickname",
    most: 20,
  },
  newUsername: {
    label: "New username (3 to 20 letters, numbers or _)",
    autocomplete: "nickname",
    most: 20,
  },
  login: { label: "Email or username", autocomplete: "username" },
  email: { label: "Email", type: "email", autocomplete: "username" },
  password: { label: "Password", type: "password", autocomplete: "current-password" },
  firstPassword: {
    label: "Password (8 or more characters)",
    type: "password",
    autocomplete: "new-password",
  },
  newPassword: {
    label: "New password (8 or more characters)",
    type: "password",
    autocomplete: "new-password",
  },
  oldPassword: {
    label: "Current password",
    type: "password",
    autocomplete: "current-password",
  },
  confirmPassword: {
    label: "Type your password to confirm",
    type: "password",
    autocomplete: "current-password",
  },
  code: { label: "6-digit code", autocomplete: "one-time-code" },
  remember: { label: "Remember me on this device", type: "checkbox" },
} as const satisfies Record<string, AccountField>;

/**
 * Taken from the table, so a new entry is a valid name at once and a misspelt one doesn't compile.
 */
export type FieldName = keyof typeof FIELDS;

export function fieldBlock(name: FieldName, help = ""): Markup {
  const { label, type = "text", autocomplete, most }: AccountField = FIELDS[name];
  // A tick box starts ticked, and any `help` for it is dropped.
  if (type === "checkbox") {
    return html`<label class="check"><input name="${name}" type="checkbox" checked>${label}</label>`;
  }
  return html`
    <div class="field">
      <label>${label}</label>
      <input name="${name}" type="${type}" autocomplete="${autocomplete}" autocapitalize="none"
        spellcheck="false" ${most && html`maxlength="${most}"`}>
      ${help && html`<div class="help">${help}</div>`}
    </div>`;
}

/** What a form holds, as typed; a tick box gives "on" or nothing. */
export type Given = (name: FieldName) => string;

export function readForm(form: HTMLFormElement): Given {
  // Copies the values at this moment: what is typed later, while a request runs, doesn't reach the
  // returned function.
  const data = new FormData(form);
  return (name) => String(data.get(name) ?? "");
}
