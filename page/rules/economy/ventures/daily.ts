import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { textOf } from "../../../campaign/figures/collections";
import { seqId } from "../../../campaign/figures/ids";
import type { DailyLine, HeroView, Venture } from "../../../campaign/record";
import type { Given } from "../../actions/given";
import { amountOf } from "../booking";
import { lineAmount } from "./owed";

export type LineChange = Given<Pick<DailyLine, "id" | "name" | "change">>;

/**
 * Adds, changes or removes what a venture earns or costs every day. What the line made so far is
 * kept as its arrears, so that no day is counted at another day's amount.
 */
export function dailyChange(
  state: HeroView,
  venture: Venture,
  line: LineChange,
  remove = false,
): DailyLine | undefined {
  const name = textOf(line.name).trim();
  if (!name) throw new Refusal("A daily line needs a name.");
  const refusal = "Daily income or cost needs a finite amount.";
  const change = remove ? 0 : round(amountOf(line.change, refusal));
  const { daily } = venture;
  const today = num(state.meta.day);
  const found = daily.find((one) =>
    line.id ? one.id === line.id : one.name === name && !one.ended,
  );
  if (!found) {
    if (remove) return undefined;
    const id = seqId(
      daily.map((one) => one.id),
      "DLY",
    );
    const added: DailyLine = { id, name, change, from: today };
    daily.push(added);
    return added;
  }
  found.arrears = lineAmount(state, venture, found);
  // After a clock set back, the days already counted must not count again.
  found.from = Math.max(today, num(found.from));
  Object.assign(found, { name, change });
  if (remove) found.ended = true;
  else delete found.ended;
  return found;
}
