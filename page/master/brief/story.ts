import { brief as partyBrief } from "../../rules/party/brief";
import { brief as worldBrief } from "../../rules/world/brief";
import { TW } from "../../tw";
import { brief as briefOfPlan, summary } from "../plan/brief";
import type { Subject } from "./section";

/* What other subjects write of their own. */

export function world({ state, options }: Subject): string[] {
  return (options.contacts && worldBrief(state)) || [];
}

export function plan({ state, options }: Subject): string[] {
  return options.plan ? briefOfPlan(state) : ["", summary(state)];
}

export function ventures({ state }: Subject): string[] {
  return TW.ventures?.brief(state) ?? [];
}

export function party({ state }: Subject): string[] {
  return partyBrief(state);
}

/** The books of a quiet week would leave nothing of the story. */
const BOOKS = /^(?:Day \d+ ends|Daily books settled)$/;

export function journal({ state, options: { history } }: Subject): string[] {
  if (history <= 0) return [];
  return [
    `## LAST ${history} JOURNAL ENTRIES`,
    ...state.journal
      .filter(({ k }) => !BOOKS.test(k))
      .slice(-history)
      .map(({ k, v }) => `- ${k}: ${v}`),
  ];
}
