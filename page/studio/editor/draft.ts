import type { PortraitSubject } from "../../campaign/neighbours/page";
import type { StudioLook } from "../look/look";

export const TABS = {
  body: "Body & build",
  skin: "Skin",
  hair: "Hair",
  beard: "Facial hair",
  clothing: "Outfit",
  head: "Headgear",
  accessories: "Extras",
  background: "Scene",
} as const;

export type Tab = keyof typeof TABS;

/** The look being made: nothing of it reaches the hero before it is saved. */
export interface Draft {
  hero: PortraitSubject;
  look: StudioLook;
  /** How the studio opened. */
  first: StudioLook;
  tab: Tab;
  undone: StudioLook[];
  redone: StudioLook[];
  /** A colour that is being dragged through its field is one step. */
  isDragging: boolean;
}

const STEPS = 50;

export const draftOf = (hero: PortraitSubject, look: StudioLook): Draft => ({
  hero,
  look,
  first: look,
  tab: "body",
  undone: [],
  redone: [],
  isDragging: false,
});

export function change(draft: Draft, look: StudioLook | undefined): void {
  if (!look) return;
  if (!draft.isDragging) {
    draft.undone = [...draft.undone, draft.look].slice(-STEPS);
    draft.redone = [];
  }
  draft.look = look;
}

/** A colour on its way: its first step remembers where it came from. */
export function drag(draft: Draft, look: StudioLook | undefined): void {
  if (!look) return;
  change(draft, look);
  draft.isDragging = true;
}

export function undo(draft: Draft): void {
  const before = draft.undone.pop();
  if (!before) return;
  draft.redone.push(draft.look);
  draft.look = before;
}

export function redo(draft: Draft): void {
  const after = draft.redone.pop();
  if (!after) return;
  draft.undone.push(draft.look);
  draft.look = after;
}
