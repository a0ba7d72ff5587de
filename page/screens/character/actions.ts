/*
 * Maps the sheet's data-act names to what a press does: most hand on to the rest, hit point,
 * feature or editing code, and a few small toggles change the character here. Hook values arrive
 * as text, so places and steps are turned into numbers on the way. The toggles read the current
 * state before they commit, so that the label and the written change agree.
 */
import { literally } from "../../basics/texts";
import { endConditions } from "../../campaign/figures/conditions";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { ClickTable } from "../../kit/delegate";
import { deathSave } from "../play/death-saves";
import { defeat, raise } from "../play/fallen";
import { featureUse } from "../play/features";
import { conditionNote, exhaustion, hp } from "../play/hit-points";
import { levelUp } from "../play/level-up";
import { longRest, shortRest } from "../play/rests";
import { addAttack, addFeature, editAttack, editCharacter, editFeature } from "./editing";

/** Death ends by more than a press, and who is stable stays so until healed or hurt. */
function toggleCondition(name: string): void {
  if (name === "Dead") {
    raise();
    return;
  }
  const isHeld = get().character.conditions.includes(name);
  const change = ({ character }: ReturnType<typeof get>): void => {
    // Anchored at both ends, the pattern matches the whole name and not a longer one that contains
    // it.
    if (isHeld) endConditions(character, new RegExp(`^${literally(name)}$`));
    else character.conditions.push(name);
  };
  commit(isHeld ? `Cleared ${name}` : `Now ${name}`, change, { silent: true });
}

function toggleInspiration(): void {
  const has = !!get().character.inspiration;
  commit(has ? "Inspiration removed" : "Inspiration gained", ({ character }) => {
    character.inspiration = !has;
  });
}

function toggleTravels(): void {
  const { name, keepHere } = get().character;
  // Worded for the state after the press: a hero kept here until now gets the travel label.
  const label = keepHere ? "can travel to other campaigns" : "is kept in this campaign";
  commit(`${name} ${label}`, ({ character }) => {
    if (keepHere) delete character.keepHere;
    else character.keepHere = true;
  });
}

/** Sets a success or failure by hand: a press on a full one empties it and those after it. */
function markSave(kind: "ok" | "fail", place: number): void {
  commit(
    "Death save",
    ({ character: { deathSaves } }) => {
      // Places count from 0. With two marked, a press on place 2 gives 3, on place 1 leaves 1, and
      // on place 0 clears the row.
      deathSaves[kind] = place < deathSaves[kind] ? place : place + 1;
    },
    { silent: true },
  );
}

export const sheetClicks: ClickTable = {
  levelUp: () => levelUp(),
  short: () => shortRest(),
  long: () => longRest(),
  edit: editCharacter,
  dmg: () => hp("damage"),
  heal: () => hp("heal"),
  temp: () => hp("temp"),
  ds: ({ kind, k }) => markSave(kind === "fail" ? "fail" : "ok", Number(k)),
  rollds: () => deathSave(),
  defeat: () => defeat(),
  cond: ({ name = "" }) => toggleCondition(name),
  condNote: ({ name = "" }) => conditionNote(name),
  exh: ({ step }) => exhaustion(Number(step) < 0 ? -1 : 1),
  insp: toggleInspiration,
  keepHere: toggleTravels,
  addAtk: addAttack,
  editAtk: ({ i }) => editAttack(Number(i)),
  addFeat: addFeature,
  editFeat: ({ i }) => editFeature(Number(i)),
  // One press moves one use, whichever pip is hit. With 3 of 5 left, pips 0 to 2 pass -1 and pips
  // 3 and 4 pass 1.
  pip: ({ i, k }) => {
    const left = Number(get().features[Number(i)]?.usesLeft);
    featureUse(Number(i), Number(k) < left ? -1 : 1);
  },
};
