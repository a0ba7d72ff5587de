/*
 * Defines the wizard page that asks who the hero is: personality lines, small facts, goal, looks
 * and backstory. Its draw reads the hero and pairs each field with edits("hero", key), so a key
 * must be the name of a field of the hero. The left page offers the portrait editor where there is
 * one.
 */
import { html, type Markup } from "../../../basics/markup";
import { icon } from "../../../kit/icons";
import { ALIGNMENTS, type PERSONA } from "../../../rules/creation/persona";
import { TW } from "../../../tw";
import type { HeroForm } from "../answers";
import { edits } from "../controls";
import { box, list, named } from "../pieces";
import type { Step } from "./step";

/**
 * Keyed by the type of PERSONA, so a key added there won't compile until it has a label and a hint
 * here. The order of the entries is the order on the page.
 */
const LINES: Readonly<Record<keyof typeof PERSONA, readonly [label: string, hint: string]>> = {
  trait: ["Personality trait", "How do people know you in a crowded room?"],
  ideal: ["Ideal", "What do you believe in?"],
  bond: ["Bond", "Who or what matters most?"],
  flaw: ["Flaw", "What gets you in trouble?"],
};

/**
 * One key serves three ends: it finds the label and hint, names the hero's field to edit, and
 * tells the suggest button through data-line which line to fill.
 */
function line(hero: HeroForm, key: keyof typeof LINES): Markup {
  const [label, placeholder] = LINES[key];
  const tool = html`<button type="button" class="btn ghost small" data-act="suggest" data-line="${key}" title="Suggest one" aria-label="Suggest one: ${label}">${icon("dice")}</button>`;
  return box({ label, press: edits("hero", key), value: hero[key], placeholder, rows: 2, tool });
}

export const persona: Step = {
  title: "Persona",
  isHeros: true,
  // TW.portrait is looked up at each drawing, not when the module loads, so the button appears
  // once an editor has been registered. Without one the left page stays empty.
  about: () => html`
    ${
      TW.portrait?.edit &&
      html`
        <button type="button" class="btn" data-act="portrait">${icon("edit")}Design the portrait</button>
        <p class="muted wide-only">Face, hair, eyes, outfit, extras — or a painted portrait or your own picture.</p>`
    }`,
  draw({ hero }) {
    // The key is limited to these four fields, which lets hero[key] be read as a value for the
    // box.
    const short = (
      key: "age" | "height" | "homeland" | "faith",
      label: string,
      hint = "",
    ): Markup => box({ label, press: edits("hero", key), value: hero[key], placeholder: hint });
    // The pair for "not set" goes before the named ones; as const keeps it a pair, where a plain
    // array would lose its fixed length in the type.
    const alignments = [["", "— not set —"] as const, ...named(ALIGNMENTS)];
    // Object.keys is typed as plain strings, hence the cast back to the keys of LINES. The faith
    // box is left out for a Cleric.
    return html`
      <div class="form-grid persona-lines">${(Object.keys(LINES) as (keyof typeof LINES)[]).map((key) => line(hero, key))}</div>
      <div class="form-grid thirds">
        ${list("Alignment", edits("hero", "alignment"), hero.alignment, alignments)}
        ${short("age", "Age", "e.g. 34")}
        ${short("height", "Height & build", "e.g. 6 ft, broad-shouldered")}
        ${short("homeland", "Homeland", "e.g. the river villages")}
        ${hero.cls !== "Cleric" && short("faith", "Faith (optional)")}
        ${box({ label: "Goal", press: edits("hero", "goal"), value: hero.goal, placeholder: "What are they trying to achieve?" })}
      </div>
      <div class="form-grid">
        ${box({
          label: "Looks (in words)",
          press: edits("hero", "look"),
          value: hero.look,
          rows: 3,
          placeholder: "Scars, tattoos, clothes, the way they move…",
        })}
        ${box({
          label: "Backstory",
          press: edits("hero", "bio"),
          value: hero.bio,
          rows: 3,
          placeholder:
            "Where they came from and why they're on the road. The Game Master builds on this.",
        })}
      </div>`;
  },
};
