import { type Drawable, html, type Markup } from "../../basics/markup";
import { inDanger } from "../../campaign/figures/danger";
import { type Dial, dialFigures } from "./dials";
import { pointsBar } from "./gauge";
import type { HeroGlance } from "./hero";
import { lanternWindow } from "./portrait";
import { type Action, actionButton, type Press, unseen } from "./press";

export interface DeathSaves {
  ok: number;
  fail: number;
}

const NEEDED = 3;

/** What a press on a mark is known by: the first success has place 0. */
export type MarkPress = (kind: keyof DeathSaves, place: number) => Press;

function marks(label: string, count: number, look: keyof DeathSaves, press?: MarkPress): Markup {
  const full = Array.from({ length: NEEDED }, (_, index) => index < count);
  if (press) {
    return html`
      <span class="save-marks ${look}" role="group" aria-label="${label}"><small>${label}</small>
        <span>${full.map(
          (on, place) =>
            html`<button type="button" class="${on && "on"}" aria-pressed="${String(on)}" aria-label="${label} ${place + 1}" ${press(look, place)}></button>`,
        )}</span></span>`;
  }
  return html`
    <span class="save-marks ${look}"><small>${label}</small>${unseen(`${count} of ${NEEDED}`)}
      <span aria-hidden="true">${full.map((on) => html`<i class="${on && "on"}"></i>`)}</span></span>`;
}

/** The successes and failures of a hero who is down. */
export function deathSaves({ ok, fail }: DeathSaves, press?: MarkPress): Markup {
  return html`
    <div class="death-saves">${marks("Successes", ok, "ok", press)}${marks("Failures", fail, "fail", press)}</div>`;
}

export interface HeroPlate {
  hero: HeroGlance;
  /** The large picture; without one the dark figure stands in the window. */
  picture?: Markup;
  editPicture?: Press;
  /** Damage, Heal, Temp HP. */
  actions?: readonly Action[];
  /** At 0 hit points: the marks and what can be done. */
  saves?: DeathSaves;
  markSave?: MarkPress;
  saveActions?: readonly Action[];
  figures: readonly Dial[];
  /** Rests, Inspiration, conditions. */
  below?: Drawable;
}

const row = (actions: readonly Action[] | undefined): Markup | false =>
  !!actions?.length &&
  html`<div class="plate-actions">${actions.map((one) => actionButton(one))}</div>`;

/** The hero's lantern: what they have left, at the left of everything about them. */
export function heroPlate(plate: HeroPlate): Markup {
  const { hero, picture, editPicture, actions, saves, markSave, saveActions } = plate;
  const { figures, below } = plate;
  const { name, color, hp, maxHp, tempHp = 0 } = hero;
  const isDanger = inDanger(hp, maxHp);
  const isLong = Math.max(hp, maxHp) > 99;
  return html`
    <section class="hero-plate ${isDanger && "danger"}" style="--hero: ${color}" aria-label="${name}">
      <div class="plate-top">
        ${lanternWindow({
          name,
          color,
          isDanger,
          ...(picture && { portrait: picture }),
          ...(editPicture && { press: editPicture, pressName: `Change how ${name} looks` }),
        })}
        <div class="plate-points">
          ${tempHp > 0 && html`<i>+${tempHp} temporary</i>`}
          <p class="${isLong && "long"}">${unseen("Hit points")}<b>${hp}</b> <small>/ ${maxHp}</small></p>
          ${pointsBar(hero)}
        </div>
        ${saves && deathSaves(saves, markSave)}${row(saveActions)}${row(actions)}
      </div>
      <div class="plate-figures">${dialFigures(figures)}</div>
      ${below && html`<div class="plate-below">${below}</div>`}
    </section>`;
}
