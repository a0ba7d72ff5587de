import type { Body, Catalogue, Item, Layer, Placement, Scene, SkinMask } from "./types";

/** One step of the catalogue's making. Where two write the same place, the later one holds. */
export interface Step {
  n: number;
  name: string;
  run(catalogue: Catalogue): void;
}

function found<Value>(value: Value | undefined, what: string): Value {
  if (value === undefined) throw new Error(`The catalogue has no ${what} yet.`);
  return value;
}

export const bodyOf = (catalogue: Catalogue, id: string): Body => found(catalogue.body[id], id);

export const maskOf = (catalogue: Catalogue, id: string): SkinMask =>
  found(bodyOf(catalogue, id).skinMask, `skin mask of ${id}`);

export const placementOf = (
  catalogue: Catalogue,
  id: string,
  layer: Layer,
  item: string,
): Placement => found(bodyOf(catalogue, id).layers[layer]?.[item], `${item} on ${id}`);

/* The six ways in which a step writes; each says what survives of the earlier value. */

/** A whole body: nothing. */
export function putBody(catalogue: Catalogue, id: string, body: Body): void {
  catalogue.body[id] = body;
}

/** How one item lies on one body: nothing. */
export function place(
  catalogue: Catalogue,
  id: string,
  layer: Layer,
  item: string,
  placement: Placement,
): void {
  found(bodyOf(catalogue, id).layers[layer], `${layer} of ${id}`)[item] = placement;
}

/** Some fields of a body, a skin mask, a placement or an item: all its others. */
export function change<Target extends Body | SkinMask | Placement | Item>(
  target: Target,
  fields: Partial<Target>,
): void {
  Object.assign(target, fields);
}

/** More areas that count as skin: those before them. */
export function include(catalogue: Catalogue, id: string, paths: readonly string[]): void {
  const mask = maskOf(catalogue, id);
  mask.include = [...(mask.include ?? []), ...paths];
}

/** One area that doesn't count as skin: the others, in their order. */
export function exchange(catalogue: Catalogue, id: string, path: string, by: string): void {
  const mask = maskOf(catalogue, id);
  mask.excludePaths = mask.excludePaths?.map((one) => (one === path ? by : one));
}

/** An item for all bodies: its place in the order. `keep` leaves alone what is there already. */
export function define<Table extends Layer | "background">(
  catalogue: Catalogue,
  table: Table,
  records: Readonly<Record<string, Table extends "background" ? Scene : Item>>,
  keep = false,
): void {
  const target = catalogue[table] as Record<string, Item | Scene>;
  for (const [id, record] of Object.entries(records)) {
    if (!keep || !Object.hasOwn(target, id)) target[id] = { ...record };
  }
}
