/*
 * Rolls a random look from what the hero's present body offers, keeping the era of the outfit, and
 * lets `normalize` settle what doesn't go together.
 */
import { catalogue } from "../catalogue";
import { normalize, outfitEra, type StudioLook } from "../look/look";
import { type Choice, itemEra, offers } from "../look/offers";

function anyOf<Value>(values: readonly Value[]): Value | undefined {
  // An empty list gives undefined, which is why the pieces below fall back to "none".
  return values[Math.floor(Math.random() * values.length)];
}

/** Another look for the same body, in the same set of clothes. */
export function surprise(look: StudioLook): StudioLook | undefined {
  const era = outfitEra(look);
  const offered = (key: Choice): string[] => [...offers(key, look.body).keys()];
  // For a modern outfit, items marked "modern" or "all" and those without an era pass, while
  // "fantasy" ones don't.
  const fitting = (key: Choice): string[] =>
    offered(key).filter((id) => [undefined, "all", era].includes(itemEra(key, id)));
  const colors = Object.keys(catalogue.colors);
  return normalize({
    ...look,
    skin: anyOf(offered("skin")),
    hair: anyOf(offered("hair")),
    beard: anyOf(offered("beard")),
    hairColor: anyOf(colors),
    beardColor: anyOf(colors),
    clothing: anyOf(fitting("clothing")) ?? "none",
    head: anyOf(fitting("head")) ?? "none",
    background: anyOf(fitting("background")) ?? "none",
    accessories: fitting("accessories").filter(() => Math.random() < 0.5),
  });
}
