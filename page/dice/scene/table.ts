import {
  CustomBlending,
  Group,
  Mesh,
  type MeshBasicMaterial,
  OneFactor,
  PerspectiveCamera,
  PlaneGeometry,
  PointLight,
  Scene,
  ShadowMaterial,
  SrcAlphaFactor,
  type Texture,
  Vector2,
  type WebGLRenderer,
  ZeroFactor,
} from "three";
import { type Flat, flat, softDisc } from "../../kit/stage/disc";
import { type Lights, lights, shineOn } from "../../kit/stage/lights";
import { pixelRatio } from "../../kit/stage/pixels";
import { makeRenderer } from "../../kit/stage/renderer";
import { studio } from "../../kit/stage/studio";
import { graphics } from "../../kit/stage/webgl";
import type { Places } from "../flight/places";
import { FIELD_OF_VIEW, VIEWER } from "../flight/view";
import { dropAll } from "./materials";

/** The table over the page: it can't be seen, only what lies on it and what that does to the light. */
export interface Table {
  canvas: HTMLCanvasElement;
  renderer: WebGLRenderer;
  scene: Scene;
  camera: PerspectiveCamera;
  lights: Lights;
  environment: Texture;
  dice: Group;
  /** Quiets the page's text behind the dice. */
  pool: Mesh<PlaneGeometry, MeshBasicMaterial>;
  /** Around a natural 20 or 1: on the table, and on the die. */
  halo: Mesh<PlaneGeometry, MeshBasicMaterial>;
  flash: PointLight;
  /** No shadow map, no lacquer: for devices that draw slowly. */
  isPlain: boolean;
  /** Lowered while frames come late. */
  sharpness: number;
}

const POOL_MARGIN = 6.5;
const HALO = 8;

function halo(map: Texture): Flat {
  const mesh = flat(map, 2, "#ffffff");
  mesh.scale.setScalar(HALO);
  // Light is added to the page behind the canvas, and covers nothing of it.
  Object.assign(mesh.material, {
    blending: CustomBlending,
    blendSrc: SrcAlphaFactor,
    blendDst: OneFactor,
    blendSrcAlpha: ZeroFactor,
    blendDstAlpha: OneFactor,
  });
  return mesh;
}

function ground(): Mesh {
  const material = new ShadowMaterial({ opacity: 0.6, depthWrite: false });
  const mesh = new Mesh(new PlaneGeometry(200, 200), material);
  mesh.rotation.x = -Math.PI / 2;
  mesh.receiveShadow = true;
  mesh.renderOrder = 1;
  return mesh;
}

let table: Table | undefined;
let disc: Texture;

/** Under a die where shadows are too dear. */
export const blot = (): Flat => flat(disc, 1);

/** Without smoothed edges, lying dice need pixels to spare. */
const PLAIN_STILL = 1.5;
/** In flight nobody sees the difference. */
const PLAIN_FLIGHT = 0.66;

/** Makes the picture as large as the window, with fewer pixels while the device is late. */
export function fitWindow({ renderer, camera, sharpness }: Table): void {
  draws(renderer, pixelRatio(innerWidth, innerHeight, devicePixelRatio) * sharpness);
  camera.aspect = innerWidth / innerHeight;
  camera.updateProjectionMatrix();
}

function draws(renderer: WebGLRenderer, ratio: number): void {
  const { x, y } = renderer.getSize(new Vector2());
  // Even the same size again would cost a new picture.
  if (x === innerWidth && y === innerHeight && renderer.getPixelRatio() === ratio) return;
  renderer.setPixelRatio(ratio);
  renderer.setSize(innerWidth, innerHeight, false);
}

/** Dice that lie are drawn once, as sharply as the device shows, however dear that is. */
export function drawStill({ renderer, scene, camera, isPlain }: Table): void {
  const ratio = isPlain ? Math.max(PLAIN_STILL, devicePixelRatio) : devicePixelRatio;
  draws(renderer, pixelRatio(innerWidth, innerHeight, ratio));
  renderer.render(scene, camera);
}

function make(isPlain: boolean): Table {
  const canvas = document.createElement("canvas");
  canvas.className = "dice3d idle";
  canvas.ariaHidden = "true";
  const renderer = makeRenderer(canvas, isPlain);
  document.body.append(canvas);
  const scene = new Scene();
  disc = softDisc();
  const lamps = lights();
  lamps.key.castShadow = !isPlain;
  const made: Table = {
    canvas,
    renderer,
    scene,
    lights: lamps,
    isPlain,
    sharpness: isPlain ? PLAIN_FLIGHT : 1,
    camera: new PerspectiveCamera(FIELD_OF_VIEW, 1, 0.1, 200),
    environment: studio(renderer),
    dice: new Group(),
    pool: flat(disc, 0),
    halo: halo(disc),
    flash: new PointLight("#ffd36b", 0, 4.5),
  };
  scene.add(...Object.values(lamps), lamps.key.target, made.dice, made.pool, made.halo, made.flash);
  if (!isPlain) scene.add(ground());
  fitWindow(made);
  canvas.addEventListener("webglcontextlost", clear);
  return made;
}

/** The table, built at the first use. Throws where no renderer can be made. */
export function theTable(): Table {
  table ??= make(graphics().isSoftware);
  return table;
}

/** Forgets the table: the next throw builds another, perhaps a plainer one. */
export function clear(): void {
  dropAll();
  table?.canvas.remove();
  table?.renderer.dispose();
  table = undefined;
}

export function makePlain(): void {
  clear();
  table = make(true);
}

addEventListener("resize", () => {
  if (!table) return;
  fitWindow(table);
  if (table.canvas.matches(".idle")) return;
  // A new size wipes the canvas, and dice that lie still are not drawn again.
  table.renderer.render(table.scene, table.camera);
});

/** Puts viewer, lamp and pool where the dice will lie. */
export function lay({ camera, lights: lamps, pool }: Table, places: Omit<Places, "places">): void {
  const { view, centre, width, depth } = places;
  camera.position.copy(VIEWER).multiplyScalar(view.distance);
  camera.lookAt(0, 0, 0);
  shineOn(lamps, centre);
  pool.position.copy(centre);
  pool.scale.set(width + 2 * POOL_MARGIN, depth + 2 * POOL_MARGIN, 1);
}
