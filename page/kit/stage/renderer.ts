import {
  type BufferGeometry,
  type Material,
  type Mesh,
  NeutralToneMapping,
  PCFShadowMap,
  WebGLRenderer,
} from "three";

/** Draws over the page: where nothing stands, the page is seen. Throws where it can't be made. */
export function makeRenderer(canvas: HTMLCanvasElement, isPlain: boolean): WebGLRenderer {
  const renderer = new WebGLRenderer({ canvas, alpha: true, antialias: !isPlain });
  // The filmic one turns steel brown and ice beige.
  renderer.toneMapping = NeutralToneMapping;
  renderer.toneMappingExposure = 0.95;
  renderer.shadowMap.enabled = !isPlain;
  renderer.shadowMap.type = PCFShadowMap;
  return renderer;
}

/** Takes something off the stage for good, with what it alone is made of. */
export function discard(thing: Mesh<BufferGeometry, Material>): void {
  thing.removeFromParent();
  thing.geometry.dispose();
  thing.material.dispose();
}
