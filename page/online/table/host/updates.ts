import type { RollListener } from "../../../campaign/figures/rolls";
import { get, version } from "../../../campaign/live/open";
import { TW } from "../../../tw";
import { forTable } from "./copy";
import { type HostTable, tell } from "./table";

const CAMPAIGN_MS = 350;
const STREAM_MS = 250;
const STREAM_LENGTH = 20_000;

/** Keeps every guest's screen current: one copy of the campaign for many changes. */
export function updates(table: HostTable) {
  const { clock, guests, campaignId } = table;
  let sent = -1;
  let offCampaign: (() => void) | undefined;
  let offStream: (() => void) | undefined;

  const isTold = (): boolean => guests.size > 0 && get().campaign.id === campaignId;

  const push = (to = ""): void =>
    tell(table, to, "state", { state: forTable(get()), count: version() });
  const pushNew = (): void => {
    offCampaign?.();
    offCampaign = undefined;
    if (!isTold() || version() === sent) return;
    sent = version();
    push();
  };
  const tellMaster = (): void => {
    offStream?.();
    offStream = undefined;
    const { gm } = TW;
    if (!gm || !isTold()) return;
    // Only what is told: the update block behind it holds the secret plan.
    const story = gm.busy ? gm.split(gm.stream).narration.slice(-STREAM_LENGTH) : "";
    tell(table, "", "gm", { busy: gm.busy, stream: story, error: gm.error ?? "" });
  };
  return {
    /** The count of the copy that the guests should have by now. */
    sent: () => sent,
    push,
    campaign(): void {
      if (isTold()) offCampaign ??= clock.after(CAMPAIGN_MS, pushNew);
    },
    master(): void {
      if (!isTold()) return;
      if (TW.gm?.busy) {
        offStream ??= clock.after(STREAM_MS, tellMaster);
        return;
      }
      // The finished reply stands in the story before the word that it has ended.
      pushNew();
      tellMaster();
    },
    thrown: ((options, result) => {
      const { campaignId: thrownIn, label, expr, mode, crit, style } = options;
      if (!isTold() || (thrownIn && thrownIn !== campaignId)) return;
      const { total, natural, crit: isCritical, fumble, text, dice } = result;
      tell(table, "", "dice", {
        o: { label, expr, mode, crit: !!crit, style },
        res: { total, natural, crit: isCritical, fumble, text, dice },
      });
    }) satisfies RollListener,
    stop(): void {
      offCampaign?.();
      offStream?.();
    },
  };
}

export type Updates = ReturnType<typeof updates>;
