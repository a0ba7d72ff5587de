import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { counted } from "../../basics/texts";
import { TW } from "../../tw";

/* Long lists fold into days, weeks and years of game time, the newest of each open. */

const WEEK = 7;
const YEAR = 365;
const MOST_DAYS = 7;

export interface Dated {
  /** 0 when it is not known. */
  day: number;
  /** Asked for in an open box alone: years of play lie in closed ones. */
  body(): Markup;
}

export type Counted = "entry" | "checkpoint";

/** "Day 12 — 8:00 a.m." was written on day 12; 0 when the text names none. */
export function dayNamed(text: string): number {
  return num(/\bday\s+(\d+)/i.exec(text)?.[1]);
}

/** What lies between two dated ones was written on the day of the older one. */
function withDays(items: readonly Dated[]): Dated[] {
  let day = 0;
  return items
    .toReversed()
    .map((item) => {
      day = item.day || day;
      return { ...item, day };
    })
    .reverse();
}

interface Level {
  word: string;
  /** The number of the box that a day lies in. */
  of(day: number): number;
  /** What stands beside the heading, in a lighter weight. */
  note?(number: number): string;
}

const DAYS: Level = { word: "Day", of: (day) => day };
const WEEKS: Level = {
  word: "Week",
  of: (day) => Math.ceil(day / WEEK),
  note: (week) => `· Days ${(week - 1) * WEEK + 1}–${week * WEEK}`,
};
const YEARS: Level = { word: "Year", of: (day) => Math.ceil(day / YEAR) };

function grouped(items: readonly Dated[], { of }: Level): Map<number, Dated[]> {
  const groups = new Map<number, Dated[]>();
  for (const item of items) {
    const number = of(item.day);
    const group = groups.get(number);
    if (group) group.push(item);
    else groups.set(number, [item]);
  }
  return groups;
}

function levelsFor(items: readonly Dated[]): Level[] {
  if (grouped(items, DAYS).size <= MOST_DAYS) return [DAYS];
  const years = [...grouped(items, YEARS).keys()].filter(Boolean);
  return years.length > 1 ? [YEARS, WEEKS, DAYS] : [WEEKS, DAYS];
}

/** The boxes that the player has opened, besides the newest. */
const opened = new Set<string>();

/** A box that was closed as the screen was drawn gets its content now. */
export function fillOpened({ target }: Event): void {
  if (!(target instanceof HTMLDetailsElement) || !target.matches(".period")) return;
  const { box = "" } = target.dataset;
  if (!target.open) opened.delete(box);
  else if (!target.lastElementChild?.childElementCount) {
    opened.add(box);
    TW.render?.();
  }
}

function boxes(items: readonly Dated[], word: Counted, levels: readonly Level[]): Markup {
  const [level, ...inner] = levels;
  if (!level) return html`${items.map(({ body }) => body())}`;
  return html`${[...grouped(items, level)].map(([number, held], index) => {
    const heading = number ? `${level.word} ${number}` : "Undated";
    const key = `${word}:${level.word.toLowerCase()}:${heading}`;
    const isNewest = index === 0;
    return html`
      <details class="period ${level.word.toLowerCase()}" data-box="${key}"${isNewest && html` open`}>
        <summary><span><b>${heading}</b>${number > 0 && level.note && html` <small>${level.note(number)}</small>`}</span><small>${counted(held.length, word)}</small></summary>
        <div>${(isNewest || opened.has(key)) && boxes(held, word, inner)}</div>
      </details>`;
  })}`;
}

/** The items come newest first. */
export function folded(items: readonly Dated[], word: Counted): Markup {
  const dated = withDays(items);
  return boxes(dated, word, levelsFor(dated));
}
