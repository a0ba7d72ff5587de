/*
 * Builds the table under a fight and takes it away again: a wooden board, the mat with the ground
 * of the place, the grid of squares and a lantern. All parts are laid out from the same bounds,
 * which count whole squares, both ends included. The caller owns the group and must hand it back
 * for removal, since shapes, surfaces and pictures are made anew for every mat.
 */
import {
  BoxGeometry,
  BufferGeometry,
  CanvasTexture,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  LineBasicMaterial,
  LineSegments,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  RepeatWrapping,
  SRGBColorSpace,
  type Texture,
  TextureLoader,
  Vector3,
} from "three";
import { groundCanvas } from "../art/ground";
import { paintedMat } from "../art/keys";
import type { Bounds } from "../view";

/** A painted mat shows so many squares each way, and begins again. */
const PAINTED_SQUARES = 25;

export function sharp<Picture extends Texture>(picture: Picture): Picture {
  picture.colorSpace = SRGBColorSpace;
  // Keeps the picture from blurring where the mat is seen at a flat angle.
  picture.anisotropy = 8;
  return picture;
}

function ground(place: string, across: number, along: number, onLoad: () => void): Texture {
  const painted = paintedMat(place);
  if (!painted) return sharp(new CanvasTexture(groundCanvas(place, across, along)));
  // The texture is returned before its picture has arrived; onLoad tells when it can be drawn. A
  // canvas is ready at once, so onLoad is not called for it.
  const picture = sharp(new TextureLoader().load(painted, onLoad));
  picture.wrapS = RepeatWrapping;
  picture.wrapT = RepeatWrapping;
  // A mat 50 squares across shows the painting twice.
  picture.repeat.set(across / PAINTED_SQUARES, along / PAINTED_SQUARES);
  return picture;
}

function grid({ x0, x1, y0, y1 }: Bounds): LineSegments {
  const points: number[] = [];
  // Squares are centred on whole numbers, so their edges lie at the halves. From −7 to 7 there are
  // 15 squares and 16 lines, from −7.5 to 7.5; hence the one step past x1.
  for (let x = x0; x <= x1 + 1; x++) points.push(x - 0.5, 0, y0 - 0.5, x - 0.5, 0, y1 + 0.5);
  for (let y = y0; y <= y1 + 1; y++) points.push(x0 - 0.5, 0, y - 0.5, x1 + 0.5, 0, y - 0.5);
  const lines = new BufferGeometry();
  lines.setAttribute("position", new Float32BufferAttribute(points, 3));
  const ink = new LineBasicMaterial({ color: "#000000", transparent: true, opacity: 0.32 });
  const mesh = new LineSegments(lines, ink);
  mesh.position.y = 0.01;
  return mesh;
}

/** Beside the mat, where its light comes from. */
export const lanternAt = ({ x1, y0, y1 }: Bounds): Vector3 =>
  new Vector3(x1 + 1.25, 0, y0 + 0.4 * (y1 - y0));

function lantern(): Group {
  const iron = new MeshStandardMaterial({ color: "#2b211b", roughness: 0.5, metalness: 0.6 });
  const glass = new MeshStandardMaterial({ color: "#ffb35a", emissive: "#ff9a3c" });
  glass.emissiveIntensity = 1.1;
  // The heights are those of the middles, chosen so that the parts stand on each other: 0 to 0.14,
  // 0.14 to 0.86, 0.86 to 1.16.
  const parts = [
    [new CylinderGeometry(0.42, 0.48, 0.14, 6), iron, 0.07],
    [new CylinderGeometry(0.3, 0.34, 0.72, 6), glass, 0.5],
    [new CylinderGeometry(0.08, 0.46, 0.3, 6), iron, 1.01],
  ] as const;
  const group = new Group();
  for (const [shape, surface, height] of parts) {
    const part = new Mesh(shape, surface);
    part.position.y = height;
    group.add(part);
  }
  return group;
}

/** The table with its mat: the ground of the place, and the squares on it. */
export function makeMat(place: string, bounds: Bounds, onLoad: () => void): Group {
  const { x0, x1, y0, y1 } = bounds;
  const [across, along] = [x1 - x0 + 1, y1 - y0 + 1];
  const picture = ground(place, across, along, onLoad);
  const cloth = new MeshStandardMaterial({ map: picture, bumpMap: picture, roughness: 0.92 });
  cloth.bumpScale = 1.6;
  const mat = new Mesh(new PlaneGeometry(across, along), cloth);
  // A plane is made upright; this lays it down with its face upward.
  mat.rotation.x = -Math.PI / 2;
  const boards = sharp(new CanvasTexture(groundCanvas("tavern", 18, 18)));
  const wood = new MeshStandardMaterial({ map: boards, color: "#7d6a5e", roughness: 0.9 });
  // The wood reaches 1.5 past the mat on every side, which leaves room for the lantern.
  const table = new Mesh(new BoxGeometry(across + 3, 0.6, along + 3), wood);
  // Its top is at −0.01, just below the mat at 0.
  table.position.y = -0.31;
  for (const part of [mat, table]) {
    part.position.x = (x0 + x1) / 2;
    part.position.z = (y0 + y1) / 2;
    part.receiveShadow = true;
  }
  const lamp = lantern();
  lamp.position.copy(lanternAt(bounds));
  return new Group().add(table, mat, grid(bounds), lamp);
}

/** With a mat go its shapes, its surfaces and their picture. */
export function removeMat(group: Group): void {
  group.removeFromParent();
  group.traverse((part) => {
    if (!(part instanceof Mesh || part instanceof LineSegments)) return;
    part.geometry.dispose();
    // The mat's bump map is this same texture, so freeing it once is enough.
    part.material.map?.dispose();
    part.material.dispose();
  });
}
