/** The program's own pictures by kind, without folder and ending; a build may come without any. */
type ArtIndex = Partial<
  Record<"portraits" | "scenes" | "ui" | "items" | "gear", readonly string[]>
>;

export function art(kind: keyof ArtIndex): readonly string[] {
  return (globalThis as { TW_ART?: ArtIndex }).TW_ART?.[kind] ?? [];
}

/** Pictures with holes in them. */
const CUT_OUT = /^(frame|fx-|divider|mini-|equip-slot)/;

/** The address of a picture of the interface; empty when this build comes without it. */
export function uiArt(key: string): string {
  return art("ui").includes(key) ? `art/ui/${key}.${CUT_OUT.test(key) ? "png" : "jpg"}` : "";
}
