/*
 * Lets the hero learn a spell, either from the built-in list or under a name typed by the player.
 * The dialog reads the open state once, as it opens, and leaves out the spells already known. Both
 * ways close the dialog and end in the same `learn`, which adds the spell as one step.
 */
import { html, type Markup } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { ListedSpell } from "../../campaign/neighbours";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { CASTERS, type CasterName, classOf } from "../../rules/spells/casters";
import { find, LIST } from "../../rules/spells/list";
import { newSpell } from "../../rules/spells/record";
import { MOST_LEVEL, ORD } from "../../rules/spells/slots";

function learn(name: string, level: number): void {
  commit(`Learned ${name}`, ({ character }) => {
    character.spellcasting?.spells.push(newSpell(name, level));
  });
}

const levelWord = (level: number): string => (level ? `${ORD(level)} level` : "Cantrip");

/** Offers the spells that the hero doesn't know yet, those of their class first. */
export function addDialog(): void {
  const { character } = get();
  const caster = classOf(character) as CasterName | undefined;
  const letter = caster && CASTERS[caster].letter;
  // Without a caster class there is no letter, so no spell counts as the hero's own and the order
  // rests on level and name alone.
  const isOwn = ({ cls }: ListedSpell): boolean => !!letter && cls.includes(letter);
  const known = new Set(character.spellcasting?.spells.map(({ name }) => name));
  // `filter` makes a new array, so sorting it leaves the shared `LIST` in its order. An own spell
  // against a foreign one gives 0 - 1 = -1 and comes first; ties go by level, then by name.
  const offered = LIST.filter(({ name }) => !known.has(name)).sort(
    (one, other) =>
      Number(isOwn(other)) - Number(isOwn(one)) ||
      one.level - other.level ||
      one.name.localeCompare(other.name),
  );
  const entry = (spell: ListedSpell): Markup => html`
    <button type="button" class="spell-offer ${isOwn(spell) && "fits"}" data-act="learn" data-name="${spell.name}">
      <b>${spell.name}</b> <small>${levelWord(spell.level)}${spell.kind !== "utility" && ` · ${spell.kind}`}</small><span>${spell.text}</span></button>`;
  // One more than `MOST_LEVEL`, because level 0 stands for cantrips.
  const levels = Array.from({ length: MOST_LEVEL + 1 }, (_, level) => level);
  modal({
    title: "Add a spell",
    wide: true,
    body: html`
      <p class="muted">${caster && `${caster} spells first. `}A starter list of classic spells — or add your own below.</p>
      <div class="spell-offers" tabindex="0" role="group" aria-label="Spells to add">${offered.map(entry)}</div>
      <div class="row spell-own">
        <input class="own-name" placeholder="Custom spell name" aria-label="Custom spell name" autocomplete="off">
        <select aria-label="Its level">${levels.map((level) => html`<option value="${level}">${level ? ORD(level) : "Cantrip"}</option>`)}</select>
        <button type="button" class="btn" data-act="own">Add</button>
      </div>`,
    actions: [{ label: "Close" }],
    onMount(root, close) {
      delegate(root, {
        learn({ name = "" }) {
          close();
          // This calls the module's `learn`, not the handler around it: a method's name isn't in
          // scope inside its own body.
          learn(name, find(name)?.level ?? 0);
        },
        own() {
          // Takes the first input in the dialog, as the line for the level takes the first select,
          // so another field placed above them would be read instead. An empty name leaves the
          // dialog open.
          const name = root.querySelector("input")!.value.trim();
          if (!name) return;
          const level = Number(root.querySelector("select")!.value);
          close();
          learn(name, level);
        },
      });
    },
  });
}
