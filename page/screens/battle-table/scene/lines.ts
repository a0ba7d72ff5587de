/*
 * Draws dashed lines over the mat from the picked fighter to the others, coloured by side. The
 * lines object is made once and kept; each drawing replaces its geometry, and hides it when nobody
 * is picked.
 */
import {
  BufferGeometry,
  Color,
  Float32BufferAttribute,
  LineDashedMaterial,
  LineSegments,
} from "three";
import { isFoe } from "../../../campaign/figures/combatants";
import type { Fight } from "../fight";

const TO = { hero: new Color("#ffb35a"), foe: new Color("#ff6a4a") };

type Lines = LineSegments<BufferGeometry, LineDashedMaterial>;

export function makeLines(): Lines {
  const ink = new LineDashedMaterial({ dashSize: 0.25, gapSize: 0.18, vertexColors: true });
  ink.transparent = true;
  const lines = new LineSegments(new BufferGeometry(), ink);
  // Above the grid, which lies at 0.01, so that the two don't flicker into each other.
  lines.position.y = 0.05;
  // Its bounds were measured before it had any points.
  lines.frustumCulled = false;
  return lines;
}

/** From whoever is picked to everybody else. */
export function drawLines(lines: Lines, { fighters, picked }: Fight): void {
  const from = fighters.find(({ row }) => row.id === picked);
  const others = from ? fighters.filter((one) => one !== from) : [];
  // Two points for each line; a square's y is the depth z of the scene.
  const points = others.flatMap(({ at }) => [from!.at.x, 0, from!.at.y, at.x, 0, at.y]);
  const colors = others.flatMap(({ row }) => {
    const color = (isFoe(row) ? TO.foe : TO.hero).toArray();
    // Once for each end, as colours belong to points.
    return [...color, ...color];
  });
  lines.geometry.dispose();
  lines.geometry = new BufferGeometry();
  // To each of a horde, they would cover it.
  lines.material.opacity = others.length > 12 ? 0.3 : 0.85;
  lines.visible = others.length > 0;
  lines.geometry.setAttribute("position", new Float32BufferAttribute(points, 3));
  lines.geometry.setAttribute("color", new Float32BufferAttribute(colors, 3));
  // Dashes are measured along these distances, which are computed from the positions and so must
  // come after them.
  lines.computeLineDistances();
}
