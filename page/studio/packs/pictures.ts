import { bridge } from "./bridge";
import { packs } from "./manifest";

let known: ReadonlySet<string> | undefined;

/** The names of all drawings that come in packs. */
function names(): ReadonlySet<string> {
  known ??= new Set(Object.values(packs().eras).flatMap(({ files }) => files));
  return known;
}

/** On the desktop the drawings of a pack lie in a folder of the program's own. */
export function packPictures(svg: string): string {
  if (!bridge()) return svg;
  return svg.replace(/art\/appearance\/([a-z0-9-]+\.webp)/g, (path, name: string) =>
    names().has(name) ? `twasset://appearance/${name}` : path,
  );
}
