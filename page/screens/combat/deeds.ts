/*
 * Draws the panel of everything the hero at the keyboard can do: the notice when they are down,
 * attacks, two class features, spells and the standard actions. It only reads the state. Buttons
 * name their deed in data-act, and those of an attack add its index in data-i, for click handlers
 * to act on. The moment passed in changes only which button of the down notice stands out. Helpers
 * return false where there is nothing to draw.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { isDead } from "../../campaign/figures/conditions";
import { deathRule } from "../../campaign/figures/defaults";
import { signed, skillBonus, stealthDis } from "../../campaign/figures/skills";
import type { ListedAttack } from "../../campaign/neighbours";
import type { CampaignState, Feature } from "../../campaign/record";
import { dangerCall, dieShape } from "../../kit/shared";
import { acting } from "../../rules/combat/order";
import { equipment } from "../../rules/gear";
import type { Moment } from "./moment";
import { spells } from "./spells";

function attack({ a: { name, bonus, damage }, i, here, where, inHand }: ListedAttack): Markup {
  // A weapon left elsewhere stays listed with its place, but both its buttons are disabled.
  const isOff = !here && html` disabled`;
  return html`
    <div class="deed ${!here && "elsewhere"}"><p><b>${name}</b>${inHand && html` <small>in hand</small>`}${!here && html` <small>not with you (${where})</small>`}</p>
      <button type="button" class="btn small" data-act="atk" data-i="${i}" aria-label="Hit ${signed(bonus)} with ${name}"${isOff}><i class="die d20"></i>Hit ${signed(bonus)}</button>
      <button type="button" class="btn small" data-act="dmg" data-i="${i}" aria-label="${damage} damage of ${name}"${isOff}>${dieShape(damage)}${damage}</button></div>`;
}

/**
 * Gives the first match in the order of the features, or undefined. The pattern must not carry the
 * global flag, because test would then remember its position from one name to the next.
 */
export const featureNamed = (state: CampaignState, words: RegExp): Feature | undefined =>
  state.features.find(({ name }) => words.test(name));

/**
 * The words serve as both search pattern and button text, so they must hold no characters special
 * to regular expressions. The match ignores case and may sit anywhere in the name.
 */
function power(state: CampaignState, words: string, act: string, die?: Markup): Markup | false {
  const feature = featureNamed(state, new RegExp(words, "i"));
  if (!feature) return false;
  // A feature with 1 of 2 uses left shows (1/2); at 0 the button stays visible but disabled.
  // Without a maximum the sign for infinity takes its place.
  const left = num(feature.usesLeft);
  return html`<button type="button" class="btn small" data-act="${act}"${left <= 0 && html` disabled`}>${die}${words} (${left}/${feature.usesMax ?? "∞"})</button>`;
}

/**
 * Nothing is drawn while the hero has hit points above 0. Below that, a dead hero gets no death
 * save button, only the one that accepts defeat.
 */
function down(state: CampaignState, moment: Moment): Markup | false {
  const { name, hp, deathSaves } = state.character;
  if (num(hp.cur) > 0) return false;
  // Only the label follows the campaign's death rule; the button sends the same act in both cases.
  const rest = deathRule(state) === "respawn" ? "Defeated — respawn" : "Fallen";
  return dangerCall({
    title: `${name} is down`,
    body: html`<p>Death saves <b class="good">${deathSaves.ok}✓</b> / <b class="bad">${deathSaves.fail}✗</b></p>`,
    actions: [
      ...(isDead(state)
        ? []
        : [
            {
              label: html`<i class="die d20"></i>Roll death save`,
              press: html`data-act="deathSave"`,
              ...(moment === "death save" && { look: "ember" as const }),
            },
          ]),
      {
        label: rest,
        press: html`data-act="defeat"`,
        ...(moment === "fallen" && { look: "ember" as const }),
      },
    ],
  });
}

/** What the hero at the keyboard can do now. */
export function deeds(state: CampaignState, moment: Moment): Markup {
  const { name, initiative } = state.character;
  const athletics = signed(skillBonus(state, "Athletics"));
  const hide = stealthDis(state) ? "Hide (Stealth at disadvantage in chain mail)" : "Hide";
  // Undefined when no one is acting, which leaves the panel unlit just as a foe's turn does.
  const isOn = acting(state.combat)?.pc;
  return html`
    <section class="panel deeds ${isOn && "on"}"><header><h2 class="eyebrow">${name} — actions</h2></header>
      ${down(state, moment)}
      <div class="deed-list">${equipment.attackList(state).map(attack)}</div>
      <div class="deed-row">
        ${power(state, "Second Wind", "wind", html`<i class="die d10"></i>`)}${power(state, "Action Surge", "surge")}
        <button type="button" class="btn small" data-act="shove"><i class="die d20"></i>Shove / grapple ${athletics}</button>
        <button type="button" class="btn small" data-act="initRoll"><i class="die d20"></i>Initiative ${signed(initiative)}</button>
      </div>
      ${spells(state)}
      <p class="standard"><b>Standard actions</b> Dash · Disengage · Dodge · Help · ${hide} · Ready · Shove (Athletics ${athletics}) · Use an object</p>
    </section>`;
}
