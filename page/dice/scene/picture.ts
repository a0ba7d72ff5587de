import { PerspectiveCamera, Vector3 } from "three";
import { shineOn } from "../../kit/stage/lights";
import { VIEWER } from "../flight/view";
import type { Kind } from "../solids/kinds";
import { spec } from "../solids/numbering";
import { turnFor } from "../solids/turn";
import { dieMesh, type Look } from "./live";
import { dropPictures, isPainted } from "./materials";
import { theTable } from "./table";

/** So narrow that a die fills the picture. */
const FIELD = 5.4;

/**
 * One die as it lies on the table, as a picture's address. It is drawn into a corner of the
 * table's own canvas and read before the page shows it: a canvas of its own would need every
 * shader once more.
 */
export function pictureOf(kind: Kind, look: Look, size: number): string {
  const table = theTable();
  const { renderer, scene, canvas, dice, lights } = table;
  const isKept = isPainted(kind, look.set, look.font);
  const mesh = dieMesh(table, kind, look);
  const die = spec(kind);
  mesh.quaternion.copy(turnFor(die, die.labels.length - 1));
  mesh.position.y = die.restHeight;
  mesh.castShadow = false;
  const camera = new PerspectiveCamera(FIELD, 1, 0.1, 200);
  camera.position.copy(VIEWER).multiplyScalar(0.92);
  camera.lookAt(mesh.position);
  const others = [...scene.children].filter(({ visible, type }) => visible && type === "Mesh");
  const ratio = renderer.getPixelRatio();
  const side = Math.min(size, canvas.width, canvas.height);
  const key = lights.key.target.position.clone();
  shineOn(lights, new Vector3());
  for (const other of [...others, dice]) other.visible = false;
  scene.add(mesh);
  renderer.setViewport(0, 0, side / ratio, side / ratio);
  renderer.render(scene, camera);
  const copy = document.createElement("canvas");
  Object.assign(copy, { width: size, height: size });
  const brush = copy.getContext("2d")!;
  brush.drawImage(canvas, 0, canvas.height - side, side, side, 0, 0, size, size);
  mesh.removeFromParent();
  for (const other of [...others, dice]) other.visible = true;
  shineOn(lights, key);
  renderer.setViewport(0, 0, canvas.width / ratio, canvas.height / ratio);
  // What the table shows comes back before anybody sees the difference.
  renderer.render(scene, table.camera);
  if (!isKept) dropPictures(kind, look.set, look.font);
  return copy.toDataURL();
}
