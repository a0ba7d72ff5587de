import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import { activeId, hero, on } from "../rules/heroes/model";
import { isPlayedElsewhere, switchTo } from "../rules/party/keyboard";
import { type Answer, ask } from "./asking";
import type { Replaced } from "./replaced";

/** Hands the keyboard over for the length of a question. */
function lendKeyboard(heroId: string): void {
  if (!on(get()) || activeId(get()) === heroId || !hero(get(), heroId)) return;
  commit("Turn", (state) => switchTo(state, heroId), { silent: true, noUndo: true });
}

/** Asks as that hero: the brief is about them, and what the answer brings is theirs. */
export function askAs(heroId: string | undefined, replaced?: Replaced): Answer {
  const playing = activeId(get());
  if (heroId) lendKeyboard(heroId);
  const answer = ask(replaced);
  lendKeyboard(playing);
  return answer;
}

/** Asks for what follows that hero's move: a friend's is still theirs when the host's app asks. */
export const askAfter = (heroId: string | null | undefined, replaced?: Replaced): Answer =>
  askAs(heroId && isPlayedElsewhere(heroId) ? heroId : undefined, replaced);
