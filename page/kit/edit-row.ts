import { html } from "../basics/markup";
import { Refusal } from "../basics/refusal";
import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { type Dialog, modal } from "./dialogs";
import { type FormField, readFields } from "./fields";
import { type FormOptions, type FormValues, form } from "./forms";
import { toast } from "./notices";

/** What the player changed in the form, and nothing else. */
export type Changed<Fields extends readonly FormField[]> = Partial<FormValues<Fields>>;

export interface RowRemoval<Row> {
  step: string;
  run(state: CampaignState, row: Row): unknown;
  /** Asked in a dialog of its own, where the step is a grave one. */
  question?: { title: string; text: string; label: string };
}

export interface RowEditing<Row extends object, Fields extends readonly FormField[]>
  extends Omit<FormOptions<Fields>, "value" | "onSave" | "onDelete" | "guard"> {
  /** The step's name, such as "Rope updated"; it may tell what was changed. */
  step: string | ((changed: Changed<Fields>) => string);
  silent?: boolean;
  /** What the fields begin with, where the row's own keys don't say it. */
  value?(row: Row): object;
  /** Takes the changes over; without it they are written onto the row as they are. */
  write?(row: Row, changed: Changed<Fields>, state: CampaignState): unknown;
  /** With it the form has a Delete button. */
  remove?: RowRemoval<Row>;
}

const GONE = "This entry is no longer there. Nothing was changed.";

/** Finds a row by its id: when the form opens, and anew in the step that writes it. */
export type FindRow<Row> = (state: CampaignState) => Row | undefined;

/** `Object.assign` itself would take what else a writer is given, the whole campaign, for changes. */
const writeOnto = (row: object, changed: object): object => Object.assign(row, changed);

/**
 * Edits one stored row. Others may write while the form is open: only the fields that the player
 * changed are written, onto the row as it is by then, and a row that has gone is refused.
 */
export function editRow<Row extends object, const Fields extends readonly FormField[]>(
  find: FindRow<Row>,
  editing: RowEditing<Row, Fields>,
): Dialog | undefined {
  const { step, silent, value, write = writeOnto, remove, ...options } = editing;
  const opened = find(get());
  if (!opened) {
    toast(GONE, "bad");
    return undefined;
  }

  const onRow = (label: string, change: (row: Row, state: CampaignState) => unknown): void => {
    commit(
      label,
      (state) => {
        const row = find(state);
        if (!row) throw new Refusal(GONE);
        change(row, state);
      },
      { silent },
    );
  };

  const takeAway = ({ step: label, run, question }: RowRemoval<Row>): void => {
    const onClick = (): void => onRow(label, (row, state) => run(state, row));
    if (!question) {
      onClick();
      return;
    }
    const body = html`<p class="prose">${question.text}</p>`;
    const yes = { label: question.label, cls: "danger", onClick };
    modal({ title: question.title, body, actions: [{ label: "Cancel" }, yes] });
  };

  const dialog = form<Fields>({
    ...options,
    value: value?.(opened) ?? opened,
    onSave(values) {
      const changed = options.fields.filter(({ key }) => !Object.is(values[key], before[key]));
      if (!changed.length) return;
      const pairs = changed.map(({ key }) => [key, values[key]]);
      const given = Object.fromEntries(pairs) as Changed<Fields>;
      const label = typeof step === "string" ? step : step(given);
      onRow(label, (row, state) => write(row, given, state));
    },
    ...(remove && { onDelete: () => takeAway(remove) }),
  });
  // As the fields give it back: a text area, for one, writes line breaks its own way.
  const before = readFields(dialog.el, options.fields, {});
  return dialog;
}

/**
 * Finds a row of a list without ids, such as a hero's features: the one at that place while its
 * name is the same, else the only one of that name.
 */
export function rowByName<Row extends { name: string }>(
  rows: (state: CampaignState) => readonly Row[],
  place: number,
): FindRow<Row> {
  const name = rows(get())[place]?.name;
  return (state) => {
    const all = rows(state);
    if (all[place]?.name === name) return all[place];
    const same = all.filter((row) => row.name === name);
    return same.length === 1 ? same[0] : undefined;
  };
}
