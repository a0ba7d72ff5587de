import { type Catalogue, type Item, LAYERS, type Layer, type Placement } from "./types";

/** One picture that the catalogue names: what is to be seen on it, and where it comes to lie. */
export interface Picture {
  /** As the catalogue writes it, ending in ".png". */
  file: string;
  /**
   * `body`: the whole body, in `skin` where that is given. `skin-mask`: its skin in white.
   * `worn`: `item` of `layer`, as this body wears it. `helmet-hair`: the hair `item` as it falls
   * from under a helmet. `neck-skin`: the bare neck under the open collar of `item`.
   * `scene`: the backdrop `item`.
   */
  shows: "body" | "skin-mask" | "worn" | "helmet-hair" | "neck-skin" | "scene";
  /** The body on which it is drawn; none for a scene. */
  body?: string;
  layer?: Layer;
  item?: string;
  skin?: string;
  /** From the picture's own frame to the full picture; left out, it lies as it is. */
  transform?: string;
  width: number;
  height: number;
}

/** What many bodies share is drawn on this one. */
export const FIRST_BODY = "human_m_medium";

/** What a body offers in a layer, each item overlaid with its place on that body. */
export function worn(
  catalogue: Catalogue,
  bodyId: string,
  layer: Layer,
): [id: string, record: Item & Placement][] {
  const places = catalogue.body[bodyId]?.layers[layer];
  return Object.entries(catalogue[layer])
    .filter(([id, item]) => (places ? Object.hasOwn(places, id) : id === "none" || item.file))
    .map(([id, item]) => [id, { ...item, ...places?.[id] }]);
}

/** Every picture that the finished catalogue names, each once. */
export function picturesOf(catalogue: Catalogue): Picture[] {
  const found = new Map<string, Picture>();
  type Named = Omit<Picture, "file" | "width" | "height"> & Partial<Picture>;
  const add = (file: string | undefined, picture: Named) => {
    if (file && !found.has(file)) found.set(file, { width: 1024, height: 1536, ...picture, file });
  };
  const ids = [FIRST_BODY, ...Object.keys(catalogue.body).filter((id) => id !== FIRST_BODY)];
  for (const id of ids) {
    const body = catalogue.body[id];
    if (!body) continue;
    add(body.file, { shows: "body", body: id });
    add(body.skinMask?.file, { shows: "skin-mask", body: id });
    for (const { file, reference } of Object.values(body.complexions ?? {})) {
      add(file, { shows: "body", body: id, ...(reference && { skin: reference }) });
    }
    for (const layer of LAYERS) {
      for (const [item, record] of worn(catalogue, id, layer)) {
        const { file, transform, width = 1024, height = 1536, neckSkin, hairLayers } = record;
        const place = { body: id, layer, item };
        add(file, {
          shows: "worn",
          ...place,
          ...(transform && { transform }),
          width,
          height,
        });
        add(neckSkin?.file, { shows: "neck-skin", ...place });
        for (const [hair, one] of Object.entries(hairLayers ?? {})) {
          const { transform } = one;
          add(one.file, { shows: "helmet-hair", body: id, layer: "hair", item: hair, transform });
        }
      }
    }
  }
  for (const [item, { file, width = 1024, height = 1536 }] of Object.entries(
    catalogue.background,
  )) {
    add(file, { shows: "scene", item, width, height });
  }
  return [...found.values()];
}
