/*
 * Runs the dialog in which a hero's look is edited. `edit` puts the draft, the preview and the
 * current picture into one `Studio` object and opens a modal with an empty body; once it is
 * mounted, `listen` binds the handlers and draws the content. From then on a press or an input
 * changes the draft, a new picture is made from it and handed to the preview, and the markup is
 * drawn at once, then again if artwork had to load first. Saving reads the same `Studio`, so it
 * sees the latest draft and preview state.
 */
import { own } from "../../basics/data";
import { html } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import { delegate, fields, type Hooks } from "../../kit/delegate";
import { type Dialog, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { TW } from "../../tw";
import { catalogue } from "../catalogue";
import { hexOf, normalize, type StudioLook, withItem } from "../look/look";
import { startingLook } from "../look/start";
import { svg } from "../text";
import { type Axis, withBody } from "./bodies";
import type { Kind } from "./colors";
import { change, draftOf, drag, redo, type Tab, undo } from "./draft";
import { body, type Studio } from "./layout";
import { Preview } from "./preview";
import { heroIdOf, type StudioOptions, save } from "./save";
import { surprise } from "./surprise";

const SIZE = 352;

/** The colour with which a field answers; nothing for what isn't one. */
function colored(look: StudioLook, kind: Kind | "skin", value: unknown): StudioLook | undefined {
  const hex = hexOf(value);
  if (!hex) return undefined;
  // The field names are built from the kind: "hair" sets `hairColor` to "custom" and
  // `hairCustomColor` to the hex value.
  if (kind !== "skin") return { ...look, [`${kind}Color`]: "custom", [`${kind}CustomColor`]: hex };
  // A body that doesn't offer "custom" skin gets "default" back from `normalize`.
  return normalize({ ...look, skin: "custom", skinColor: hex });
}

/** Answers everything in the dialog. */
function listen(root: HTMLElement, studio: Studio, openOriginal: () => void): void {
  const { draft, preview } = studio;
  const show = (): void => draw(root, body(studio));
  // The picture is replaced before the preview is asked, so both speak of the same look. Artwork
  // may arrive after the dialog has closed, hence the check that the root is still in the page.
  const prepare = (settled: () => void): void => {
    studio.picture = svg(draft.look, SIZE);
    preview.prepare(studio.picture, () => {
      if (root.isConnected) settled();
    });
  };
  const redraw = (): void => {
    // This goes first because it sets the preview's state, which `show` then draws. The direct
    // call to `show` is needed as well: `settled` isn't called when nothing had to load.
    prepare(show);
    show();
  };
  const then =
    (work: (data: Hooks) => unknown) =>
    (data: Hooks): void => {
      draft.isDragging = false;
      work(data);
      redraw();
    };
  const name = (kind: string | undefined, id: unknown): void => {
    if (!own(catalogue.colors, String(id))) return;
    change(draft, { ...draft.look, [`${kind}Color`]: String(id) });
  };
  delegate(root, {
    tab({ tab }) {
      draft.tab = tab as Tab;
      // A tab changes nothing about the look, so the picture stays. Scrolling has to wait for this
      // drawing, which marks the new button with `on`.
      show();
      root.querySelector(".choices .on")?.scrollIntoView({ block: "nearest", inline: "center" });
    },
    wear: then(({ appearanceKey = "", appearanceValue = "" }) =>
      change(draft, withItem(draft.look, appearanceKey, appearanceValue)),
    ),
    color: then(({ kind, color }) => name(kind, color)),
    surprise: then(() => change(draft, surprise(draft.look))),
    again: then(() => change(draft, draft.first)),
    undo: then(() => undo(draft)),
    redo: then(() => redo(draft)),
    retry: redraw,
    original: openOriginal,
  });
  const dragged = (value: unknown, kind: string | undefined): void => {
    drag(draft, colored(draft.look, kind as Kind | "skin", value));
  };
  // While it is dragged, the hero alone keeps up.
  const typing = (value: unknown, { kind = "skin" }: Hooks): void => {
    dragged(value, kind);
    const stage = root.querySelector<HTMLElement>(".look-preview")!;
    const showStage = (): void => draw(stage, preview.markup(studio.picture));
    prepare(showStage);
    showStage();
  };
  const done = (value: unknown, { kind = "skin" }: Hooks): void => {
    dragged(value, kind);
    draft.isDragging = false;
    redraw();
  };
  fields(
    root,
    { custom: typing, skin: typing },
    {
      custom: done,
      skin: done,
      color(value, { kind }) {
        name(kind, value);
        redraw();
      },
      body(value, { axis }) {
        change(draft, withBody(draft.look, axis as Axis, String(value)));
        redraw();
      },
    },
  );
  redraw();
}

/** The dialog in which a player dresses a hero piece by piece. */
export function edit(options: StudioOptions = {}): Dialog {
  const hero = options.character ?? get().character;
  // Found by identity: a copy of a party member's record gives no id, and saving then depends on
  // `onSave`.
  const heroId = heroIdOf(hero);
  const draft = draftOf(hero, startingLook(hero));
  const studio: Studio = { draft, preview: new Preview(), picture: html`` };
  return modal({
    title: options.title ?? "Character appearance",
    body: html``,
    wide: true,
    actions: [
      { label: "Cancel" },
      { label: "Save look", primary: true, onClick: () => save(studio, heroId, options) },
    ],
    onMount(el, close) {
      const root = el.querySelector<HTMLElement>(".modal-body")!;
      listen(root, studio, () => {
        close();
        TW.portrait?.edit?.({ ...options, legacy: true });
      });
      // The tab buttons exist only once `listen` has drawn the body, so the focus must come after
      // it.
      root.querySelector<HTMLElement>("[data-act=tab]")!.focus({ preventScroll: true });
    },
  });
}
