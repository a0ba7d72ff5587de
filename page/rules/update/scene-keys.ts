/*
 * Applies what the Game Master says of the scene to the campaign's meta record, field by field in
 * the order sent. Clock fields are passed over, the app's own fields are answered with a warning,
 * and the rest is stored as told. Afterwards the old and new places are compared, to clear what
 * belonged to the former scene and to note the location on the map.
 */
import { has } from "../../basics/data";
import { html } from "../../basics/markup";
import { round } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { toGp } from "../../campaign/figures/money";
import type { HeroView } from "../../campaign/record";
import { recordOf } from "../keys/entries";
import type { UpdateKey, UpdateLog } from "../keys/table";
import { noteLocation } from "../world/arrival";
import { splitLocation } from "../world/whereabouts";

/** The engine has moved the clock by them before any key is applied. */
const CLOCK = ["day", "time"];
const OWN = ["appliedUpdates", "sessionMark", "savedAt", "openingGold"];

const placeOf = ({ meta }: HeroView): string => splitLocation(meta.location).place;

function setScene(state: HeroView, value: unknown, log: UpdateLog): void {
  const scene = recordOf('"meta"', value);
  // Taken before the loop, which overwrites the location; read later, it would equal the new place
  // and no move would be seen.
  const before = placeOf(state);
  for (const [key, said] of Object.entries(scene)) {
    if (CLOCK.includes(key)) continue;
    if (OWN.includes(key)) {
      log.warn(html`Ignored meta.${key} — the app manages that itself`);
    } else if (key === "goldCarried") {
      // A purse can't go below empty: -5 is stored as 0.
      state.meta.goldCarried = Math.max(0, round(toGp(said)));
      log.op(html`Carried gold set to <b>${state.meta.goldCarried} gp</b>`);
    } else {
      Object.assign(state.meta, { [key]: said });
      log.op(html`Campaign ${key} updated`);
    }
  }
  // What went on at one place isn't going on at the next.
  const hasMoved = !sameName(before, placeOf(state));
  // A situation sent in the same block describes the new place, so it stays.
  if (hasMoved && !has(scene, "situation")) state.meta.situation = "";
  // What was to be done next belongs to the situation before.
  if ((hasMoved || has(scene, "situation")) && !has(scene, "nextAction")) {
    state.meta.nextAction = "";
  }
  // Asked whenever a location is told, even an unchanged one; a line is logged only when a place
  // comes back.
  const place = has(scene, "location") && noteLocation(state);
  if (place) log.op(html`New place on the map: <b>${place.name}</b>`);
}

export const sceneKeys: readonly UpdateKey[] = [
  { key: "time", taught: '{"advanceMinutes": minutes}' },
  {
    key: "meta",
    taught: '{"location", "situation", "nextAction", "threats"}',
    apply: setScene,
  },
];
