/*
 * Throws dice that a player calls for by hand and writes the result in one silent commit. A
 * guest's press is handed on before the hero is read. Otherwise title, expression and mode go to
 * the dice, and once they are shown the rolling hero is checked again. The commit then completes a
 * matching request, gathers the waiting lines, and posts or holds them.
 */
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { activeId } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { ask } from "../asking";
import { stillCurrent } from "../current";
import { asGuest } from "../guest";
import { live } from "../live";
import { ready } from "../service/chosen";
import { rollExpr } from "./expression";
import { outcomeOf, resultLine } from "./lines";
import { answeredBy, latestReply } from "./requests";
import { complete, holdResults, postResults, takeLines } from "./sending";
import { sfxInfo } from "./sounds";
import { modeFor, modeWhy, targetOf, titleOf, type Wanted } from "./wanted";

const refuse = (reason: string): void => TW.ui?.toast(reason, "bad");

/**
 * The player's own roll. It answers the request of the newest reply that asked for it, and its
 * result goes into the story at once, with all that waits for the Game Master.
 */
export async function manualRoll(request: Wanted, sendNow = true): Promise<void> {
  if (asGuest("manual-roll", { r: request, sendNow })) return;
  const isCurrent = stillCurrent();
  const hero = get();
  const heroId = activeId(hero);
  const { name } = hero.character;
  const expression = rollExpr(request);
  const { expr, error, away, damage } = expression;
  if (error || away) return refuse(error || "That weapon is not with this hero.");
  const title = titleOf(request, expression);
  const result = TW.dice?.roll({
    label: title,
    expr,
    mode: modeFor(request, expression),
    quiet: true,
    story: true,
    lucky: !damage && TW.dice.hasLucky(hero),
    ...sfxInfo(hero, request, expression),
  });
  await result?.shown;
  if (!result || !isCurrent()) return;
  if (!isCurrent({ heroId })) {
    return refuse("The rolling hero left the party; this result was not applied.");
  }
  const told = { hero: name, title, expr, how: modeWhy(request, expression) };
  const line = resultLine(told, result) + outcomeOf(result, targetOf(request));
  commit(
    `Rolled ${name} — ${title}`,
    (state) => {
      const asked = answeredBy(state, latestReply(state), heroId, title);
      // This must come before takeLines: once the request is done, its line is among those taken.
      // The line is added by hand just where no request was answered, or the result would be told
      // twice.
      if (asked) complete(asked, result, line);
      const lines = takeLines(state);
      const all = asked ? lines : [...lines, line];
      if (live.busy && sendNow) holdResults(state, all);
      else postResults(state, all, sendNow);
    },
    { silent: true },
  );
  // While a reply is being written, the results were held above, so nothing is asked here.
  if (sendNow && ready().ok && !live.busy) void ask();
}
