import { html, type Markup } from "../basics/markup";
import { derive, type Figures } from "../campaign/figures/derive";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { reducedMotion } from "../campaign/saves/preferences";
import { TW } from "../tw";
import { type ClickTable, delegate, type FieldTable, fields } from "./delegate";
import { draw } from "./draw";
import type { IconName } from "./icons";

/** What the navigation tells of a screen. */
export interface Place {
  id: string;
  label: string;
  /** Its name in one campaign, wherever the name shows. */
  labelFor?(state: CampaignState): string;
  icon: IconName;
  /** Its place in the navigation; 99 when absent. */
  order?: number;
  /** Shown only in campaigns that use this module. */
  module?: string;
  enabled?(): boolean;
  /** Reached from a button or the More sheet, not from the navigation. */
  navHidden?: boolean;
}

/** One screen of the game, as it registers itself. */
export interface View extends Place {
  /**
   * The whole screen as markup. It changes no data and nothing on the page: the kit brings the
   * page in line with what it gives.
   */
  render(root: HTMLElement, state: CampaignState, derived: Figures): Markup;
  /** What the screen's `data-act` elements do. */
  clicks?: ClickTable;
  /** What its `data-field` controls do with every letter, and once a value is finished. */
  typing?: FieldTable;
  done?: FieldTable;
  /** Runs once the page shows the screen: for canvases, scrolling and measuring. */
  drawn?(root: HTMLElement, state: CampaignState, derived: Figures): void;
  /**
   * Called before anything of the page changes. What a screen must measure it measures here: after
   * the first change the browser would have to lay out the whole page once more.
   */
  before?(state: CampaignState): void;
}

/** The screens in the order of the navigation. */
export const views: View[] = [];

/** A screen that was announced before takes its own place. */
export function view(definition: View): void {
  const known = views.findIndex(({ id }) => id === definition.id);
  views.splice(known < 0 ? views.length : known, 1, definition);
  views.sort((one, other) => (one.order ?? 99) - (other.order ?? 99));
}

const onItsWay = (): Markup => html`<p class="muted" role="status">One moment…</p>`;

/** Screens that have not arrived yet: they have a tab and an address, and are drawn once they are here. */
export function announce(places: readonly Place[]): void {
  for (const place of places) {
    if (!views.some(({ id }) => id === place.id)) view({ ...place, render: onItsWay });
  }
}

/** The screens that the open campaign shows. */
export function visibleViews(): View[] {
  const used = get().campaign?.modules ?? [];
  return views.filter(
    ({ module, enabled }) => (!module || used.includes(module)) && (enabled?.() ?? true),
  );
}

export function viewName(one: View, state: CampaignState = get()): string {
  return one.labelFor?.(state) ?? one.label;
}

const ENTRANCE = { opacity: [0, 1], transform: ["translateY(6px)", "none"] };

/** Another screen comes in with a short rise; a redraw of the same one must not move. */
function enter(root: HTMLElement, id: string): void {
  root.className = "";
  root.dataset.view = id;
  if (!reducedMotion()) root.animate(ENTRANCE, { duration: 280, easing: "ease-out" });
}

/**
 * Draws a screen of the open campaign into the page's main view. What the screen throws goes on
 * to the caller, and the page still shows what it showed.
 */
export function drawView(
  root: HTMLElement,
  one: View,
  layout?: (content: HTMLElement) => void,
): void {
  const state = get();
  const derived = derive(state);
  delegate(root, one.clicks ?? {});
  fields(root, one.typing ?? {}, one.done ?? {});
  if (root.dataset.view !== one.id) enter(root, one.id);
  draw(root, one.render(root, state, derived), { screen: one.id, layout });
  one.drawn?.(root, state, derived);
}

declare module "../tw" {
  interface Modules {
    view: typeof view;
    views: typeof views;
    visibleViews: typeof visibleViews;
  }
}

TW.view = view;
TW.views = views;
TW.visibleViews = visibleViews;
