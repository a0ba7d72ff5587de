/*
 * Shows a dialog in which the player picks a check, save, attack, damage or free dice, and hands
 * the pick to gm.manualRoll. rollPicker builds the groups of choices once; body draws them as
 * buttons that carry a group name and an index, and bind uses these two to find the choice again
 * in the same object. Difficulty, advantage and the send box are read only at the moment of
 * rolling, so they can be changed up to then. The dialog rolls no dice itself.
 */
import { html, type Markup } from "../../basics/markup";
import { numberOrNull } from "../../basics/numbers";
import {
  ABILITIES,
  ABILITY_NAMES,
  customSkills,
  mod,
  SKILLS,
  saveBonus,
  signed,
  skillBonus,
} from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type { Ability, Attack, CampaignState } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { icon } from "../../kit/icons";
import { toast } from "../../kit/notices";
import { gm } from "../../master";
import type { Wanted } from "../../master/rolls/wanted";
import { attackList } from "../../rules/gear/attack-list";

/** One button of the dialog: what it says, and what it asks for. */
interface Choice {
  /**
   * On the button only; the roll is named by the label inside `request`, which may differ.
   */
  label: string;
  /** The bonus or the dice. */
  figure: string;
  /**
   * What gm.manualRoll gets, once bind has added the difficulty and the advantage.
   */
  request: Wanted;
  /** Damage meets no difficulty and knows no advantage. */
  isDamage?: boolean;
}

/**
 * The bonus is only for show: the request names the skill and leaves the number to the roll.
 */
const skillChoice = (state: CampaignState, skill: string): Choice => ({
  label: skill,
  figure: signed(skillBonus(state, skill)),
  request: { label: skill, skill },
});

const saveChoice = (state: CampaignState, save: Ability): Choice => {
  const label = `${ABILITY_NAMES[save]} save`;
  return { label, figure: signed(saveBonus(state, save)), request: { label, save } };
};

/**
 * The button says "Strength", the request "Strength check", so the result can't be taken for a
 * save.
 */
const abilityChoice = ({ character }: CampaignState, ability: Ability): Choice => ({
  label: ABILITY_NAMES[ability],
  figure: signed(mod(character.abilities[ability])),
  request: { label: `${ABILITY_NAMES[ability]} check`, ability },
});

/**
 * Makes a pair from one attack. The hit goes by the weapon's name, the damage as plain dice: a
 * Handaxe with +4 and 1d6+2 gives "Handaxe attack" with `attack: "Handaxe"`, and "Handaxe damage"
 * with `expr: "1d6+2"`.
 */
function attackChoices({ name, bonus, damage }: Attack): Choice[] {
  const [hit, hurt] = [`${name} attack`, `${name} damage`];
  return [
    { label: hit, figure: signed(bonus), request: { label: hit, attack: name } },
    { label: hurt, figure: damage, request: { label: hurt, expr: damage }, isDamage: true },
  ];
}

/** The attacks whose weapon the hero has at hand, what is held first. */
function attacksOf(state: CampaignState): Attack[] {
  // Without a list the attacks on the sheet are taken as they are, with no check of what is at
  // hand.
  const listed = attackList(state);
  return listed ? listed.filter(({ here }) => here).map(({ a }) => a) : state.character.attacks;
}

function choicesOf(state: CampaignState): Record<string, Choice[]> {
  // The sign belongs to the dice as well: with +3 this makes "1d20+3", while a bare 3 would run
  // into "1d203".
  const bonus = signed(state.character.initiative);
  const initiative = { label: "Initiative", expr: `1d20${bonus}` };
  // The keys are both the headings and the `data-group` of the buttons. Renaming one is harmless,
  // since body and bind read the same object; reordering a group between the two would make
  // buttons roll something else.
  return {
    Skills: [...Object.keys(SKILLS), ...customSkills(state)].map((one) => skillChoice(state, one)),
    "Saving throws": ABILITIES.map((one) => saveChoice(state, one)),
    "Ability checks": ABILITIES.map((one) => abilityChoice(state, one)),
    Combat: [
      { label: "Initiative", figure: bonus, request: initiative },
      ...attacksOf(state).flatMap(attackChoices),
    ],
  };
}

/**
 * The keys are the values of the radio buttons, which roll compares with "adv" and "dis"; their
 * order is the order on the page.
 */
const MODES = { dis: "Disadv.", normal: "Normal", adv: "Advantage" } as const;

function body(groups: Record<string, Choice[]>): Markup {
  const modes = Object.entries(MODES).map(
    ([mode, words]) => html`
      <label class="btn"><input type="radio" name="mode" value="${mode}"${mode === "normal" && html` checked`}>${words}</label>`,
  );
  // Group and index are all that a button knows of its choice.
  const button = (group: string, index: number, { label, figure }: Choice): Markup => html`
    <button type="button" class="btn small" data-act="pick" data-group="${group}" data-i="${index}">${label}<b>${figure}</b></button>`;
  // The difficulty and the modes stand outside the form, because they count for the buttons above
  // it too. Enter in the number field therefore submits nothing.
  return html`
    <div class="roll-picker">
      <div class="row">
        <div class="field"><label>DC (optional)</label><input type="number" name="dc" placeholder="—"></div>
        <fieldset class="choices" aria-label="Advantage">${modes}</fieldset>
        <label class="check"><input type="checkbox" name="send" checked>Send the result to the Game Master</label>
      </div>
      ${Object.entries(groups).map(
        ([group, choices]) => html`
          <section>
            <div class="eyebrow">${group}</div>
            <div class="picks">${choices.map((choice, index) => button(group, index, choice))}</div>
          </section>`,
      )}
      <form>
        <div class="eyebrow">Any dice</div>
        <div class="row">
          <input name="what" aria-label="What for?" placeholder="What for? (e.g. Luck)">
          <input name="dice" aria-label="Dice" placeholder="e.g. 2d6+1">
          <button class="btn">${icon("dice")}Roll</button>
        </div>
      </form>
    </div>`;
}

/** Makes the dialog's buttons roll with what is chosen above them. */
function bind(root: HTMLElement, groups: Record<string, Choice[]>, close: () => void): void {
  const field = (name: string): HTMLInputElement => root.querySelector(`[name=${name}]`)!;
  const chosen = root.querySelector<HTMLInputElement>("[name=mode]:checked")!;
  // A number field would bring up a phone's keyboard, over the buttons.
  chosen.focus();

  // The difficulty and mode are read before the dialog closes, the send box after it. That works
  // because `root` is still held here, so closing must leave its fields in place. Damage passes
  // null and neither mode, whatever is chosen above. An empty difficulty becomes null too, which
  // is not the same as 0.
  const roll = (request: Wanted, isDamage = false): void => {
    const mode = isDamage ? "" : root.querySelector<HTMLInputElement>("[name=mode]:checked")?.value;
    const dc = isDamage ? null : numberOrNull(field("dc").value);
    close();
    const wanted = { ...request, dc, adv: mode === "adv", dis: mode === "dis" };
    void gm.manualRoll(wanted, field("send").checked);
  };
  delegate(root, {
    // Data attributes are text, hence the Number.
    pick: ({ group = "", i }) => {
      const { request, isDamage } = groups[group]![Number(i)]!;
      roll(request, isDamage);
    },
  });
  // The button in the form has no type and so submits, as Enter does in its fields. Without
  // preventDefault the browser would load the page anew.
  root.querySelector("form")!.onsubmit = (event) => {
    event.preventDefault();
    const expr = field("dice").value.trim();
    // Free dice take the difficulty and mode like a check. "2d6" without a purpose is labelled
    // "2d6"; with no dice the dialog stays open and only a notice appears.
    if (expr) roll({ expr, label: field("what").value.trim() || expr });
    else toast("Type the dice, e.g. 2d6+1", "bad");
  };
}

/** The player's own roll: any check, save, attack, damage or dice. */
export function rollPicker(state: CampaignState = get()): void {
  // Worked out at opening: a bonus that changes while the dialog is open isn't shown.
  const groups = choicesOf(state);
  modal({
    title: "Roll a check",
    wide: true,
    body: body(groups),
    actions: [{ label: "Close" }],
    onMount: (root, close) => bind(root, groups, close),
  });
}
