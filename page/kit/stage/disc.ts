import { CanvasTexture, Mesh, MeshBasicMaterial, PlaneGeometry, type Texture } from "three";

/** A white disc that fades out; its material gives it a colour. */
export function softDisc(): Texture {
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width: 128, height: 128 });
  const brush = canvas.getContext("2d")!;
  const light = brush.createRadialGradient(64, 64, 0, 64, 64, 64);
  for (const [place, alpha] of [
    [0, 1],
    [0.35, 0.85],
    [0.7, 0.3],
    [1, 0],
  ] as const) {
    light.addColorStop(place, `rgba(255,255,255,${alpha})`);
  }
  brush.fillStyle = light;
  brush.fillRect(0, 0, 128, 128);
  return new CanvasTexture(canvas);
}

export type Flat = Mesh<PlaneGeometry, MeshBasicMaterial>;

/** Something soft that lies on the table; later ones lie on earlier ones. */
export function flat(map: Texture, order: number, color = "#000000"): Flat {
  const material = new MeshBasicMaterial({ map, color, transparent: true, opacity: 0 });
  material.depthWrite = false;
  material.toneMapped = false;
  const mesh = new Mesh(new PlaneGeometry(1, 1), material);
  mesh.rotation.x = -Math.PI / 2;
  mesh.renderOrder = order;
  return mesh;
}
