import { art } from "../../kit/art";

/** The pictures that show more than the key of their own name. */
const SHOWS: Readonly<Record<string, readonly string[]>> = {
  leather: ["leather-armor", "studded-leather"],
  plate: ["plate-armor", "breastplate"],
  potion: ["potion", "potion-healing"],
  quarterstaff: ["staff"],
  satchel: ["backpack"],
};

const NAMES = [
  "amulet",
  "battleaxe",
  "belt",
  "book",
  "boots",
  "cloak",
  "crossbow",
  "dagger",
  "gloves",
  "greatsword",
  "helmet",
  "lantern",
  "leather",
  "longbow",
  "longsword",
  "plate",
  "potion",
  "quarterstaff",
  "ring",
  "rope",
  "satchel",
  "scroll",
  "shield",
  "shortsword",
  "torch",
  "waterskin",
];

const BY_KEY = new Map(
  NAMES.flatMap((name) => (SHOWS[name] ?? [name]).map((key) => [key, name] as const)),
);

/** Without any, no name needs to be read. */
export const hasPictures = (): boolean => art("items").length + art("gear").length > 0;

/** The address of the picture that this build has for the key; one of its own comes first. */
export function pictureOf(key: string): string | undefined {
  if (art("items").includes(key)) return `art/items/${key}.jpg`;
  const name = BY_KEY.get(key);
  return name && art("gear").includes(name) ? `art/gear/${name}-v1.jpg` : undefined;
}
