/*
 * Shows the heroes at the table side by side, one column for each hero and one row for each
 * figure. ROWS pairs a row's name with a function that reads its cell from a hero; compared runs
 * that function over the heroes and marks the best, and drawn turns the result into a table row.
 * compareDialog takes headings and columns from the same filtered list, which keeps them lined up.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import {
  ABILITIES,
  mod,
  passivePerception,
  signed,
  skillBonus,
} from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type { HeroView } from "../../campaign/record";
import { modal } from "../../kit/dialogs";
import { hexagon } from "../../kit/shared/portrait";
import { list } from "../../rules/heroes/list";
import { glanceOf } from "./glance";

/**
 * The value is what heroes are ranked by and `shown` is what is read, as a text such as "30 ft"
 * can't be compared.
 */
interface Cell {
  value: number;
  shown: string;
  isBold?: boolean;
}

type Row = readonly [name: string, cell: (hero: HeroView) => Cell];

const KEY_SKILLS = [
  "Perception",
  "Insight",
  "Investigation",
  "Arcana",
  "Athletics",
  "Stealth",
  "Persuasion",
  "Survival",
] as const;

/**
 * Names are matched by sameName rather than strict equality, the same test for each skill row.
 */
export const isTrained = ({ character }: HeroView, skill: string): boolean =>
  character.skillProfs.some((known) => sameName(known, skill));

/**
 * The rows hold functions, not figures, so they can be built once and still read the current
 * heroes at each opening.
 */
const ROWS: readonly Row[] = [
  ...ABILITIES.map(
    (ability): Row => [
      ability,
      ({ character }) => {
        // Heroes are ranked by the score itself; the modifier is only shown beside it.
        const value = num(character.abilities[ability]);
        return { value, shown: `${value} (${signed(mod(value))})` };
      },
    ],
  ),
  ...KEY_SKILLS.map(
    (skill): Row => [
      skill,
      (hero) => {
        const value = skillBonus(hero, skill);
        return { value, shown: signed(value), isBold: isTrained(hero, skill) };
      },
    ],
  ),
  [
    "Passive Perception",
    (hero) => ({ value: passivePerception(hero), shown: String(passivePerception(hero)) }),
  ],
  ["HP", ({ character: { hp } }) => ({ value: num(hp.max), shown: `${hp.cur}/${hp.max}` })],
  ["AC", ({ character: { ac } }) => ({ value: num(ac), shown: String(ac) })],
  [
    "Speed",
    ({ character }) => {
      // A speed that comes out as zero is taken as 30, for the ranking as well as for the text.
      const value = num(character.speed) || 30;
      return { value, shown: `${value} ft` };
    },
  ],
];

/** The cells of one row; the best are marked, unless all are alike. */
export function compared(
  [, cell]: Row,
  heroes: readonly HeroView[],
): (Cell & { isBest: boolean })[] {
  const cells = heroes.map(cell);
  // Of 3, 3 and 1 both threes are marked; of 2, 2 and 2 none is, because no value differs from the
  // best. A hero alone therefore gets no marks, and an empty party gives an empty list.
  const best = Math.max(...cells.map(({ value }) => value));
  const differs = cells.some(({ value }) => value !== best);
  return cells.map((one) => ({ ...one, isBest: differs && one.value === best }));
}

function drawn(row: Row, heroes: readonly HeroView[]): Markup {
  const cells = compared(row, heroes).map(({ shown, isBold, isBest }) => {
    // A cell can carry both looks, one or none; filtering drops the false entries before they
    // could become class names.
    const look = [isBest && "best", isBold && "trained"].filter(Boolean).join(" ");
    return html`<td class="${look}">${shown}</td>`;
  });
  return html`<tr><th scope="row">${row[0]}</th>${cells}</tr>`;
}

/** The heroes who are at the table, side by side. */
export function compareDialog(): void {
  // Heroes who are away are left out before the ranking, so they can't hold the best mark.
  const heroes = list(get()).filter(({ away }) => !away);
  const views = heroes.map(({ view }) => view);
  const heads = heroes.map(
    (hero) =>
      html`<th scope="col" style="--hero: ${hero.color}"><span>${hexagon(glanceOf(hero), 26)}${hero.name}</span></th>`,
  );
  modal({
    title: "Compare the party",
    wide: true,
    body: html`
      <p class="muted">The best in each row is highlighted. Bold skills are proficient.</p>
      <div class="comparison" tabindex="0">
        <table><thead><tr><td></td>${heads}</tr></thead><tbody>${ROWS.map((row) => drawn(row, views))}</tbody></table>
      </div>`,
    actions: [{ label: "Close", primary: true }],
  });
}
