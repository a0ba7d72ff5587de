import { DirectionalLight, HemisphereLight, PointLight, type Vector3 } from "three";

const SHADOW_MAP = 1024;

/** A warm lamp from the left, the room's own light, and fire behind. */
export interface Lights {
  sky: HemisphereLight;
  key: DirectionalLight;
  rim: PointLight;
}

/** Its shadows fall within so many units around what it shines on. */
export function lights(reach = 12): Lights {
  const sky = new HemisphereLight("#fff1dc", "#1a0f08", 0.9);
  const key = new DirectionalLight("#fff3e2", 2.5);
  const { shadow } = key;
  shadow.mapSize.set(SHADOW_MAP, SHADOW_MAP);
  shadow.radius = 3;
  shadow.bias = -0.0006;
  Object.assign(shadow.camera, { left: -reach, right: reach, top: reach, bottom: -reach });
  Object.assign(shadow.camera, { near: 1, far: 45 });
  key.castShadow = true;
  const rim = new PointLight("#ff8a3a", 14);
  rim.position.set(9, 5, -7);
  return { sky, key, rim };
}

/** From this side nothing that lies on the table mirrors the lamp to the viewer. */
export function shineOn({ key }: Lights, { x, z }: Vector3): void {
  key.position.set(x - 10, 17, z + 4);
  key.target.position.set(x, 0, z);
  key.target.updateMatrixWorld();
}
