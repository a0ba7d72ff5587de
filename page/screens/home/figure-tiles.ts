/*
 * Draws the Hub's row of four figures. Each function in TILES turns the state and the derived
 * figures into a Tile, and figureTiles() lays them all out in one form. The first three are the
 * same for every campaign; the fourth depends on whether there is a built-in track.
 */
import { type Drawable, html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { counted } from "../../basics/texts";
import type { Figures } from "../../campaign/figures/derive";
import { untag } from "../../campaign/figures/guide";
import type { CampaignState } from "../../campaign/record";
import { bar, gp, qty, t } from "../../kit/pieces";
import { button, toPlay, toScreen } from "./press";
import { builtInTrack } from "./track";

/**
 * Only name and figure are required; the layout keeps the places of the others even when they are
 * absent.
 */
interface Tile {
  name: string;
  figure: Drawable;
  /** In small letters behind the figure. */
  unit?: Drawable;
  meter?: Markup;
  note?: Drawable;
  buttons?: Drawable;
}

function hitPoints({ character }: CampaignState): Tile {
  const { hp, tempHp } = character;
  const max = num(hp.max);
  // A maximum of 0 would divide by zero, so the share is then 0. The bar turns "low" at 0.3 and
  // under: 6 of 20 is low, 7 of 20 is not.
  const share = max ? num(hp.cur) / max : 0;
  return {
    name: "Hit Points",
    figure: hp.cur,
    unit: html`/ ${hp.max}${num(tempHp) > 0 && ` +${tempHp}`}`,
    meter: bar(share, share <= 0.3 ? "low" : ""),
    buttons: [button("Damage", toPlay("dmg"), "small"), button("Heal", toPlay("heal"), "small")],
  };
}

/**
 * A note kept in the campaign replaces the usual line about opening gold and ledger entries.
 */
function gold({ meta, ledger }: CampaignState, figures: Figures): Tile {
  return {
    name: "Gold",
    figure: gp(figures.gold),
    note: meta.goldNote
      ? t(meta.goldNote)
      : `Opening ${gp(meta.openingGold)} + ${counted(ledger.length, "ledger entry")}`,
    buttons: button("Log gold", toPlay("gold"), "small"),
  };
}

function experience(_state: CampaignState, { char, charXP }: Figures): Tile {
  const { next, toNext } = char;
  // Once nothing is missing the note reads "Ready for level 5" instead of naming the XP. Without a
  // next level this text goes unused.
  const missing = toNext > 0 ? `${qty(toNext)} XP to` : "Ready for";
  return {
    name: `Character XP · Level ${char.level}`,
    figure: qty(charXP),
    unit: next && `/ ${qty(next.xp)}`,
    meter: bar(char.pct),
    note: next ? `${missing} level ${next.level}` : "Max tracked level",
  };
}

/**
 * Takes the track's name from the caller, so fourth() must have found one first.
 */
function craft(track: string, { smith, smithXP }: Figures): Tile {
  const { level, next, toNext, pct } = smith;
  return {
    name: `${track} XP · Level ${level}`,
    figure: qty(smithXP),
    unit: next && `/ ${qty(next.xp)}`,
    meter: bar(pct, "cyan"),
    note: next ? `${qty(toNext)} XP to Lv ${next.level}: ${next.unlock}` : "Mastery reached",
  };
}

const GLIMPSE = 90;

function story({ saga }: CampaignState): Tile {
  // Only the Game Master's turns count as scenes. A story with just the player's turn shows 0
  // scenes, yet its button already says "Continue", since that goes by all turns.
  const scenes = saga.turns.filter(({ role }) => role === "gm");
  // By whole characters: half of one would show as a box.
  // Cut off, a mark of bold print would stand there alone.
  const plain = untag(scenes.at(-1)?.text).replaceAll("*", "");
  // Spreading splits by code points, so a surrogate pair is never cut in two, as slicing the
  // string itself could do.
  const glimpse = [...plain].slice(0, GLIMPSE).join("");
  const hasBegun = saga.turns.length > 0;
  return {
    name: "Story",
    figure: scenes.length,
    unit: scenes.length === 1 ? "scene" : "scenes",
    note: hasBegun ? html`${t(glimpse)}…` : "Your AI Game Master is waiting.",
    buttons: button(hasBegun ? "Continue" : "Begin", toScreen("story"), "small"),
  };
}

function fourth(state: CampaignState, figures: Figures): Tile {
  const track = builtInTrack(state);
  return track ? craft(track, figures) : story(state);
}

/**
 * The order here is the order on the page.
 */
const TILES = [hitPoints, gold, experience, fourth];

export function figureTiles(state: CampaignState, figures: Figures): Markup {
  return html`
    <div class="hub-figures">${TILES.map((tile) => {
      const { name, figure, unit, meter, note, buttons } = tile(state, figures);
      return html`
        <section>
          <h2 class="eyebrow">${name}</h2>
          <p class="hub-figure"><b>${figure}</b> <small>${unit}</small></p>
          ${meter}
          <p class="hub-note">${note}</p>
          <p class="row">${buttons}</p>
        </section>`;
    })}</div>`;
}
