/*
 * Carries out a guest's screen on the real page: the campaign functions swap the host's campaign
 * in and out, and the modules on `TW` do the rest. Those are reached through optional calls, so
 * where one is absent nothing happens.
 */
import { wordsOf } from "../../../basics/report";
import { enterRemote, leaveRemote } from "../../../campaign/live/guest-view";
import { get } from "../../../campaign/live/open";
import { admit } from "../../../campaign/migrate";
import type { CampaignState } from "../../../campaign/record";
import { TW } from "../../../tw";
import { showTyping } from "../typing-page";
import type { GuestScreen } from "./screen";

/** The page as a guest's screen. */
export const pageScreen: GuestScreen = {
  show(campaign, heroId, isFirst) {
    // Only the first copy goes through `admit`, and its first problem is returned before anything
    // is entered. An empty string means that the campaign is shown.
    const [problem = ""] = isFirst ? admit(campaign) : [];
    if (problem) return problem;
    try {
      enterRemote(campaign as unknown as CampaignState, heroId);
      return "";
    } catch (error) {
      return wordsOf(error);
    }
  },
  shown: get,
  home: leaveRemote,
  tell: (words, tone = "", ms) => TW.ui?.toast(words, tone, ms ? { ms } : {}),
  master: (busy, stream, error) => TW.gm?.remoteStream(busy, stream, error),
  // A replay that fails is dropped silently.
  dice: (options, outcome) => void TW.dice?.replay(options, outcome).catch(() => {}),
  diceStyle: () => TW.dice?.myStyle(),
  typing: showTyping,
  build({ making, prefill, done, left }) {
    const dialog = TW.party?.addDialog?.({
      guest: making,
      ...(prefill && { prefill }),
      onHero: done,
      onCancel: left,
    }) as { close(): void } | undefined;
    return dialog && (() => dialog.close());
  },
  choose: () => TW.coop?.panel?.(),
};
