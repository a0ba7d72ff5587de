/*
 * Lays out what each tab of the look builder offers and draws the one that is open. The table
 * pairs titles with pickers, which are made once when the module loads and called with the working
 * copy at each redraw. A new choice is added as a section here; its picker brings the data
 * attributes that lead the click back to the copy.
 */
import { portrait } from "../../art";
import { html, type Markup } from "../../basics/markup";
import { pictures } from "./gallery";
import { colorRow, optionGrid } from "./pickers";
import type { WorkingCopy } from "./working-copy";

type Picker = (copy: WorkingCopy) => Markup;
/**
 * A title that depends on the look is a function, called afresh at each redraw.
 */
type Section = readonly [title: string | ((copy: WorkingCopy) => string), picker: Picker];

interface Tab {
  label: string;
  hint?(copy: WorkingCopy): string;
  sections: readonly Section[];
}

const { ERAS, SKIN, HAIR_COLORS, EYES, OUTFIT, CAMO } = portrait;

/**
 * `hasOwn` leaves inherited names out: a pattern called "toString" would pass an `in` test but not
 * this one.
 */
const isCamouflaged = ({ look }: WorkingCopy): boolean => Object.hasOwn(CAMO, look.pattern);

/**
 * The keys are the ids kept in `copy.tab`, and their order is that of the buttons. The builder
 * opens on "face" and turns to "picture" after a paste, so renaming either means changing it there
 * too.
 */
export const TABS: Readonly<Record<string, Tab>> = {
  face: {
    label: "Face",
    sections: [
      ["Male or female", optionGrid("sex")],
      ["Face shape", optionGrid("face")],
      ["Age", optionGrid("age")],
      [
        "Skin",
        colorRow("skin", ({ hero }) => [...SKIN, ...portrait.fantasyFor(hero.ancestry ?? "")]),
      ],
      ["Ears", optionGrid("ears")],
      ["Nose", optionGrid("nose")],
    ],
  },
  hair: {
    label: "Hair",
    sections: [
      ["Hair", optionGrid("hair")],
      ["Hair colour", colorRow("hairColor", () => HAIR_COLORS)],
      ["Facial hair", optionGrid("beard")],
      ["Eyebrows", optionGrid("brows")],
    ],
  },
  eyes: {
    label: "Eyes & mouth",
    sections: [
      ["Eye shape", optionGrid("eyeShape")],
      ["Eye colour", colorRow("eyes", () => EYES)],
      ["Expression", optionGrid("mouth")],
    ],
  },
  outfit: {
    label: "Outfit",
    hint: ({ era }) => `${ERAS[era]} looks first.`,
    sections: [
      ["Clothing", optionGrid("outfitStyle")],
      ["Camouflage", optionGrid("pattern")],
      [
        (copy) =>
          isCamouflaged(copy)
            ? "Colour (hats and beret; the clothes use the camouflage)"
            : "Colour",
        colorRow("outfit", () => OUTFIT),
      ],
      ["Background", optionGrid("bg")],
    ],
  },
  extras: {
    label: "Extras",
    sections: [
      ["On the head", optionGrid("head")],
      ["Gear (pick any)", optionGrid("gear")],
      ["Marks", optionGrid("mark")],
      ["Horns", optionGrid("horns")],
    ],
  },
  picture: { label: "Picture", sections: pictures },
};

/** What the current tab offers. */
export function tabSections(copy: WorkingCopy): Markup {
  // `copy.tab` must be a key of `TABS`; for any other string the lookup gives undefined, and
  // taking it apart throws.
  const { hint, sections } = TABS[copy.tab]!;
  return html`
    ${hint && html`<p class="faint">${hint(copy)}</p>`}
    ${sections.map(
      ([title, picker]) => html`
        <section>
          <h3 class="eyebrow">${typeof title === "string" ? title : title(copy)}</h3>
          ${picker(copy)}
        </section>`,
    )}`;
}
