import { commit } from "../../../campaign/live/commit";
import { get } from "../../../campaign/live/open";
import { activeId, hero, on } from "../../../rules/heroes/model";
import { switchTo } from "../../../rules/party/keyboard";
import { TW } from "../../../tw";
import { heroName } from "./heroes";

function handTo(id: string): void {
  const state = get();
  if (!on(state) || activeId(state) === id || !hero(state, id)) return;
  const label = `Now playing ${heroName(id)}`;
  commit(label, (campaign) => switchTo(campaign, id), { silent: true, noUndo: true });
}

/** Lends the keyboard to a friend's hero for one call, which takes what it needs at once. */
export function asHero<Result>(heroId: string, work: () => Result): Result {
  const before = activeId(get());
  handTo(heroId);
  try {
    return work();
  } finally {
    handTo(before);
  }
}

/** Sends a line of the story as that hero. */
export const sendAs = (heroId: string, text: string) =>
  // Looked up now: others put their own `send` around it.
  asHero(heroId, () => TW.gm?.send(text));
