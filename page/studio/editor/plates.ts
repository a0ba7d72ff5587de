/*
 * Draws the buttons for one kind of choice, each with a picture of the draft's hero wearing it.
 * `plates` asks what the body offers and groups some kinds by era; for each item `wearing` works
 * out the look to show and `pictureOf` draws it. The draft itself isn't changed: a button carries
 * its key and id in data attributes, which the editor's `wear` handler passes to `withItem`.
 */
import { remembered } from "../../art/picture";
import { html, type Markup } from "../../basics/markup";
import { catalogue } from "../catalogue";
import { type StudioLook, withItem } from "../look/look";
import { available, type Choice, itemEra } from "../look/offers";
import { svg } from "../text";
import { near, shareOf } from "../text/near";
import type { Draft } from "./draft";

const SIZE = 120;

/** How much closer a choice is shown that can't be told from afar, and about which point. */
const CLOSER: Partial<Record<Choice, readonly [zoom: number, x: number, y: number]>> = {
  beard: [1.9, 60, 70],
  skin: [1.7, 60, 60],
  head: [1.6, 60, 34],
  hair: [1.5, 60, 50],
};

/** A helmet would hide the difference. */
const BARE: readonly Choice[] = ["hair", "beard", "skin"];

/** The hero with that choice; an extra is shown worn, also where a press would take it off. */
function wearing(look: StudioLook, key: Choice, id: string): StudioLook {
  const seen = BARE.includes(key) ? { ...look, head: "none" } : look;
  // `withItem` toggles extras, so calling it for a worn one would picture the hero without it.
  if (key === "accessories" && look.accessories.includes(id)) return look;
  return withItem(seen, key, id) ?? look;
}

function pictureOf(look: StudioLook, key: Choice): Markup {
  // The key is part of the name because it decides the zoom: the same look is cropped differently
  // for "hair" and "beard".
  return remembered(`studio ${key} ${JSON.stringify(look)}`, () => {
    const picture = svg(look, SIZE);
    const [zoom, x, y] = CLOSER[key] ?? [];
    if (!zoom) return picture;
    return near(picture, zoom, shareOf(look.body, catalogue.body[look.body]!.crop, x!, y!));
  });
}

function isWorn(look: StudioLook, key: Choice, id: string): boolean {
  return key === "accessories" ? look.accessories.includes(id) : look[key] === id;
}

function plate({ look }: Draft, key: Choice, id: string, label: string): Markup {
  const isOn = isWorn(look, key, id);
  return html`
    <button type="button" class="look-plate ${isOn && "on"}" aria-pressed="${String(isOn)}"
      data-act="wear" data-appearance-key="${key}" data-appearance-value="${id}">
      <span aria-hidden="true">${pictureOf(wearing(look, key, id), key)}</span>
      ${label}
    </button>`;
}

const SETS = ["Fantasy", "Shared", "Modern"] as const;
const IN_SETS: readonly Choice[] = ["clothing", "head", "accessories", "background"];

/**
 * Whatever is neither fantasy nor modern counts as shared, including items without an era.
 */
function setOf(key: Choice, id: string): (typeof SETS)[number] {
  const era = itemEra(key, id);
  if (era === "fantasy") return "Fantasy";
  return era === "modern" ? "Modern" : "Shared";
}

/** All that the body offers of one kind, each on this very hero. */
export function plates(draft: Draft, key: Choice): Markup {
  const offered = available(key, draft.look.body);
  const grid = (some: typeof offered): Markup =>
    html`<div class="look-plates">${some.map(([id, { label }]) => plate(draft, key, id, label))}</div>`;
  if (!IN_SETS.includes(key)) return grid(offered);
  // Sections follow the order of `SETS`, and a set with nothing to offer gets no heading.
  return html`${SETS.map((set) => {
    const some = offered.filter(([id]) => setOf(key, id) === set);
    return some.length > 0 && html`<section><h3 class="eyebrow">${set}</h3>${grid(some)}</section>`;
  })}`;
}
