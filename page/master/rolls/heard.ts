import { queueLine } from "../../campaign/figures/queued-lines";
import type { RollResult, StampedRoll } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import { get, open } from "../../campaign/live/open";
import { peekUndo, undoDepth } from "../../campaign/live/undo";
import type { CampaignState } from "../../campaign/record";
import { rowOf } from "../../rules/combat/heroes";
import { note, setInitiative } from "../../rules/combat/order";
import type { PartyEntry } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { byName } from "../../rules/party/names";
import { outcomeOf, resultLine } from "./lines";
import { answeredBy, heroWithId, openRequest } from "./requests";
import { complete, sendWhenDone } from "./sending";
import { targetOf } from "./wanted";

/*
 * Every roll of the app is heard here once the player has seen it, wherever it was made.
 */

/** Whose roll it was, and of what. */
interface Heard {
  /** Nobody when the label names somebody who is no hero of the party. */
  named?: PartyEntry;
  /** "Tamsin: Stealth" begins with a name. */
  prefix?: string;
  title: string;
}

function hear(state: CampaignState, label: string): Heard {
  const [, prefix, rest = ""] = (on(state) && /^([^:]+): (.+)$/s.exec(label)) || [];
  const named = prefix ? byName(state, prefix) : undefined;
  return { prefix, named, title: named ? rest : label };
}

/** At a friend's table the host's app hears the dice; another campaign has no use for them. */
const isOurs = ({ campaignId }: StampedRoll): boolean =>
  !open.remote && campaignId === get().campaign.id;

/** An initiative roll sets the hero's place in the running fight. */
export function setInit(options: StampedRoll, { total }: RollResult): void {
  const state = get();
  if (!isOurs(options) || !state.combat.active || !/initiative/i.test(options.label)) return;
  const { prefix, named } = hear(state, options.label);
  const hero = prefix ? named : heroWithId(state, options.heroId);
  if (!hero || !rowOf(state.combat, hero)) return;
  commit(
    "Initiative",
    ({ combat }) => {
      setInitiative(combat, rowOf(combat, hero)!, total);
      note(combat, `${hero.name} initiative ${total}`);
    },
    { silent: true },
  );
}

/**
 * A roll made outside the story answers the request that waits for it, or is left for the
 * Game Master to read with the next message.
 */
export function answerRoll(options: StampedRoll, result: RollResult): void {
  const state = get();
  const { story, foe, label, expr, heroId, heroName, partOfLast } = options;
  if (story || !isOurs(options) || !state.saga.turns.length) return;
  // What it belonged to was undone while the dice rolled.
  if (partOfLast && undoDepth() < options.undoDepth) return;
  const ridesAlong =
    !!partOfLast && undoDepth() === options.undoDepth && peekUndo() === options.undoTop;
  const { named, title } = hear(state, label);
  const hero = on(state) && !foe ? (named?.name ?? heroName) : "";
  const how = { adv: ", advantage", dis: ", disadvantage", normal: "" }[result.mode];
  const line = resultLine({ hero, title, expr, how }, result);
  const turn = openRequest();
  const asked = foe ? undefined : answeredBy(state, turn, named?.id ?? heroId, title);
  if (!turn || !asked) {
    // The player did nothing that could be taken back: it goes with whatever step the roll was for.
    const noted = { silent: true, noUndo: true };
    commit("Roll noted for the Game Master", (st) => queueLine(st, line), noted);
    return;
  }
  const answer = (): void => complete(asked, result, line + outcomeOf(result, targetOf(asked)));
  commit(`Rolled ${asked.label || "check"}`, answer, { silent: true, noUndo: ridesAlong });
  sendWhenDone(turn.id);
}
