import {
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type PerspectiveCamera,
  Shape,
  type Texture,
  TorusGeometry,
  type Vector3,
} from "three";
import { isFoe } from "../../../campaign/figures/combatants";
import { type Flat, flat, softDisc } from "../../../kit/stage/disc";
import { type Fighter, SIDE } from "../fight";
import { leanOf, viewerFrom } from "./camera";

/** A base with somebody's card on it. */
export interface Miniature {
  id: string;
  /** Whose picture it has: another name needs another. */
  name: string;
  figure: Group;
  pivot: Group;
  card: Mesh<ExtrudeGeometry, MeshStandardMaterial[]>;
  base: Mesh;
  rim: Mesh<TorusGeometry, MeshStandardMaterial>;
  isDown: boolean;
  /** Where it belongs, and perhaps is still going. */
  at: Vector3;
}

const SIZE = 1.3;
const CARD_HEIGHT = 1.5;
const THICKNESS = 0.05;

/** An arch on a straight foot, as thick as a card is. */
function cutCard(): ExtrudeGeometry {
  const half = 0.5;
  const shape = new Shape();
  shape.moveTo(-half, 0);
  shape.lineTo(half, 0);
  shape.lineTo(half, CARD_HEIGHT - half);
  shape.absarc(0, CARD_HEIGHT - half, half, 0, Math.PI, false);
  const card = new ExtrudeGeometry(shape, { depth: THICKNESS, bevelEnabled: false });
  const { position, uv } = card.attributes;
  for (let point = 0; point < position!.count; point++) {
    uv!.setXY(point, position!.getX(point) + half, position!.getY(point) / CARD_HEIGHT);
  }
  return card.translate(0, 0, -THICKNESS / 2);
}

/* All miniatures are made of the same four shapes and of these materials. */
const CARD = cutCard();
const BASE = new CylinderGeometry(0.42, 0.46, 0.12, 40);
const RIM = new TorusGeometry(0.44, 0.032, 8, 48);
const STONE = new MeshStandardMaterial({ color: "#1b1513", roughness: 0.5, metalness: 0.3 });

const glowing = (color: string): MeshStandardMaterial =>
  new MeshStandardMaterial({ color, emissive: color, emissiveIntensity: 0.55, roughness: 0.4 });
const edges = { hero: glowing(SIDE.hero), foe: glowing(SIDE.foe) };
const rims = new Map<string, MeshStandardMaterial>();

function rimMaterial(color: string): MeshStandardMaterial {
  const made = rims.get(color) ?? glowing(color);
  rims.set(color, made);
  return made;
}

let shade: Flat | undefined;

/** Soft and close around the foot: without it, a base seems to float. */
function footShade(): Flat {
  shade ??= flat(softDisc(), 1);
  shade.material.opacity = 0.75;
  const one = shade.clone();
  one.scale.setScalar(1.5);
  one.position.y = 0.015;
  return one;
}

export function makeMiniature({ row, at, rim: color }: Fighter): Miniature {
  const face = new MeshStandardMaterial({ color: "#2a1a14", roughness: 0.8 });
  const card = new Mesh(CARD, [face, isFoe(row) ? edges.foe : edges.hero]);
  const base = new Mesh(BASE, STONE);
  const rim = new Mesh(RIM, rimMaterial(color));
  base.position.y = 0.06;
  rim.position.y = 0.12;
  rim.rotation.x = Math.PI / 2;
  card.castShadow = true;
  base.castShadow = true;
  base.receiveShadow = true;
  const pivot = new Group().add(card);
  pivot.rotation.order = "YXZ";
  const figure = new Group().add(footShade(), base, rim, pivot);
  figure.scale.setScalar(SIZE);
  for (const part of [base, card]) part.userData.id = row.id;
  figure.position.set(at.x, 0, at.y);
  const parts = { figure, pivot, card, base, rim };
  return { id: row.id, name: row.name, ...parts, isDown: false, at: figure.position.clone() };
}

/** The card's picture, for good; the one before is freed. */
export function dress({ card }: Miniature, picture: Texture): void {
  const [face] = card.material;
  face!.map?.dispose();
  // A little light of its own: a face must be known in the dark, too.
  Object.assign(face!, { map: picture, emissiveMap: picture, emissiveIntensity: 0.32 });
  face!.emissive.set("#ffffff");
  face!.needsUpdate = true;
}

/** The fallen lie on their backs, and their colours with them. */
export function mark(mini: Miniature, { isDown, rim }: Fighter): void {
  mini.isDown = isDown;
  mini.rim.material = rimMaterial(rim);
  const [face] = mini.card.material;
  if (face!.map) face!.color.set(isDown ? "#6a6a6a" : "#ffffff");
  face!.emissiveIntensity = isDown ? 0.05 : 0.32;
}

/** Turns the card to the viewer; it leans back, so that its face is read from above. */
export function face({ figure, pivot, isDown }: Miniature, camera: PerspectiveCamera): void {
  const { x, y, z } = camera.position.clone().sub(figure.position);
  const back = viewerFrom(camera);
  // Seen from above, whoever stands on the near side would turn head down.
  const turn = Math.atan2(x + y * back.x, z + y * back.z);
  // Lying, the card's middle is over the base.
  pivot.position.set(0, isDown ? 0.16 : 0.12, isDown ? CARD_HEIGHT / 2 : 0);
  pivot.rotation.set(
    isDown ? 0.05 - Math.PI / 2 : -leanOf(camera, figure.position),
    isDown ? 0 : turn,
    0,
  );
}

export function remove({ figure, card }: Miniature): void {
  figure.removeFromParent();
  const [face] = card.material;
  face!.map?.dispose();
  face!.dispose();
}
