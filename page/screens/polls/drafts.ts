import type { Poll, Vote } from "./list";

/** What is picked and written but not sent yet: a refresh must not take it away. */
const drafts = new Map<number, Partial<Vote>>();

export const draftOf = ({ id, mine }: Poll): Partial<Vote> => drafts.get(id) ?? mine ?? {};

export const dropDraft = (id: number): boolean => drafts.delete(id);

export const dropDrafts = (): void => drafts.clear();

/** The choice and the suggestion as they stand in a poll's form. */
export function given(form: HTMLFormElement): Partial<Vote> {
  const choice = form.querySelector<HTMLInputElement>("input:checked")?.value;
  const suggestion = form.querySelector("textarea")?.value ?? "";
  return { suggestion, ...(choice !== undefined && { choice: Number(choice) }) };
}

export function keepDraft(form: HTMLFormElement): void {
  drafts.set(Number(form.dataset.poll), given(form));
}
