import type { Point } from "../../rules/map/space";
import { type Camera, onScreen, scaleOf, zoomed } from "./camera";
import { currentStage, look, remeasure } from "./stage";

/** One step of a wheel. */
const STEP = 1.18;
/** A finger that moves less than this only taps. */
const TAP = 5;

interface Pan {
  from: Point;
  camera: Camera;
}

interface Pinch {
  apart: number;
  zoom: number;
}

const camera = (): Camera | undefined => {
  const stage = currentStage();
  return stage?.cameras[stage.key];
};

const distance = ([one, other]: readonly Point[]): number =>
  Math.hypot(one!.x - other!.x, one!.y - other!.y);

const wired = new WeakSet<HTMLElement>();

/** Dragging, the wheel and two fingers on the sheet. The sheet stays the same through redraws. */
export function listenOn(sheet: HTMLElement): void {
  if (wired.has(sheet)) return;
  wired.add(sheet);
  const fingers = new Map<number, Point>();
  let pan: Pan | undefined;
  let pinch: Pinch | undefined;
  let moved = false;

  const pointOf = ({ clientX, clientY }: MouseEvent): Point => {
    const { left, top } = sheet.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  };

  sheet.addEventListener(
    "wheel",
    (event) => {
      const [stage, now] = [currentStage(), camera()];
      if (!stage || !now || !event.deltaY) return;
      event.preventDefault();
      // A touchpad sends many small steps where a wheel sends one.
      const part = event.deltaMode ? 1 : Math.min(1, Math.abs(event.deltaY) / 100);
      const factor = STEP ** (event.deltaY < 0 ? part : -part);
      look(zoomed(now, factor, stage.frame, pointOf(event)));
    },
    { passive: false },
  );

  sheet.addEventListener("pointerdown", (event) => {
    const now = camera();
    if (!now || event.button > 0) return;
    fingers.set(event.pointerId, pointOf(event));
    moved = false;
    pan = fingers.size === 1 ? { from: pointOf(event), camera: now } : undefined;
    pinch =
      fingers.size === 2
        ? { apart: Math.max(1, distance([...fingers.values()])), zoom: now.z }
        : undefined;
  });

  sheet.addEventListener("pointermove", (event) => {
    const [stage, now] = [currentStage(), camera()];
    if (!stage || !now || !fingers.has(event.pointerId)) return;
    const point = pointOf(event);
    fingers.set(event.pointerId, point);
    if (pinch && fingers.size === 2) {
      moved = true;
      look({ ...now, z: (pinch.zoom * distance([...fingers.values()])) / pinch.apart });
    } else if (pan) {
      const [dx, dy] = [point.x - pan.from.x, point.y - pan.from.y];
      if (!moved && Math.hypot(dx, dy) < TAP) return;
      if (!moved) hold(event);
      moved = true;
      const scale = scaleOf(stage.frame) * pan.camera.z;
      look({ ...pan.camera, x: pan.camera.x - dx / scale, y: pan.camera.y - dy / scale });
    }
  });

  /** From here on a drag goes on outside the sheet. A tap must stay with its marker. */
  const hold = ({ pointerId }: PointerEvent): void => {
    try {
      sheet.setPointerCapture(pointerId);
    } catch {
      // The finger was lifted meanwhile.
    }
  };

  const release = ({ pointerId }: PointerEvent): void => {
    fingers.delete(pointerId);
    pinch = undefined;
    if (!fingers.size) pan = undefined;
  };
  sheet.addEventListener("pointerup", release);
  sheet.addEventListener("pointercancel", release);

  // What ends a drag is no pick.
  sheet.addEventListener(
    "click",
    (event) => {
      if (moved && event.detail) event.stopPropagation();
      moved = false;
    },
    true,
  );

  sheet.addEventListener("focusin", ({ target }) => {
    if (target instanceof HTMLElement && target.matches(".marker:focus-visible")) reveal(target);
  });

  new ResizeObserver(remeasure).observe(sheet);
  void document.fonts.ready.then(remeasure);
}

/** Who walks from marker to marker with the keyboard sees where they are. */
function reveal({ dataset: { id = "" } }: HTMLElement): void {
  const [stage, now] = [currentStage(), camera()];
  const place = stage?.page.positions.get(id);
  if (!stage || !now || !place) return;
  const { width, height } = stage.frame;
  const { x, y } = onScreen(place, now, stage.frame);
  if (x < 40 || y < 40 || x > width - 40 || y > height - 40) look({ ...now, ...place });
}
