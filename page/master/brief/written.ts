import { list, type PartyEntry } from "../../rules/heroes/list";
import { profileOf } from "../../rules/heroes/profile";
import { inline, type Subject } from "./section";

const HEADING =
  "## WHO THE HEROES ARE — written by their players, and yours to build on: the people, places, debts and enemies named here exist and turn up in the tale, the goal is worth a thread of your plan, and others react to looks and manner. Never contradict it; what it leaves open is yours to decide. It gives no items, gold or powers. Offer Inspiration when it is roleplayed well.";

/** So much of the backstories goes along with every move; the heroes share it. */
const MOST_TOLD = 6000;
const LEAST_TOLD = 1000;
/** What is meant to be a line. */
const LONGEST_LINE = 500;

function shortened(text: string, most: number): string {
  const words = text.trim().replace(/\s+/g, " ");
  return words.length > most ? `${words.slice(0, most).replace(/\s\S*$/, "")} …` : words;
}

function written({ view, companion }: PartyEntry): Record<string, string> {
  const { title, background, goal, alignment } = view.character;
  const { Appearance, Background: Backstory, ...told } = profileOf(view);
  return {
    Title: title,
    // A companion's was not chosen by anybody.
    Background: companion ? "" : background,
    Alignment: companion ? "" : alignment,
    ...told,
    Looks: Appearance ?? "",
    Goal: goal,
    Backstory: Backstory ?? "",
  };
}

function heroLine(entry: PartyEntry, share: number): string {
  const texts = Object.entries(written(entry)).map(([title, text]) => {
    const said = shortened(text, title === "Backstory" ? share : LONGEST_LINE);
    return said && `${title}: ${said}`;
  });
  const who = inline(...texts);
  return who && `- ${entry.name} — ${who}`;
}

/** Everything that the players wrote of their heroes, whoever is at the keyboard. */
export function whoTheyAre({ state }: Pick<Subject, "state">): string[] {
  const heroes = list(state);
  const share = Math.max(LEAST_TOLD, Math.floor(MOST_TOLD / heroes.length));
  const lines = heroes.map((entry) => heroLine(entry, share)).filter(Boolean);
  return lines.length ? ["", HEADING, ...lines] : [];
}
