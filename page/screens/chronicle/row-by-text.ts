import { get } from "../../campaign/live/open";
import type { CampaignState, TitledText } from "../../campaign/record";
import type { FindRow } from "../../kit/edit-row";

/**
 * Finds a row that has no id: the one at that place while it says the same, else the only one
 * that does. Others may have written or removed rows while the player reads.
 */
export function rowByText<Row extends TitledText>(
  rows: (state: CampaignState) => Row[],
  place: number,
): FindRow<Row> {
  const opened = rows(get())[place];
  const isSame = (row: Row | undefined): boolean => row?.k === opened?.k && row?.v === opened?.v;
  return (state) => {
    const all = rows(state);
    if (!opened) return undefined;
    if (isSame(all[place])) return all[place];
    const same = all.filter(isSame);
    return same.length === 1 ? same[0] : undefined;
  };
}
