/*
 * Builds contacts, and a campaign that holds them, for the tests of the world memory.
 */
import type { CampaignState, Contact } from "../../campaign/record";
import { partyOf } from "../party/samples";

/**
 * What is in more comes last and so overrides the empty defaults.
 */
export function contact(id: string, name: string, more: Partial<Contact> = {}): Contact {
  return { id, name, role: "", status: "", facts: [], ...more };
}

/** The campaign of Bram Holloway on day 4, with these contacts. */
export function campaignWith(...contacts: Contact[]): CampaignState {
  const state = partyOf("Bram Holloway");
  state.story.contacts = contacts;
  return state;
}

export const factsOf = ({ facts }: Contact): string[] => facts.map((fact) => fact.t);
