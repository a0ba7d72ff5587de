import {
  Color,
  DoubleSide,
  Fog,
  Group,
  Mesh,
  MeshBasicMaterial,
  type PerspectiveCamera,
  RingGeometry,
  Scene,
  type WebGLRenderer,
} from "three";
import { type Flat, flat, softDisc } from "../../../kit/stage/disc";
import { type Lights, lights } from "../../../kit/stage/lights";
import { makeRenderer } from "../../../kit/stage/renderer";
import type { Fight } from "../fight";
import type { Bounds, View } from "../view";
import { makeCamera } from "./camera";
import { makeLines } from "./lines";
import { lanternAt } from "./mat";
import type { Miniature } from "./miniature";

interface Turn {
  spot: Group;
  ring: Mesh<RingGeometry, MeshBasicMaterial>;
  glow: Flat;
}

/** What stays for the life of the page: fights come and go on it. */
export interface Stage {
  canvas: HTMLCanvasElement;
  renderer: WebGLRenderer;
  scene: Scene;
  fog: Fog;
  camera: PerspectiveCamera;
  lights: Lights;
  lines: ReturnType<typeof makeLines>;
  /** Under whoever acts. */
  turn: Turn;
}

/** The fight on its stage, as it is shown now. */
export interface Table extends Stage {
  fight: Fight;
  minis: Map<string, Miniature>;
  /** Miniatures whose cards aren't printed yet. */
  bare: Miniature[];
  mat?: { key: string; group: Group };
  /** Where the camera is, and where it is going. */
  view: View;
  goal: View;
  /** The campaign whose fight it was turned to. */
  framed?: string;
  /** The player has chosen the view. */
  isChosen: boolean;
  /** Whose miniature the player holds. */
  held?: string;
  /** What the first picture needs is made in steps, between which the page can answer. */
  readiness: "none" | "coming" | "lit" | "shaded";
  /** The fight has changed since the last picture. */
  isStale: boolean;
  isInSight: boolean;
  /** Of the last picture. */
  size: string;
  wake(): void;
}

const NIGHT = new Color("#0b0806");

function turnRing(): Turn {
  const ink = new MeshBasicMaterial({ color: "#ffb35a", transparent: true, side: DoubleSide });
  ink.depthWrite = false;
  const ring = new Mesh(new RingGeometry(0.55, 0.72, 48), ink);
  ring.rotation.x = -Math.PI / 2;
  const glow = flat(softDisc(), 1, "#ff8a3a");
  glow.scale.setScalar(3.4);
  const spot = new Group().add(glow, ring);
  spot.scale.setScalar(1.3);
  return { spot, ring, glow };
}

/** Throws where no renderer can be made. */
export function makeStage(): Stage {
  const canvas = document.createElement("canvas");
  canvas.className = "tt-canvas";
  const renderer = makeRenderer(canvas, false);
  // Shadows fall anew when somebody moves, not when the fire flickers.
  renderer.shadowMap.autoUpdate = false;
  const scene = new Scene();
  const fog = new Fog(NIGHT);
  Object.assign(scene, { background: NIGHT, fog });
  const lamps = lights();
  lamps.sky.intensity = 1.5;
  lamps.key.intensity = 6.5;
  lamps.key.shadow.mapSize.set(2048, 2048);
  const [lines, turn] = [makeLines(), turnRing()];
  scene.add(...Object.values(lamps), lamps.key.target, lines, turn.spot);
  return { canvas, renderer, scene, fog, camera: makeCamera(), lights: lamps, lines, turn };
}

/** The lamp and the fire stand beside the mat, however large it is. */
export function light({ lights: { key, rim } }: Stage, bounds: Bounds): void {
  const { x0, x1, y0, y1 } = bounds;
  const [x, z] = [(x0 + x1) / 2, (y0 + y1) / 2];
  const reach = Math.hypot(x1 - x0 + 1, y1 - y0 + 1) / 2 + 1;
  key.target.position.set(x, 0, z);
  key.position.set(x - 0.8 * reach, 1.5 * reach, z + 0.6 * reach);
  const { camera } = key.shadow;
  Object.assign(camera, { left: -reach, right: reach, top: reach, bottom: -reach });
  camera.far = 4 * reach;
  camera.updateProjectionMatrix();
  rim.position.copy(lanternAt(bounds)).setY(2.6);
}

/** What lies far behind the fight is lost in the dark. */
export function darken({ fog }: Stage, { dist }: View): void {
  fog.near = Math.max(26, 1.3 * dist);
  fog.far = Math.max(60, 3 * dist);
}
