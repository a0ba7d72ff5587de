import { plain } from "../../basics/markup";
import { judge } from "../../campaign/figures/outcomes";
import type { CampaignState, Turn } from "../../campaign/record";
import { tellReader } from "../../kit/heard";
import { gm } from "../../master";
import { clean } from "../../master/reply/split";
import { TW } from "../../tw";
import { narrator } from "../../voice/shown/narrator";
import { changesOf, toldWarnings } from "./changes";
import { optionsOf } from "./options";
import { paragraphs } from "./prose";
import { rollsOf } from "./turn";

const NARRATOR_MS = 400;
/** By then a narrator has begun, and a roll is followed by what it leads to. */
const SETTLED_MS = 250;

/** The newest turn that the player knows. */
let known = { campaign: "", turn: "" };
/** Turns that are still to be told, and whose move it was when it was told last. */
let news: Turn[] = [];
let called = "";
let settling: ReturnType<typeof setTimeout> | undefined;

const wordsOf = ({ text }: Turn): string[] =>
  paragraphs(clean(text).replace(/(?<!\n)\n(?!\n)/g, " ")).map(plain);

/** A move that is typed here, and what dice show, has been heard already. */
function told(turn: Turn): string[] {
  const isTable = !!TW.coop?.role;
  if (turn.role === "player") {
    const words = `${turn.heroName || "You"}: ${wordsOf(turn).join(" ")}`;
    return isTable && !turn.system ? [words] : [];
  }
  if (turn.role !== "gm") {
    const judged = rollsOf(turn).filter((roll) => judge(roll).word);
    return judged.map((roll) => `${roll.what}: ${judge(roll).word}`);
  }
  const changes = changesOf(turn).map(({ words, figure, text }) => words || `${figure} ${text}`);
  return [...(narrator.heard ? [] : wordsOf(turn)), ...changes, ...toldWarnings(turn)];
}

/** Whose move it is, as the desk's banner says it in full. */
const callNow = (): string => document.querySelector(".call [role=status]")?.textContent ?? "";

/** What the desk asks after a reply; who plays alone has no banner to say so. */
function asked(state: CampaignState): string[] {
  const turn = gm.whoseTurn(state);
  const options = optionsOf(state);
  if (turn.kind === "roll") return callNow() ? [] : [`Your roll: ${turn.what}`];
  return options.length > 0 ? [`Suggested: ${options.join("; ")}`] : [];
}

const sentence = (words: string): string => (/[.!?…:”"]$/.test(words) ? words : `${words}.`);

/** Two voices at once are understood by nobody: the narrator ends first. */
function tell(words: string, turn: string): void {
  if (known.turn !== turn) return;
  if (narrator.heard) setTimeout(tell, NARRATOR_MS, words, turn);
  else tellReader(words);
}

function tellAll(state: CampaignState): void {
  const words = news.flatMap(told);
  if (words.length > 0) words.push(...asked(state));
  const call = callNow();
  if (call && call !== called) words.push(call);
  called = call;
  news = [];
  if (words.length > 0) tell(words.map(sentence).join("\n"), known.turn);
}

/** Has a screen reader tell what has come since the story was drawn last, and whose move it is. */
export function tellNews(state: CampaignState): void {
  const { turns } = state.saga;
  // What it asks is known only once the Game Master is done with it.
  if (gm.busy && turns.at(-1)?.role === "gm") return;
  const last = turns.findLastIndex(({ id }) => id === known.turn);
  const isKnown = known.campaign === state.campaign.id && (last >= 0 || !known.turn);
  news = isKnown ? [...news, ...turns.slice(last + 1)] : [];
  known = { campaign: state.campaign.id, turn: turns.at(-1)?.id ?? "" };
  clearTimeout(settling);
  settling = setTimeout(tellAll, SETTLED_MS, state);
}
