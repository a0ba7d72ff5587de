/*
 * Draws all that stands inside the dialog for a new hero, from the `Making`, the open campaign and
 * the heroes that the player has. `body` shows either the form for a new hero or the choice of one
 * to bring, and a guest gets the switch between the two above it. The answer fields carry the key
 * of the form property that they fill. The dialog writes the answer, settles what depends on it
 * and calls `body` again, so nothing is remembered here.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import { type Press, pickPlates } from "../../kit/shared";
import { BACKGROUNDS } from "../../rules/creation/backgrounds";
import { CLASS_CHOICES } from "../../rules/creation/class-choices";
import { CLASSES } from "../../rules/creation/classes";
import { SPECIES } from "../../rules/creation/species";
import { classTag, speciesTag } from "../../rules/creation/traits";
import { startingGear } from "../../rules/gear-kits";
import { on } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { box, list, named, tick } from "../wizard/pieces";
import { traitsPanel } from "../wizard/trait-cards";
import { abilityPanel } from "./abilities";
import { type HeroForm, knownSkills, levels, type Making } from "./form";

/**
 * The dialog writes an answer to the property named by `data-key`; typing the key as `keyof
 * HeroForm` makes a misspelt one fail to compile.
 */
const edits = (key: keyof HeroForm): Press => html`data-field="answer" data-key="${key}"`;

const METHODS = [
  ["standard", "Standard array, placed for the class"],
  ["roll", "Roll 4d6, drop lowest"],
] as const;

/**
 * Pairs each value with its label: the form keeps the bare name, and the tag is only for reading.
 */
const tagged = (names: readonly string[], tagOf: (name: string) => string) =>
  names.map((name) => [name, `${name} — ${tagOf(name)}`] as const);

/**
 * Player names and starting gold are the host's business: a guest is not asked for them, and
 * `sendHero` does not pass them on.
 */
function fields({ form, options }: Making): Markup {
  const isHost = !options.guest;
  const text = (key: "firstPlayer" | "player" | "name", label: string, hint: string): Markup =>
    box({ label, press: edits(key), value: form[key], placeholder: hint });
  return html`
    <div class="form-grid">
      ${isHost && !on(get()) && text("firstPlayer", `Who plays ${get().character.name}? (optional)`, "e.g. Wumple")}
      ${isHost && text("player", "Player name (optional)", "e.g. Oswin")}
      ${box({ label: "Hero name", id: "ah_name", press: edits("name"), value: form.name, placeholder: "e.g. Tarrow" })}
      ${list("Species", edits("species"), form.species, tagged(Object.keys(SPECIES), speciesTag))}
      ${list("Class", edits("cls"), form.cls, tagged(Object.keys(CLASSES), classTag))}
      ${list("Background", edits("background"), form.background, named(Object.keys(BACKGROUNDS)))}
      ${list("Ability scores", edits("method"), form.method, METHODS)}
      ${isHost && box({ label: "Starting gold", press: edits("startGold"), value: form.startGold, isNumber: true })}
    </div>
    ${tick("Use drawbacks", edits("drawbacks"), form.drawbacks, "optional house rule — species and class weaknesses apply")}`;
}

/**
 * The lists offered here are the ones that `settleChoices` checks against, so the two must stay
 * alike; otherwise the form could hold a choice that its list does not show.
 */
function classChoices(form: HeroForm): Markup | false {
  const row = own(CLASS_CHOICES, form.cls);
  const skills = named(form.cls === "Rogue" ? knownSkills(form) : []);
  // A class with neither a row nor expertise gets no section, rather than a heading over nothing.
  if (!row && !skills.length) return false;
  return html`
    <section>
      <h3>Class choices</h3>
      <div class="form-grid">
        ${row && list(row.label, edits("main"), form.main, named(Object.keys(row.options)))}
        ${row?.options2 && list(row.label2, edits("second"), form.second, named(row.options2))}
        ${skills.length > 0 && list("Expertise — first skill", edits("expertise1"), form.expertise1, skills)}
        ${skills.length > 0 && list("Expertise — second skill", edits("expertise2"), form.expertise2, skills)}
      </div>
    </section>`;
}

/**
 * The gear part is only drawn here. The dialog has to bind it after each draw, with the same
 * `gear`, or its controls would not respond.
 */
function newHero(making: Making): Markup {
  const { form, options, gear } = making;
  return html`
    ${options.guest && list("Starting level", edits("level"), form.level, levels(options.guest))}
    ${fields(making)}
    ${abilityPanel(making)}
    <div class="trait-cards">${traitsPanel(form.species, form.cls, form.drawbacks)}</div>
    ${classChoices(form)}
    ${startingGear.render?.(gear, true)}`;
}

/**
 * The value of a plate is the hero's key, by which `sendHero` finds the hero again; the title and
 * note are for the player only.
 */
function broughtHero({ form }: Making): Markup {
  const heroes = TW.party?.myHeroes?.() ?? [];
  return html`
    ${pickPlates({
      label: "Your heroes",
      field: edits("bring"),
      chosen: [form.bring ?? ""],
      plates: heroes.map(({ key, name, level, cls, campaign }) => ({
        value: key,
        title: `${name} · level ${level} ${cls}`,
        note: `from ${campaign}`,
      })),
    })}
    <p class="muted">Your hero comes as a copy: what happens in this game stays in this game, and your own campaign keeps your hero as they are.</p>`;
}

/**
 * Compared with `undefined` and not for being empty: the "bring" act leaves an empty key when
 * there is no hero, and that still means bringing one.
 */
function seat({ form, options }: Making): Markup {
  const isBringing = form.bring !== undefined;
  // With no hero to pick, the button is disabled and its title tells why.
  const hasHeroes = !!TW.party?.myHeroes?.().length;
  return html`
    ${options.guest?.error && html`<p class="form-error" role="alert">${options.guest.error}</p>`}
    <p>Your hero joins the host's party. Make a new hero or bring one of yours.</p>
    <div class="choices" role="group" aria-label="Your hero">
      <button type="button" class="btn ${!isBringing && "on"}" aria-pressed="${String(!isBringing)}" data-act="make">Make a new hero</button>
      <button type="button" class="btn ${isBringing && "on"}" aria-pressed="${String(isBringing)}" data-act="bring"${!hasHeroes && html` disabled title="No heroes on this device yet"`}>Bring one of my heroes</button>
    </div>`;
}

/**
 * A host never sees the switch, and a new `Making` has no `bring`, so a host gets the form for a
 * new hero.
 */
export function body(making: Making): Markup {
  return html`
    <div class="add-hero">
      ${making.options.guest && seat(making)}
      ${making.form.bring === undefined ? newHero(making) : broughtHero(making)}
    </div>`;
}
