import type { Loose } from "../basics/data";
import { html, type Markup } from "../basics/markup";
import { type Dialog, type ModalAction, modal } from "./dialogs";
import { stepNumbers } from "./field-kinds";
import { type FormField, fieldBlock, markFault, readFields } from "./fields";
import { refuse } from "./notices";
import { foldOut } from "./shared/drawers";

/** What one field gives: a number box its number or null, a tick, or else trimmed text. */
type Given<Field> = Field extends { type: "number" }
  ? number | null
  : Field extends { type: "check" }
    ? boolean
    : Field extends { type: infer Kind }
      ? "number" extends Kind
        ? string | number | boolean | null
        : string
      : string;

/** The edited record: the form's own keys by their kind, and all that passed through. */
export type FormValues<Fields extends readonly FormField[]> = Loose & {
  [Field in Fields[number] as Field["key"]]: Given<Field>;
};

export interface FormOptions<Fields extends readonly FormField[]> {
  title: string;
  /** A paragraph above the fields. */
  help?: string;
  /** Over the fields: what the step will do. */
  above?: Markup;
  fields: Fields;
  /** What the rare fields are, in words. */
  rareTitle?: string;
  /** The record that is edited; keys without a field pass through. */
  value?: object;
  submit?: string;
  /** The style of its button, such as "danger". */
  submitLook?: string;
  /** Exactly false keeps the form open, and so does a refusal that is thrown. */
  onSave(values: FormValues<Fields>, root: HTMLElement): unknown;
  onDelete?(): unknown;
  wide?: boolean;
  /** False for a form that doesn't edit the open campaign. */
  guard?: boolean;
}

const FAILED = "This change could not be saved. Review the values and try again.";

/** Edits a copy of a record in a dialog with checked fields. */
export function form<const Fields extends readonly FormField[]>(
  options: FormOptions<Fields>,
): Dialog {
  const { title, help, above, fields, submit = "Save", submitLook } = options;
  const { onSave, onDelete, wide, guard } = options;
  const record: Loose = { ...options.value };

  const save = (root: HTMLElement): unknown => {
    const values = readFields(root, fields, record);
    if (markFault(root, fields, values)) return false;
    try {
      return onSave(values as FormValues<Fields>, root);
    } catch (error) {
      refuse(error, FAILED);
      return false;
    }
  };

  const actions: ModalAction[] = [
    { label: "Cancel" },
    { label: submit, primary: true, cls: submitLook, onClick: save },
  ];
  if (onDelete) actions.unshift({ label: "Delete", cls: "danger", left: true, onClick: onDelete });

  const body = html`
    ${help && html`<p class="muted">${help}</p>`}
    ${above}
    <form class="form-grid">${fieldBlocks(options, record)}</form>`;
  return modal({ title, body, actions, wide, guard, onMount: saveWithEnter });
}

function fieldBlocks(
  { fields, rareTitle = "More" }: Pick<FormOptions<readonly FormField[]>, "fields" | "rareTitle">,
  record: Loose,
): Markup {
  const blocks = (isRare: boolean): Markup[] =>
    fields.filter(({ rare = false }) => rare === isRare).map((field) => fieldBlock(field, record));
  const rare = blocks(true);
  const folded = html`<div class="form-grid">${rare}</div>`;
  return html`
    ${blocks(false)}
    ${rare.length > 0 && html`<div class="field full">${foldOut({ key: "rare", title: rareTitle, body: folded })}</div>`}`;
}

/** For a dialog with a form: Enter presses its last button, except where it makes a new line. */
export function saveWithEnter(root: HTMLElement): void {
  const grid = root.querySelector("form")!;
  stepNumbers(grid);
  grid.addEventListener("submit", (event) => event.preventDefault());
  grid.addEventListener("keydown", (event) => {
    if (event.key !== "Enter" || event.isComposing) return;
    if (event.target instanceof HTMLTextAreaElement) return;
    event.preventDefault();
    root.querySelector<HTMLElement>(".actions button:last-child")?.click();
  });
}
