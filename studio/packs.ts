import { catalogue } from "../page/studio/catalogue";
import type { Picture } from "../page/studio/catalogue/pictures";
import { itemEra } from "../page/studio/look/offers";
import type { Packs } from "../page/studio/packs/manifest";

/** What comes with the game: the pictures of this era, and those that go with every era. */
const AT_HAND = ["medieval", "all"];

/** The eras whose packs bring a picture; none for what comes with the game. */
function erasOf({ shows, layer, item }: Picture): readonly string[] {
  if (!item) return [];
  if (shows === "scene") {
    const eras = catalogue.background[item]?.eras ?? [];
    return eras.some((era) => AT_HAND.includes(era)) ? [] : eras;
  }
  return layer && itemEra(layer, item) === "modern" ? ["modern"] : [];
}

/** Which drawings each era needs beyond those at hand, and which pieces wait for them. */
export function packsOf(drawn: readonly { picture: Picture; file: string; bytes: number }[]) {
  const eras: Record<string, { files: string[]; bytes: number }> = {};
  const items: Record<string, string> = {};
  for (const { picture, file, bytes } of drawn) {
    const needed = erasOf(picture);
    for (const era of needed) {
      eras[era] ??= { files: [], bytes: 0 };
      eras[era].files.push(file);
      eras[era].bytes += bytes;
    }
    const { layer = "background", item } = picture;
    if (needed.length) items[`${layer}.${item}`] = needed.join(" ");
  }
  return { eras, items } satisfies Packs;
}
