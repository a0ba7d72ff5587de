import {
  CanvasTexture,
  DoubleSide,
  MeshPhysicalMaterial,
  SRGBColorSpace,
  type Texture,
} from "three";
import { own } from "../../basics/data";
import { onSetGone, setOf } from "../sets";
import type { DiceSet } from "../sets/themes";
import type { Kind } from "../solids/kinds";
import { spec } from "../solids/numbering";
import { paintDie } from "./faces";
import { displayFont, type FontId, isDisplayFontReady } from "./numerals";

/** What the light of the table does to these colours, taken back. */
const CORRECTED: Readonly<Record<string, Partial<DiceSet>>> = {
  hoard: { base: "#d99f35", base2: "#ffdf92" },
  frost: { base: "#7cc4ee", base2: "#e6f6ff", opacity: 0.9 },
  shadow: { base: "#4a4f57", base2: "#8b929d" },
  amethyst: { opacity: 0.94 },
};

/** More than one throw can show, so that nothing on the table is ever dropped. */
const MOST_KEPT = 12;

interface Skin {
  material: MeshPhysicalMaterial;
  textures: Texture[];
}

/** By set, kind and font; the longest unused first. */
const skins = new Map<string, Skin>();

/**
 * Frees the pictures. The material itself stays with the renderer: with the last one of its sort
 * the shader would go, and the next throw would wait for a new one.
 */
function drop(key: string): void {
  for (const texture of skins.get(key)?.textures ?? []) texture.dispose();
  skins.delete(key);
}

export function dropSet(id: string): void {
  for (const key of [...skins.keys()]) if (key.startsWith(`${id}:`)) drop(key);
}

export function dropAll(): void {
  for (const key of [...skins.keys()]) drop(key);
}

onSetGone(dropSet);
if (!isDisplayFontReady()) void displayFont().then(dropAll, () => {});

function texture(canvas: HTMLCanvasElement): Texture {
  const made = new CanvasTexture(canvas);
  made.colorSpace = SRGBColorSpace;
  made.anisotropy = 4;
  return made;
}

export interface Finish {
  /** What shining dice mirror. */
  environment: Texture;
  /** Without lacquer, for devices that draw slowly. */
  isPlain: boolean;
}

function make(kind: Kind, id: string, font: FontId, { environment, isPlain }: Finish): Skin {
  const set = { ...setOf(id), ...own(CORRECTED, id) };
  const { color, glow } = paintDie(spec(kind), set, id, font);
  const { metal, rough, clearcoat = 0, opacity = 1 } = set;
  const isMetal = metal > 0.5;
  const isClear = opacity < 1;
  const map = texture(color);
  const light = glow && texture(glow);
  const material = new MeshPhysicalMaterial({
    map,
    metalness: metal,
    // Glossier, whole faces flash white in flight.
    roughness: isMetal ? rough : Math.max(0.25, rough),
    specularIntensity: isMetal ? 1 : clearcoat ? 0.15 : 0.35,
    clearcoat: isPlain ? 0 : clearcoat,
    clearcoatRoughness: 0.42,
    envMap: environment,
    envMapIntensity: isMetal ? 2.8 : 0.45,
    transparent: isClear,
    opacity,
  });
  if (isClear) material.side = DoubleSide;
  if (light || isClear) {
    material.emissive.set("#ffffff");
    // Without a light of its own, see-through stone looks like putty.
    material.emissiveMap = light ?? map;
    material.emissiveIntensity = light ? 0.8 : 0.28;
  }
  return { material, textures: light ? [map, light] : [map] };
}

const keyOf = (kind: Kind, id: string, font: FontId): string => `${id}:${kind}:${font}`;

/** True when the die's faces are painted already. */
export const isPainted = (kind: Kind, id: string, font: FontId): boolean =>
  skins.has(keyOf(kind, id, font));

/** After a picture of a set that nobody plays with. */
export const dropPictures = (kind: Kind, id: string, font: FontId): void =>
  drop(keyOf(kind, id, font));

/** The surface of a die, painted at its first use. It is shared: whoever changes it takes a copy. */
export function materialOf(
  kind: Kind,
  id: string,
  font: FontId,
  finish: Finish,
): MeshPhysicalMaterial {
  const key = keyOf(kind, id, font);
  const skin = skins.get(key) ?? make(kind, id, font, finish);
  skins.delete(key);
  skins.set(key, skin);
  const [oldest] = skins.keys();
  if (skins.size > MOST_KEPT && oldest) drop(oldest);
  return skin.material;
}
