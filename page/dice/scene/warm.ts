import { PerspectiveCamera } from "three";
import { discard } from "../../kit/stage/renderer";
import { planThrow } from "../flight/plan";
import type { Kind } from "../solids/kinds";
import { type Look, liveDie, move } from "./live";
import { fitWindow, lay, makePlain, type Table, theTable } from "./table";
import { flying } from "./throw";

const SLOW_FRAME_MS = 12;

/** Until the graphics card has done its work, no time says anything. */
function finish({ renderer }: Table): void {
  const context = renderer.getContext();
  context.readPixels(0, 0, 1, 1, context.RGBA, context.UNSIGNED_BYTE, new Uint8Array(4));
}

function drawOnce(kind: Kind, look: Look): number {
  const table = theTable();
  const plan = planThrow([{ kind, label: 0 }], innerWidth / innerHeight);
  lay(table, plan);
  const die = liveDie(table, plan.flights[0]!, look, false);
  move(die, 9);
  table.renderer.render(table.scene, table.camera);
  finish(table);
  const start = performance.now();
  table.renderer.render(table.scene, table.camera);
  finish(table);
  const took = performance.now() - start;
  if (die.blot) discard(die.blot);
  table.dice.clear();
  table.renderer.render(table.scene, new PerspectiveCamera());
  return took;
}

/**
 * Everything that the first throw would wait for, in steps between which the page can breathe.
 * Each step gives way to a throw that has begun meanwhile.
 */
export function warmUp(look: Look): (() => void)[] {
  const small = (): void => {
    const { renderer } = theTable();
    renderer.setPixelRatio(1);
    renderer.setSize(8, 8, false);
    drawOnce(20, look);
    fitWindow(theTable());
  };
  const whole = (): void => {
    const isSlow = drawOnce(20, look) > SLOW_FRAME_MS;
    if (!isSlow || theTable().isPlain) return;
    makePlain();
    drawOnce(20, look);
  };
  const others = [6, 8, 4, 10, 12, "tens", "units"] as const satisfies readonly Kind[];
  const steps = [
    () => void theTable(),
    small,
    whole,
    ...others.map((kind) => () => drawOnce(kind, look)),
  ];
  return steps.map((step) => () => {
    if (!flying()) step();
  });
}
