/*
 * Runs the look builder dialog from opening to saving. The opening step takes a working copy of
 * the hero's look and draws it into an empty modal; clicks, colour fields and pasted pictures then
 * change that copy, and the markup is made anew from it. Saving hands the look to the caller's
 * callback or commits it to the hero at the keyboard. Click handlers, paste callback and save
 * button share one copy object, so its fields may be replaced but the object itself must stay the
 * same.
 */
import { portrait } from "../../art";
import { html, type Markup } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import type { HeroLook } from "../../campaign/record";
import { delegate, fields, type Hooks } from "../../kit/delegate";
import { type Dialog, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { icon } from "../../kit/icons";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { pictureNote } from "./gallery";
import { onPastedPicture } from "./pasting";
import { TABS, tabSections } from "./tabs";
import {
  choose,
  type Key,
  useClosestPainting,
  useDrawing,
  usePicture,
  type WorkingCopy,
  wearing,
} from "./working-copy";

export interface BuilderOptions {
  /** Another hero than the one at the keyboard comes with an `onSave` of its own. */
  character?: PortraitSubject;
  title?: string;
  era?: WorkingCopy["era"];
  /** Exactly false keeps the dialog open. Without it the look goes to the hero at the keyboard. */
  onSave?(look: HeroLook): unknown;
  /** This designer, also where the character studio is there. */
  legacy?: boolean;
}

/**
 * Shared by the full redraw and the colour drag, so the picture doesn't change size between them.
 */
const PREVIEW = 280;

function tabs({ tab }: WorkingCopy): Markup {
  return html`
    <div class="choices" role="group" aria-label="What to change">${Object.entries(TABS).map(
      ([id, { label }]) => html`
        <button type="button" class="btn ${id === tab && "on"}" aria-pressed="${String(id === tab)}"
          data-act="tab" data-tab="${id}">${label}</button>`,
    )}</div>`;
}

function body(copy: WorkingCopy): Markup {
  return html`
    <div class="look-builder">
      <div class="look-side">
        <div class="look-preview">${portrait.svg(wearing(copy), PREVIEW)}</div>
        <div class="look-tools">
          <button type="button" class="btn small" data-act="surprise">${icon("dice")}Surprise me</button>
          <button type="button" class="btn ghost small" data-act="again">Start over</button>
        </div>
        ${pictureNote(copy)}
      </div>
      <div class="look-options">${tabs(copy)}${tabSections(copy)}</div>
    </div>`;
}

/**
 * The result of `onSave` is passed back through the button's `onClick`; without that return, its
 * false would never reach the dialog.
 */
function save({ look }: WorkingCopy, { onSave }: BuilderOptions): unknown {
  // `edit` leaves `realistic` out as well, but "Surprise me" and "Start over" put in a whole new
  // look afterwards, so it is taken out again here.
  const { realistic, ...saved } = look;
  if (onSave) return onSave(saved);
  return commit(`${get().character.name || "Your hero"}'s new look`, ({ character }) => {
    character.portrait = saved;
  });
}

/** Answers everything in the dialog. */
function listen(root: HTMLElement, copy: WorkingCopy): void {
  const redraw = (): void => draw(root, body(copy));
  // Wraps a handler that finishes at once. Work that waits, like `upload`, can't use it: the
  // redraw would come before the picture does.
  const then =
    (work: (data: Hooks) => unknown) =>
    (data: Hooks): void => {
      work(data);
      redraw();
    };
  delegate(root, {
    tab: then(({ tab = "" }) => {
      copy.tab = tab;
    }),
    async upload() {
      const picture = await TW.pickImage?.(512, 512, 0.86);
      // Choosing a file takes time. By then the player may have cancelled, or closed the dialog,
      // and there is nothing left to draw into.
      if (!picture || !root.isConnected) return;
      usePicture(copy, picture);
      redraw();
    },
    drawing: then(() => useDrawing(copy)),
    closest: then(() => useClosestPainting(copy)),
    painting: then(({ image = "" }) => usePicture(copy, image)),
    surprise: then(() => {
      copy.look = portrait.random(copy.hero, copy.era);
    }),
    again: then(() => {
      copy.look = portrait.defaults(copy.hero, copy.era);
    }),
    choose: then(({ key, value = "" }) => choose(copy, key as Key, value)),
  });
  // The cast checks nothing: the key is whatever `data-key` the field carries, and `colorRow` sets
  // it.
  const color = (value: unknown, key: string | undefined): void =>
    choose(copy, key as Key, String(value));
  fields(
    root,
    {
      // While it is dragged, the picture alone keeps up.
      color(value, { key }) {
        color(value, key);
        const preview = root.querySelector<HTMLElement>(".look-preview")!;
        draw(preview, portrait.svg(wearing(copy), PREVIEW));
      },
    },
    {
      // The full redraw, left out during the drag, brings swatches and option plates in line with
      // the new colour.
      color(value, { key }) {
        color(value, key);
        redraw();
      },
    },
  );
}

/** The dialog in which a player designs how a hero looks. */
export function edit(options: BuilderOptions = {}): Dialog {
  if (TW.appearance && !options.legacy) return TW.appearance.edit(options);
  const hero = options.character ?? get().character;
  // The rest pattern makes a new object one level deep. Nested values such as `gear` are still
  // shared with what `portrait.of` gave, so they must be replaced, as `choose` does, and not
  // changed in place.
  const { realistic, ...look } = portrait.of(hero);
  const copy: WorkingCopy = { hero, look, era: options.era ?? portrait.eraOf(hero), tab: "face" };
  let stopPasting: (() => void) | undefined;
  return modal({
    title: options.title ?? `${hero.name || "Your hero"} — appearance`,
    body: html``,
    wide: true,
    actions: [
      { label: "Cancel" },
      { label: "Save look", primary: true, onClick: () => save(copy, options) },
    ],
    onMount(dialog) {
      const root = dialog.querySelector<HTMLElement>(".modal-body")!;
      // The body has to be drawn before the focus moves, since the tab button it looks for comes
      // from this markup.
      draw(root, body(copy));
      listen(root, copy);
      // The kit would look for a field, and find the colour picker far below.
      root.querySelector<HTMLElement>("[data-act=tab]")!.focus({ preventScroll: true });
      stopPasting = onPastedPicture(root, (image) => {
        // A picture can be pasted on any tab. Both changes come before the draw, so one pass shows
        // the picture and its tab.
        usePicture(copy, image);
        copy.tab = "picture";
        draw(root, body(copy));
        toast("Picture added — Save look to keep it", "good");
      });
    },
    onClose: () => stopPasting?.(),
  });
}
