import { type Drawable, html, type Markup } from "../../basics/markup";
import { isBoon } from "../../campaign/figures/conditions";
import { inDanger } from "../../campaign/figures/danger";
import { icon } from "../icons";
import { type Points, points, pointsBar } from "./gauge";
import { type Face, hexagon } from "./portrait";
import { type Action, actionButton, type Press, unseen } from "./press";

export type HeroState = "playing" | "waiting" | "away" | "elsewhere" | "dead";

/** What is seen of a hero at a glance: chip, row, card and plate are drawn from it. */
export interface HeroGlance extends Face, Points {
  id: string;
  /** Who plays the hero; empty for one who has no player. */
  player: string;
  /** Played by the Game Master. */
  isGuided: boolean;
  /** An ally without a player of their own. */
  isCompanion?: boolean;
  /** "Half-Elf Ranger, level 5". */
  kin: string;
  ac: number;
  conditions: readonly string[];
  inspiration: boolean;
  state: HeroState;
  /** Where a companion stays who isn't with the party. */
  place: string;
}

const isGone = ({ state }: HeroGlance): boolean => state === "away" || state === "dead";

function look(piece: string, hero: HeroGlance): Markup {
  const danger = !isGone(hero) && inDanger(hero.hp, hero.maxHp) && "danger";
  return html`class="${piece} ${hero.state} ${danger}" style="--hero: ${hero.color}"`;
}

/** The one thing worth knowing under a hero's name. */
export function underName({ state, conditions, place, isGuided, player }: HeroGlance): string {
  if (state === "away") return "away";
  if (state === "dead") return isGuided ? "GM controls" : player;
  const [first, ...others] = conditions;
  if (first) return others.length ? `${first} +${others.length}` : first;
  if (state === "elsewhere") return place ? `At ${place}` : "Elsewhere";
  return isGuided ? "GM controls" : player;
}

/** What a hero is called for short: a title alone names nobody. */
const SHORT =
  /^\s*(?:(?:the|your|sir|dame|lord|lady|captain|brother|sister|old|young|master)\s+)?\S+/i;

export function shortName(name: string): string {
  return SHORT.exec(name)?.[0].trim() ?? name;
}

function parted(name: string): Markup {
  const short = shortName(name);
  const rest = name.trim().slice(short.length);
  return html`${short}${rest && html`<span class="surname">${rest}</span>`}`;
}

/** A hero in the header: a press hands the keyboard over. The letter stands where names have no room. */
export function heroChip(hero: HeroGlance, press?: Press, hint = hero.name): Markup {
  const { name, state } = hero;
  const short = shortName(name) || "?";
  const [letter] = short;
  const words = html`<i aria-hidden="true">${letter}</i><span>${short}${state === "away" && " away"}</span>`;
  if (!press) return html`<span ${look("hero-chip", hero)} title="${hint}">${words}</span>`;
  return html`
    <button type="button" ${look("hero-chip", hero)} title="${hint}" aria-pressed="${String(state === "playing")}" ${press}>${words}</button>`;
}

const armor = ({ ac }: HeroGlance): Markup =>
  html`<span class="armor" title="Armor class">${icon("shield")}${unseen("Armor class")}${ac}</span>`;

function inspiration({ name, inspiration: has }: HeroGlance, press?: Press): Markup {
  const words = has ? `${name} has Inspiration` : `${name} has no Inspiration`;
  if (!press)
    return html`<span class="inspiration ${has && "on"}" title="${words}">✦${unseen(words)}</span>`;
  const hint = has
    ? "Inspired — spend it with ✦ next to Roll. Click to remove."
    : "No Inspiration. Click to give it (the GM usually awards it).";
  return html`
    <button type="button" class="inspiration ${has && "on"}" aria-pressed="${String(has)}" aria-label="Inspiration of ${name}" title="${hint}" ${press}>✦</button>`;
}

const health = (hero: HeroGlance): Markup =>
  hero.state === "dead" ? html`<b class="dead-word">Dead</b>` : points(hero);

const hasConditions = ({ state, conditions }: HeroGlance): boolean =>
  state !== "away" && state !== "dead" && conditions.length > 0;

export interface HeroRow {
  hero: HeroGlance;
  /** What the row opens over the page; without it the row only tells. */
  tools?: Drawable;
  /** What a press on the whole row does, in place of tools. */
  press?: Press;
  /** Gives or takes Inspiration. */
  inspire?: Press;
  /** Of those who fight against the party only the name and the hit points are told. */
  isFoe?: boolean;
}

/** What the row tells, and what a press on it opens. */
function opening({ hero, tools, press }: HeroRow, inside: Markup): Markup {
  if (tools) {
    return html`<details data-box="hero-${hero.id}" data-menu><summary>${inside}</summary><div class="hero-tools">${tools}</div></details>`;
  }
  if (!press) return html`<div class="hero-line">${inside}</div>`;
  const current = hero.state === "playing" && html` aria-current="true"`;
  return html`<button type="button" class="hero-line"${current} ${press}>${inside}</button>`;
}

/** A hero in one line: portrait, name, hit points, armor class, and the bar as its lower edge. */
export function heroRow(row: HeroRow): Markup {
  const { hero, inspire, isFoe } = row;
  if (isFoe) {
    const inside = html`<span class="who"><b>${hero.name}</b></span>${points(hero)}${pointsBar(hero)}`;
    return html`<div ${look("hero-row foe", hero)}>${opening(row, inside)}</div>`;
  }
  const under = underName(hero);
  const inside = html`
    ${hexagon(hero)}
    <span class="who" title="${hero.name}"><b>${parted(hero.name)}</b><small class="${hasConditions(hero) && "bad"}">${under}</small></span>
    ${health(hero)}${armor(hero)}${hero.state !== "dead" && pointsBar(hero)}`;
  return html`
    <div ${look("hero-row", hero)}>
      ${opening(row, inside)}
      ${inspiration(hero, inspire)}
    </div>`;
}

/** The party's rows: side by side where there is room, or one under the other. */
export function heroRows(rows: readonly HeroRow[], isStacked = false): Markup {
  return html`<div class="hero-rows ${isStacked && "stacked"}"><div>${rows.map(heroRow)}</div></div>`;
}

export interface HeroCard {
  hero: HeroGlance;
  purse?: Drawable;
  /** The one button at the top: "Play". Who plays already has the word in its place. */
  action?: Action;
  /** A few quiet words to press. */
  words?: readonly Action[];
  /** Gives or takes Inspiration, where the hero at the keyboard needs no word for it. */
  inspire?: Press;
  /** All else, under "More". */
  more?: readonly Action[];
  /** What else the card shows, such as skills. */
  below?: Drawable;
}

/** The party on the Hub. */
export function heroCards(cards: readonly HeroCard[]): Markup {
  return html`<div class="hero-cards">${cards.map(heroCard)}</div>`;
}

const quiet = (action: Action): Markup => actionButton({ look: "ghost", ...action }, "small");

export function heroCard(card: HeroCard): Markup {
  const { hero, purse, action, words, inspire, more, below } = card;
  const { name, player, isGuided, isCompanion, kin, state, conditions } = hero;
  const control = isGuided ? "GM controls" : isCompanion && "you control";
  const who = [state === "away" && "Away", isCompanion && "Companion", control, player, kin]
    .filter(Boolean)
    .join(" · ");
  return html`
    <article ${look("hero-card", hero)}>
      <header>
        ${hexagon(hero, 60)}
        <div class="who"><h2 title="${name}">${name}</h2><p>${who}</p></div>
        ${inspire ? inspiration(hero, inspire) : state === "playing" ? html`<b class="playing-word">Playing</b>` : action && actionButton(action, "small")}
      </header>
      <div class="hero-figures">
        ${health(hero)}${armor(hero)}
        ${hasConditions(hero) && conditions.map((one) => html`<span class="tag ${isBoon(one) ? "good" : "bad"}">${one}</span>`)}
        ${purse && html`<span class="purse">${purse}</span>`}
      </div>
      ${state !== "dead" && pointsBar(hero)}
      ${below}
      ${
        (words || more) &&
        html`<footer>${words?.map(quiet)}${
          more?.length &&
          html`<details class="more" data-box="more-${hero.id}" data-menu><summary>More${unseen(` about ${name}`)}</summary><div>${more.map(quiet)}</div></details>`
        }</footer>`
      }
    </article>`;
}
