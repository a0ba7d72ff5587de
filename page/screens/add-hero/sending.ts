/*
 * Turns the finished form into a hero in the open campaign, or into choices handed to the host.
 * For a new hero both ways use the same checks of name and class choices. These throw a `Refusal`
 * before anything is committed or handed over, which leaves the dialog open with its answers.
 */
import { own } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { toast } from "../../kit/notices";
import type { HeroAnswers } from "../../rules/creation/answers";
import { CLASS_CHOICES } from "../../rules/creation/class-choices";
import { activeId, hero } from "../../rules/heroes/model";
import { add } from "../../rules/party/add";
import { ensure } from "../../rules/party/ensure";
import { firstSkills } from "../../rules/party/first-skills";
import { TW } from "../../tw";
import { type HeroForm, knownSkills, type Making, scores } from "./form";

type Choices = Pick<HeroAnswers, "choice" | "expertise">;

function classChoices(form: HeroForm): Choices {
  const { main, second, expertise1, expertise2 } = form;
  const row = own(CLASS_CHOICES, form.cls);
  const choices: Choices = {};
  if (row) {
    if (!own(row.options, main)) throw new Refusal("Choose a valid class feature.");
    // True, false or undefined: a class without a second list gives undefined, which passes, and
    // `second` is then left out of the choice. Only false is refused.
    const isSecond = row.options2?.includes(second);
    if (isSecond === false) throw new Refusal("Choose a valid class option.");
    choices.choice = { main, ...(isSecond && { second }) };
  }
  if (form.cls === "Rogue") {
    const expertise = [expertise1, expertise2];
    const offered = knownSkills(form);
    // Being on offer is not enough: Stealth twice is refused as well.
    if (expertise1 === expertise2 || !expertise.every((skill) => offered.includes(skill))) {
      throw new Refusal("Choose two different proficient skills for Expertise.");
    }
    choices.expertise = expertise;
  }
  return choices;
}

function nameOf({ name }: HeroForm): string {
  const trimmed = name.trim();
  if (!trimmed) throw new Refusal("Give the hero a name");
  return trimmed;
}

/** Adds the hero to the open campaign; a refusal leaves it as it was. */
export function addHero(making: Making): void {
  // The answers are complete before `commit` begins, so a refused name or class choice never
  // reaches the state.
  const { form, gear } = making;
  const { species, cls, background, drawbacks, startGold } = form;
  const name = nameOf(form);
  const made: HeroAnswers = {
    ...gear,
    name,
    species,
    cls,
    background,
    drawbacks,
    scores: scores(making),
    applySpecies: true,
    skills: firstSkills(cls, background, species),
    ...classChoices(form),
  };
  commit(`${name} joins the party`, (state) => {
    ensure(state);
    // Looked up before `add`, so that the first player's name goes to the hero who was already
    // there.
    const first = hero(state, activeId(state));
    const firstPlayer = form.firstPlayer.trim();
    if (first && firstPlayer) first.player = firstPlayer;
    add(state, {
      hero: made,
      player: form.player.trim(),
      startGold: startGold === "" ? 0 : startGold,
    });
  });
  // Comes after the commit, so a refused hero is not announced.
  toast(`${name} joined the party! Press Play at a hero to switch who is playing.`, "good");
}

/** Hands the choices to the host, who makes the hero. */
export function sendHero({ form, gear, order, options }: Making): void {
  // An empty key also takes this way and is refused, as no hero is found for it.
  if (form.bring !== undefined) {
    const brought = TW.party?.myHeroes?.().find(({ key }) => key === form.bring);
    if (!brought) throw new Refusal("Pick a hero to bring");
    options.onHero?.({ bring: brought.travel });
    return;
  }
  const { level, species, cls, background, method, drawbacks } = form;
  // `order` goes along instead of scores: the host makes the hero and rolls, and the guest only
  // decides which ability gets the higher values.
  options.onHero?.({
    level,
    name: nameOf(form),
    species,
    cls,
    background,
    method,
    order,
    drawbacks,
    ...classChoices(form),
    loadout: gear.loadout,
  });
}
