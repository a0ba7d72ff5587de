import { PerspectiveCamera } from "three";
import { discard } from "../../kit/stage/renderer";
import { planThrow } from "../flight/plan";
import type { Kind } from "../solids/kinds";
import { dieMesh, type Look, liveDie, move } from "./live";
import { fitWindow, lay, makePlain, type Table, theTable } from "./table";
import { flying } from "./throw";

const SLOW_FRAME_MS = 12;

/** Until the graphics card has done its work, no time says anything. */
function finish({ renderer }: Table): void {
  const context = renderer.getContext();
  context.readPixels(0, 0, 1, 1, context.RGBA, context.UNSIGNED_BYTE, new Uint8Array(4));
}

const POLL_MS = 10;

/** Resolves when the graphics card is done; the page goes on meanwhile. */
async function finished({ renderer }: Table): Promise<void> {
  const context = renderer.getContext() as WebGL2RenderingContext;
  const fence = context.fenceSync(context.SYNC_GPU_COMMANDS_COMPLETE, 0);
  if (!fence) return;
  context.flush();
  while (context.clientWaitSync(fence, 0, 0) === context.TIMEOUT_EXPIRED) {
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
  }
  context.deleteSync(fence);
}

/** Draws a die that nobody sees; gives the time that it took, when that is asked for. */
function drawUnseen(kind: Kind, look: Look, isTimed = false): number {
  const table = theTable();
  const plan = planThrow([{ kind, label: 0 }], innerWidth / innerHeight);
  lay(table, plan);
  const die = liveDie(table, plan.flights[0]!, look, false);
  move(die, 9);
  const start = performance.now();
  table.renderer.render(table.scene, table.camera);
  if (isTimed) finish(table);
  const took = performance.now() - start;
  if (die.blot) discard(die.blot);
  table.dice.clear();
  table.renderer.render(table.scene, new PerspectiveCamera());
  return took;
}

async function drawOnce(kind: Kind, look: Look): Promise<void> {
  drawUnseen(kind, look);
  await finished(theTable());
}

/** What has been drawn once, by what it was made for. */
const drawn = new Set<string>();

const EVERY_KIND: readonly Kind[] = [20, 6, 8, 4, 10, 12, "tens", "units"];

/**
 * Everything that the first throw of these dice would wait for, in steps between which the page
 * can breathe. Each step gives way to a throw that has begun meanwhile.
 */
export function warmUp(look: Look, kinds = EVERY_KIND): (() => Promise<void>)[] {
  // The browser makes them beside the page; asked for by a first picture, they would hold it up.
  const shaders = async (): Promise<void> => {
    const table = theTable();
    const { renderer, scene, camera } = table;
    await renderer.compileAsync(dieMesh(table, 20, look), camera, scene);
  };
  const small = async (): Promise<void> => {
    const { renderer } = theTable();
    renderer.setPixelRatio(1);
    renderer.setSize(8, 8, false);
    drawUnseen(20, look);
    fitWindow(theTable());
    await finished(theTable());
  };
  const whole = async (): Promise<void> => {
    await drawOnce(20, look);
    if (flying() || theTable().isPlain || drawUnseen(20, look, true) <= SLOW_FRAME_MS) return;
    makePlain();
    await drawOnce(20, look);
  };
  const steps: [name: string, step: () => void | Promise<void>][] = [
    ["table", () => void theTable()],
    ["shaders", shaders],
    ["first", small],
    ["window", whole],
    ...[...new Set(kinds)].map((kind): [string, () => Promise<void>] => {
      return [[kind, look.set, look.font].join(), () => drawOnce(kind, look)];
    }),
  ];
  return steps
    .filter(([name]) => !drawn.has(name))
    .map(([name, step]) => async () => {
      if (flying()) return;
      await step();
      drawn.add(name);
    });
}
