import { isKeyOf, isRecord, type Loose, own } from "../../basics/data";
import { get } from "../../campaign/live/open";
import type { KitChoice } from "../../campaign/neighbours";
import type { Ability } from "../../campaign/record";
import { BACKGROUNDS, type BackgroundName } from "../../rules/creation/backgrounds";
import { CLASS_CHOICES } from "../../rules/creation/class-choices";
import { CLASSES, type ClassName } from "../../rules/creation/classes";
import { STANDARD_ARRAY } from "../../rules/creation/scores";
import { SPECIES, type SpeciesName } from "../../rules/creation/species";
import { trainedSkills } from "../../rules/creation/trained-skills";
import { FIRST_ERA } from "../../rules/gear-kits/eras";
import { firstSkills } from "../../rules/party/first-skills";
import { orderFor, placed, rolled, validOrder } from "../../rules/party/scores";

/** A friend's seat at the table of a host, who makes the hero. */
export interface GuestSeat {
  campaign?: string;
  era?: string;
  partyLevel?: number;
  /** Why the host sent the hero back. */
  error?: string;
}

export interface AddHeroOptions {
  guest?: GuestSeat;
  /** What the guest sent last. */
  prefill?: Loose;
  /** Gets a guest's choices, or the hero that they bring along. */
  onHero?(choices: Loose): unknown;
  /** The guest left without a hero. */
  onCancel?(): unknown;
}

/** All that is asked, as the controls leave it. */
export interface HeroForm {
  /** Who plays the hero that has been alone so far. */
  firstPlayer: string;
  player: string;
  name: string;
  species: SpeciesName;
  cls: ClassName;
  background: BackgroundName;
  method: string;
  startGold: number | string;
  drawbacks: boolean;
  level: string;
  main: string;
  second: string;
  expertise1: string;
  expertise2: string;
  /** The key of the hero that a guest brings along; nothing for a new one. */
  bring?: string;
}

export interface Making {
  options: AddHeroOptions;
  form: HeroForm;
  gear: KitChoice;
  /** The ability with the highest score first. */
  order: readonly Ability[];
  /** The first ability of a swap. */
  picked?: Ability;
  /** The roll that is shown is the one that counts. */
  roll?: Readonly<Record<Ability, number>>;
}

export function newMaking(options: AddHeroOptions): Making {
  const { guest, prefill = {} } = options;
  const { meta, campaign } = get();
  const known = <Key extends string>(
    table: Readonly<Record<Key, unknown>>,
    key: string,
    usual: Key,
  ) => (isKeyOf(table, prefill[key] as string) ? (prefill[key] as Key) : usual);
  const cls = known(CLASSES, "cls", "Rogue");
  const form: HeroForm = {
    firstPlayer: "",
    player: "",
    name: String(prefill.name ?? ""),
    species: known(SPECIES, "species", "Human"),
    cls,
    background: known(BACKGROUNDS, "background", "Criminal"),
    method: prefill.method === "roll" ? "roll" : "standard",
    startGold: meta.openingGold ?? 15,
    drawbacks: !!prefill.drawbacks,
    level: levels(guest).some(([value]) => value === prefill.level)
      ? String(prefill.level)
      : "match",
    main: "",
    second: "",
    expertise1: "",
    expertise2: "",
  };
  const era = guest ? guest.era : isRecord(campaign.setting) && campaign.setting.era;
  const making = { options, form, gear: { era: String(era || FIRST_ERA) } };
  settleChoices(form);
  return { ...making, order: validOrder(prefill.order) ?? orderFor(cls) };
}

/** What a guest's hero may begin at. */
export function levels(guest: GuestSeat | undefined): (readonly [value: string, label: string])[] {
  const each = Array.from({ length: 20 }, (_, index) => String(index + 1));
  const match = `Match the party (level ${guest?.partyLevel || 1})`;
  return [["match", match], ...each.map((level) => [level, `Level ${level}`] as const)];
}

/** The skills that a Rogue's expertise is chosen from. */
export const knownSkills = ({ cls, background, species }: HeroForm): string[] => [
  ...firstSkills(cls, background, species),
  ...trainedSkills(background, species),
];

/** Keeps each class choice that is still offered; the others begin with the first of their list. */
export function settleChoices(form: HeroForm): void {
  const row = own(CLASS_CHOICES, form.cls);
  const skills = form.cls === "Rogue" ? knownSkills(form) : [];
  const kept = (chosen: string, offered: readonly string[], first = 0): string =>
    offered.includes(chosen) ? chosen : (offered[first] ?? "");
  form.main = kept(form.main, Object.keys(row?.options ?? {}));
  form.second = kept(form.second, row?.options2 ?? []);
  form.expertise1 = kept(form.expertise1, skills);
  form.expertise2 = kept(form.expertise2, skills, 1);
}

/** Another class wants its scores elsewhere. */
export function suggest(making: Making): void {
  making.order = orderFor(making.form.cls);
  delete making.picked;
}

export function scores(making: Making): Record<Ability, number> {
  if (making.form.method !== "roll") return placed(making.order, STANDARD_ARRAY);
  making.roll ??= rolled();
  return placed(making.order, Object.values(making.roll));
}

/** The first press picks an ability, the second exchanges the two places. */
export function swap(making: Making, ability: Ability): void {
  const { picked, order } = making;
  delete making.picked;
  if (!picked) making.picked = ability;
  else if (picked !== ability) {
    const other: Partial<Record<Ability, Ability>> = { [picked]: ability, [ability]: picked };
    making.order = order.map((one) => other[one] ?? one);
  }
}
