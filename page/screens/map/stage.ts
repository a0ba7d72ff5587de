import { reducedMotion } from "../../campaign/saves/preferences";
import type { MapPage } from "../../rules/map/page";
import { type Camera, type Frame, held, onScreen, opening, scaleOf } from "./camera";
import { type Box, type Mark, placeNames } from "./labels";
import { showLand } from "./land";

/** The sheet on the page, and what is laid on it. */
export interface Stage {
  sheet: HTMLElement;
  page: MapPage;
  /** The camera's key: another page of the map has a camera of its own. */
  key: string;
  cameras: Record<string, Camera>;
  frame: Frame;
  markers: readonly HTMLElement[];
  /** How large each marker's name is. */
  sizes: readonly Frame[];
  /** What stands over the land, where no name may go. */
  taken: readonly Box[];
}

let stage: Stage | undefined;
let drawing = 0;
let naming: ReturnType<typeof setTimeout> | undefined;

/** The stage while its sheet is on the page. */
export const currentStage = (): Stage | undefined => (stage?.sheet.isConnected ? stage : undefined);

const frameOf = ({ clientWidth, clientHeight }: HTMLElement): Frame => ({
  width: clientWidth,
  height: clientHeight,
});

/** Lays a page of the map on the sheet that the screen has drawn. */
export function layOut(
  sheet: HTMLElement,
  page: MapPage,
  key: string,
  cameras: Record<string, Camera>,
): void {
  const before = stage?.sheet === sheet ? stage : undefined;
  const frame = before?.frame ?? frameOf(sheet);
  stage = {
    sheet,
    page,
    key,
    cameras,
    frame,
    markers: markersIn(sheet, page),
    sizes: [],
    taken: [],
  };
  // First of all: the drawing has taken the camera's marks off the page, and to measure without
  // them would move every marker twice.
  if (cameras[key]) setCamera(stage, cameras[key]);
  measure(stage);
  drawAll(stage);
  showLand(sheet, page, before?.key === key);
}

/** The markers in the order in which they choose room: the party and the picked one first. */
function markersIn(sheet: HTMLElement, { here, picked }: MapPage): HTMLElement[] {
  const all = [...sheet.querySelectorAll<HTMLElement>(".marker")];
  const isFirst = ({ dataset: { id } }: HTMLElement): boolean =>
    id === here?.id || id === picked?.id;
  return [...all.filter(isFirst), ...all.filter((one) => !isFirst(one))];
}

/** Once after each drawing: a camera that moves must not make the browser lay out the page. */
function measure(at: Stage): void {
  at.frame = frameOf(at.sheet);
  at.sizes = at.markers.map((marker) => {
    const { offsetWidth, offsetHeight } = marker.querySelector<HTMLElement>(".name")!;
    return { width: offsetWidth, height: offsetHeight };
  });
  const { left, top } = at.sheet.getBoundingClientRect();
  at.taken = [...at.sheet.querySelectorAll("[data-clear] > *, [data-clear]")].flatMap((element) => {
    const box = element.getBoundingClientRect();
    if (!box.width || !box.height) return [];
    return {
      left: box.left - left,
      right: box.right - left,
      top: box.top - top,
      bottom: box.bottom - top,
    };
  });
}

/** When the window has another size, or the letters have come. */
export function remeasure(): void {
  const at = currentStage();
  if (!at) return;
  measure(at);
  drawAll(at);
}

function drawAll(at: Stage): void {
  const { cameras, key, frame, page } = at;
  const { positions, open, here } = page;
  // A window that isn't shown has no size, and a camera opened for it would see nothing.
  if (!frame.width) return;
  cameras[key] ??= opening(positions, frame, !!open, here && positions.get(here.id));
  setCamera(at, cameras[key]);
  setNames(at);
}

/** Moves the camera, within its limits. */
export function look(camera: Camera): void {
  const at = currentStage();
  if (!at) return;
  at.cameras[at.key] = held(camera, at.frame);
  drawSoon();
}

const GLIDE_MS = 260;
const NAMES_MS = 90;

/** Moves there by itself, so that the eye can follow. */
export function glide(to: Camera): void {
  const at = currentStage();
  if (!at) return;
  const from = at.cameras[at.key]!;
  const target = held(to, at.frame);
  if (reducedMotion()) {
    look(target);
    return;
  }
  const begun = performance.now();
  let moved = from;
  const step = (now: number): void => {
    const last = at.cameras[at.key];
    // The player took hold of the land, or opened another page.
    if (currentStage()?.key !== at.key || last !== moved) return;
    const part = Math.min(1, Math.max(0, (now - begun) / GLIDE_MS));
    const eased = 1 - (1 - part) ** 3;
    const between = (one: number, other: number): number => one + (other - one) * eased;
    moved = {
      x: between(from.x, target.x),
      y: between(from.y, target.y),
      z: between(from.z, target.z),
    };
    at.cameras[at.key] = moved;
    drawNow();
    if (part < 1) requestAnimationFrame(step);
  };
  requestAnimationFrame(step);
}

export function drawSoon(): void {
  drawing ||= requestAnimationFrame(drawNow);
}

function drawNow(): void {
  cancelAnimationFrame(drawing);
  drawing = 0;
  const at = currentStage();
  if (!at?.frame.width) return;
  const isZoomed = setCamera(at, at.cameras[at.key]!);
  clearTimeout(naming);
  if (isZoomed) setNames(at);
  // While the land is dragged, names that come and go would be painted anew in every frame.
  else naming = setTimeout(() => stage === at && setNames(at), NAMES_MS);
}

const UNIT = "--map-unit";

/** Moves the land and the markers, each as one; only a zoom touches what lies in them. */
function setCamera({ sheet, frame }: Stage, wanted: Camera): boolean {
  const camera = held(wanted, frame);
  const { x, y } = onScreen({ x: 0, y: 0 }, camera, frame);
  for (const { style } of sheet.querySelectorAll<HTMLElement>("[data-moves]")) {
    style.translate = `${x.toFixed(1)}px ${y.toFixed(1)}px`;
  }
  const unit = `${(scaleOf(frame) * camera.z).toFixed(4)}px`;
  // On the main view, where a redraw leaves it: a unit that came and went would move each marker.
  const { style } = sheet.closest<HTMLElement>("#view") ?? sheet;
  if (style.getPropertyValue(UNIT) === unit) return false;
  style.setProperty(UNIT, unit);
  return true;
}

function setNames({ markers, page, frame, taken, sizes, cameras, key }: Stage): void {
  const camera = held(cameras[key]!, frame);
  const marks = markers.map(({ dataset: { id } }, index): Mark => {
    const isFirst = id === page.here?.id || id === page.picked?.id;
    return { ...onScreen(page.positions.get(id!)!, camera, frame), ...sizes[index]!, isFirst };
  });
  for (const [index, { name, slide, isDot }] of placeNames(marks, taken, frame).entries()) {
    const marker = markers[index]!;
    const place = isDot ? "dot" : name;
    if (marker.dataset.name !== place) marker.dataset.name = place;
    const shift = slide ? `${slide}px` : "";
    if (marker.style.getPropertyValue("--slide") !== shift) {
      marker.style.setProperty("--slide", shift);
    }
  }
}
