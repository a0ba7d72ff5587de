import { Mesh, type Texture } from "three";
import { report } from "../../../basics/report";
import { reducedMotion } from "../../../campaign/saves/preferences";
import { pixelRatio } from "../../../kit/stage/pixels";
import { graphics } from "../../../kit/stage/webgl";
import type { Fight, Fighter } from "../fight";
import { boundsOf, FIRST_VIEW, LOOKS, type Look, type View } from "../view";
import { framed, place, sees } from "./camera";
import { drawLines } from "./lines";
import { makeMat, removeMat } from "./mat";
import { face } from "./miniature";
import { advance } from "./motion";
import { type Next, painter } from "./painter";
import { printNext, stand } from "./party";
import { type Answers, handle } from "./pointers";
import { darken, light, makeStage, type Table } from "./stage";

function layMat(on: Table): void {
  const bounds = boundsOf(on.fight.fighters.map(({ at }) => at));
  const key = JSON.stringify([on.fight.place, bounds]);
  if (key === on.mat?.key) return;
  if (on.mat) removeMat(on.mat.group);
  on.mat = { key, group: makeMat(on.fight.place, bounds, on.wake) };
  on.scene.add(on.mat.group);
  light(on, bounds);
}

/** For less, the camera doesn't stir. */
const CLOSER = 0.8;

const whole = ({ goal, fight, camera }: Table): View => {
  const squares = fight.fighters.map(({ at }) => at);
  return framed(goal, boundsOf(squares), squares, camera.aspect);
};

/**
 * Another campaign's fight is looked at anew. A view that the player chose stays while it shows
 * anybody; until then, everybody is in the picture, and from no farther than that takes.
 */
function aim(on: Table): void {
  const isNew = on.framed !== on.fight.campaign;
  if (isNew) on.isChosen = false;
  place(on.camera, on.goal);
  const isSeen = ({ at }: Fighter): boolean => sees(on.camera, at);
  const { fighters } = on.fight;
  const next = whole(on);
  const isGood = on.isChosen
    ? fighters.some(isSeen)
    : fighters.every(isSeen) && next.dist > CLOSER * on.goal.dist;
  if (isGood && !isNew) return;
  on.goal = next;
  if (isNew) on.view = next;
  on.framed = on.fight.campaign;
}

function update(on: Table): void {
  on.isStale = false;
  layMat(on);
  stand(on);
  drawLines(on.lines, on.fight);
  aim(on);
}

/** The fire flickers, and the ring around whoever acts breathes. */
function glimmer({ lights: { rim }, turn: { ring, glow } }: Table, now: number): void {
  rim.intensity = 70 * (0.85 + 0.08 * Math.sin(now / 130) + 0.05 * Math.sin(now / 47));
  const breath = Math.sin(now / 220);
  ring.material.opacity = 0.55 + 0.35 * breath;
  glow.material.opacity = 0.5 + 0.2 * breath;
}

/** The picture gets the size of its place; whoever was in it before must not fall out. */
function resize(on: Table): void {
  const { canvas, renderer, camera } = on;
  const { clientWidth: width, clientHeight: height } = canvas;
  const sharpness = graphics().isSoftware ? 1 : devicePixelRatio;
  const size = `${width} ${height} ${sharpness}`;
  if (size === on.size || !width || !height) return;
  on.size = size;
  renderer.setPixelRatio(pixelRatio(width, height, sharpness));
  renderer.setSize(width, height, false);
  camera.aspect = width / height;
  on.isStale = true;
}

const breath = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve));

/**
 * Drawn at once, the first picture would hold up the page: the browser makes the shaders beside
 * it, and the large pictures go to the graphics card one by one.
 */
async function getReady(on: Table): Promise<void> {
  on.readiness = "coming";
  const { renderer, scene, camera } = on;
  await renderer.compileAsync(scene, camera);
  const pictures = new Set<Texture>();
  scene.traverse((part) => {
    const surfaces = part instanceof Mesh ? [part.material].flat() : [];
    for (const { map } of surfaces) if (map) pictures.add(map);
  });
  for (const picture of pictures) {
    await breath();
    renderer.initTexture(picture);
  }
  on.readiness = "lit";
  on.wake();
}

function paint(on: Table, now: number, isWoken: boolean): Next {
  if (!on.canvas.isConnected || !on.isInSight) return "never";
  const isCalm = reducedMotion();
  resize(on);
  if (on.isStale) update(on);
  printNext(on);
  if (on.readiness === "none") getReady(on).catch(report);
  if (on.readiness === "coming") return "never";
  const isMoving = advance(on, isCalm);
  place(on.camera, on.view);
  darken(on, on.view);
  for (const mini of on.minis.values()) face(mini, on.camera);
  const acting = on.minis.get(on.fight.acting ?? "");
  on.turn.spot.visible = !!acting;
  if (acting) on.turn.spot.position.copy(acting.figure.position).setY(0.03);
  const isAlive = !!acting && !isCalm && !graphics().isSoftware;
  glimmer(on, isAlive ? now : 0);
  // The fire alone moves no shadow, and the first picture doesn't wait for them.
  const isFirst = on.readiness === "lit";
  on.readiness = "shaded";
  on.renderer.shadowMap.needsUpdate = isWoken && !isFirst;
  on.renderer.render(on.scene, on.camera);
  if (on.bare.length || isMoving || isFirst) return "now";
  return isAlive ? "later" : "never";
}

function make(fight: Fight, answers: Answers): Table {
  const on: Table = {
    ...makeStage(),
    fight,
    minis: new Map(),
    bare: [],
    view: FIRST_VIEW,
    goal: FIRST_VIEW,
    isChosen: false,
    isStale: true,
    isInSight: true,
    size: "",
    readiness: "none",
    wake: painter((now, isWoken) => paint(on, now, isWoken)),
  };
  const again = (): void => {
    on.isStale = true;
    on.wake();
  };
  handle(on, answers);
  new ResizeObserver(on.wake).observe(on.canvas);
  new IntersectionObserver(([entry]) => {
    on.isInSight = entry!.isIntersecting;
    on.wake();
  }).observe(on.canvas);
  on.canvas.addEventListener("webglcontextrestored", again);
  return on;
}

let table: Table | undefined;

/** Shows a fight in the place of a canvas. Throws where no renderer can be made. */
export function show(place: HTMLCanvasElement, fight: Fight, answers: Answers): void {
  table ??= make(fight, answers);
  if (place !== table.canvas) place.replaceWith(table.canvas);
  table.fight = fight;
  table.isStale = true;
  table.wake();
}

/** One step of the buttons on the picture; from above, everybody is seen. */
export function look(word: Look): void {
  if (!table) return;
  table.goal = LOOKS[word](table.goal);
  if (word === "top") table.goal = whole(table);
  table.isChosen = word !== "top";
  table.wake();
}

/** Where the table shows somebody, in pixels of the page: for tests. */
export function placeOf(id: string): { x: number; y: number } | undefined {
  const mini = table?.minis.get(id);
  if (!table || !mini) return undefined;
  const { left, top, width, height } = table.canvas.getBoundingClientRect();
  const { x, y } = mini.figure.position.clone().setY(0.1).project(table.camera);
  return { x: left + ((x + 1) / 2) * width, y: top + ((1 - y) / 2) * height };
}
