import { own } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import { derive, type Figures } from "../../campaign/figures/derive";
import { coins } from "../../campaign/figures/money";
import { signed } from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type { HeroView, LedgerEntry, MaterialEvent, XpAward } from "../../campaign/record";
import { list } from "../../rules/heroes/list";
import { told } from "./section";

interface Gains {
  figures: Figures;
  gold: LedgerEntry[];
  items: MaterialEvent[];
  xp: XpAward[];
}

const gained = <Key extends string>(rows: readonly Record<Key, number>[], key: Key): number =>
  round(rows.reduce((sum, row) => sum + num(row[key]), 0));

const titled = (title: string, rows: readonly string[]): string[] =>
  rows.length ? [title, ...rows.map((row) => `- ${row}`)] : [];

const change = ({ qty, itemId }: MaterialEvent, { itemName }: Figures): string =>
  `${signed(qty)} ${itemName(itemId)}`;

/** What one hero's logs gained since the marks; a hero without marks joined after them. */
function gainsOf(view: HeroView, id: string): Gains {
  const { sessionMark: mark } = view.meta;
  const from = mark?.heroes ? own(mark.heroes, id) : mark;
  return {
    figures: derive(view),
    gold: view.ledger.slice(from?.ledger ?? 0),
    items: view.materialLog.slice(from?.mat ?? 0),
    xp: view.xpLog.slice(from?.xp ?? 0),
  };
}

function figuresLine({ character }: HeroView, { figures, gold, xp }: Gains): string {
  return [
    `Gold ${coins(gained(gold, "change"), { sign: true })} (now ${coins(figures.gold)})`,
    `Character XP ${signed(gained(xp, "charXP"))} (now ${figures.charXP})`,
    `Smithing XP ${signed(gained(xp, "smithXP"))} (now ${figures.smithXP})`,
    `HP ${character.hp.cur}/${character.hp.max}`,
  ].join(" · ");
}

function otherHero(name: string, { figures, gold, items, xp }: Gains): string[] {
  const parts = told(
    gold.length && `gold ${coins(gained(gold, "change"), { sign: true })}`,
    xp.length && `XP ${signed(gained(xp, "charXP"))}`,
    items.length && `items ${items.map((event) => change(event, figures)).join(", ")}`,
  );
  return parts.length ? [`${name}: ${parts.join(" · ")}`] : [];
}

/** What the open campaign's logs gained since the session began, to read or to pass on. */
export function recap(): string {
  const state = get();
  const { day, time, sessionMark: mark } = state.meta;
  const heroes = list(state);
  const playing = heroes.find((entry) => entry.active)!;
  const gains = gainsOf(state, playing.id);
  const { figures, gold, items, xp } = gains;
  const events = [
    ...titled(
      "What happened:",
      state.journal.slice(mark?.journal ?? 0).map(({ k, v }) => `${k}: ${v}`),
    ),
    ...titled(
      "Gold:",
      gold.map((row) => `${coins(row.change, { sign: true })} ${row.desc}`),
    ),
    ...titled(
      "Items:",
      items.map((event) => `${change(event, figures)} (${event.reason})`),
    ),
    ...titled(
      "XP:",
      xp.map((row) => `${signed(num(row.charXP) + num(row.smithXP))} ${row.activity}`),
    ),
    ...heroes
      .filter((entry) => entry !== playing)
      .flatMap(({ id, name, view }) => otherHero(name, gainsOf(view, id))),
  ];
  const since = mark ? `Day ${mark.day}, ${mark.time}` : "the beginning";
  return [
    `LANTERNFALL SESSION RECAP — ${since} → Day ${day}, ${time}`,
    figuresLine(state, gains),
    ...(events.length ? events : ["Nothing logged since the last checkpoint."]),
  ].join("\n");
}
