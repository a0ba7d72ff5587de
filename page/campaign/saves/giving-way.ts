import { isRecord, parsed } from "../../basics/data";
import type { Merge } from "./guard";

/** A campaign's text as what was played and what it is called. */
interface Told {
  play: string;
  name: unknown;
}

function toldIn(text: string | null): Told | undefined {
  const state = parsed(text);
  if (!isRecord(state) || !isRecord(state.campaign) || !isRecord(state.meta)) return undefined;
  const { name } = state.campaign;
  Object.assign(state.campaign, { name: "" });
  Object.assign(state.meta, { savedAt: "" });
  return { play: JSON.stringify(state), name };
}

function named(text: string, name: unknown): string {
  const state = JSON.parse(text);
  state.campaign.name = name;
  return JSON.stringify(state);
}

/**
 * Two windows wrote one campaign, but only one of them played: a new name, or the same step written
 * a moment later, costs nobody a step. Whoever played nothing gives way, and a new name holds.
 */
export function givingWay(mine: string): Merge {
  return (theirs, before) => {
    const [was, own, other] = [before, mine, theirs].map(toldIn);
    if (!was || !own || !other || theirs === null) return undefined;
    const isRenamedHere = own.name !== was.name;
    if (own.play === was.play || own.play === other.play) {
      return isRenamedHere ? named(theirs, own.name) : null;
    }
    if (other.play !== was.play) return undefined;
    return isRenamedHere ? mine : named(mine, other.name);
  };
}
