import { prefs, reducedMotion } from "../campaign/saves/preferences";
import { graphics } from "../kit/stage/webgl";
import { isWhole } from "../kit/whole";
import { TW } from "../tw";

declare module "../dice/tumble" {
  interface Dice3d {
    /** True while dice tumble. */
    busy?(): boolean;
  }
}

const COUNT = 55;
/** So long between two frames: without a graphics card each costs the whole window's pixels. */
const FRAME_MS = 100;
/** The steps a spark takes in that time. */
const STEPS = 3;
const SPRITE = 32;

interface Ember {
  x: number;
  y: number;
  radius: number;
  rise: number;
  drift: number;
  opacity: number;
  phase: number;
}

const newEmber = (width: number, y: number): Ember => ({
  x: Math.random() * width,
  y,
  radius: 0.4 + 1.8 * Math.random(),
  rise: 0.25 + 0.6 * Math.random(),
  drift: (Math.random() - 0.5) * 0.3,
  opacity: 0.3 + 0.6 * Math.random(),
  phase: 6.28 * Math.random(),
});

/** Painted once: a blur for each spark and frame would keep the processor busy. */
function glow(): HTMLCanvasElement {
  const sprite = document.createElement("canvas");
  sprite.width = SPRITE;
  sprite.height = SPRITE;
  const half = SPRITE / 2;
  const brush = sprite.getContext("2d")!;
  const light = brush.createRadialGradient(half, half, 0, half, half, half);
  light.addColorStop(0, "rgba(255,200,120,1)");
  light.addColorStop(0.25, "rgba(255,150,60,.85)");
  light.addColorStop(1, "rgba(255,120,40,0)");
  brush.fillStyle = light;
  brush.fillRect(0, 0, SPRITE, SPRITE);
  return sprite;
}

function move(ember: Ember): void {
  for (let step = 0; step < STEPS; step++) {
    ember.y -= 2 * ember.rise;
    ember.phase += 0.04;
    ember.x += 2 * ember.drift + 0.5 * Math.sin(ember.phase);
    ember.opacity -= 0.0018;
  }
}

const isGone = ({ y, opacity }: Ember): boolean => y < -10 || opacity <= 0;

const areOn = (): boolean => !document.hidden && prefs.get().embers && !reducedMotion();

/** They hold still while dice roll or a reply is written: the page has better things to draw. */
const mayMove = (): boolean => !TW.dice3d?.busy?.() && !TW.gm?.busy;

/** Sparks that drift up behind every screen. */
export function startEmbers(): void {
  const canvas = document.querySelector<HTMLCanvasElement>("#embers");
  const brush = canvas?.getContext("2d");
  if (!canvas || !brush) return;
  const fill = (): void => {
    canvas.width = innerWidth;
    canvas.height = innerHeight;
  };
  fill();
  const sprite = glow();
  const embers = Array.from({ length: COUNT }, () =>
    newEmber(canvas.width, Math.random() * canvas.height),
  );
  const clear = (): void => brush.clearRect(0, 0, canvas.width, canvas.height);

  const paint = (): void => {
    clear();
    for (const [index, ember] of embers.entries()) {
      move(ember);
      if (isGone(ember)) embers[index] = newEmber(canvas.width, canvas.height + 10);
      const { x, y, radius, opacity } = embers[index]!;
      const size = 7 * radius;
      brush.globalAlpha = Math.max(0, opacity);
      brush.drawImage(sprite, x - size / 2, y - size / 2, size, size);
    }
  };

  // A frame is asked for only when one is due, and none while the sparks are off.
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const next = (): void => {
    clearTimeout(waiting);
    waiting = undefined;
    if (!areOn()) clear();
    // Without a graphics card a moving picture keeps a third of the processor busy all evening.
    else if (isWhole() && graphics().isSoftware) paint();
    else waiting = setTimeout(() => requestAnimationFrame(frame), FRAME_MS);
  };
  const frame = (): void => {
    if (areOn() && mayMove()) paint();
    next();
  };
  window.addEventListener("resize", () => {
    fill();
    next();
  });
  document.addEventListener("visibilitychange", next);
  matchMedia("(prefers-reduced-motion: reduce)").addEventListener("change", next);
  prefs.onChange(next);
  next();
}
