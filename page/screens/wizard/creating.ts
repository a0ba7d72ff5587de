import { clone } from "../../basics/data";
import { library } from "../../campaign/library/library";
import { get } from "../../campaign/live/open";
import { toast } from "../../kit/notices";
import { gm } from "../../master";
import { core } from "../../rules/core";
import { PRESETS } from "../../rules/creation/presets";
import { QUICK_HEROES, type QuickHero } from "../../rules/creation/quick-heroes";
import { quickName } from "../../rules/creation/quick-name";
import { STANDARD_ARRAY } from "../../rules/creation/scores";
import { firstSkills } from "../../rules/party/first-skills";
import { TW } from "../../tw";
import { type Answers, isFreshLibrary } from "./answers";
import { keepSkills, skillPicks } from "./chips";
import { settled } from "./hero";
import { deal } from "./scores";
import { STEPS } from "./steps";

const MEET_MS = 7000;
const STARTING_MS = 6000;

/** Adds the campaign and opens it; what refuses it is thrown before anything has changed. */
export function createCampaign(answers: Answers, close: () => void): void {
  const { preset, name, town, trackName, startGold, hero, autoBegin } = answers;
  const state = core.blankState({
    ...answers,
    name: name.trim() || "New campaign",
    town: town.trim() || "Zizuziru",
    format: PRESETS[preset].format,
    startGold: startGold === "" ? 0 : startGold,
    track: !!trackName || !!PRESETS[preset].track,
    hero: { ...settled(hero), name: hero.name.trim() },
  });
  const id = core.addCampaign(state);
  close();
  const { active, campaigns } = library();
  if (!autoBegin) toast(`Welcome to ${state.campaign.name}!`, "good");
  const real = campaigns.filter(({ placeholder }) => !placeholder);
  TW.go?.(real.length > 1 ? "home" : "story");
  // The campaign before stays open when it can't be saved: no story may begin in it.
  if (autoBegin && active === id && gm.ready().ok && !get().saga.turns.length) void gm.begin();
}

/** A ready-made elf picks the Perception that elves have anyway: another skill takes its place. */
function fillSkills(form: Answers["hero"], { cls, background, species }: QuickHero["hero"]): void {
  keepSkills(form);
  const others = firstSkills(cls, background, species).filter((one) => !form.skills.includes(one));
  form.skills = [...form.skills, ...others].slice(0, skillPicks(form));
}

/** Lays a ready-made hero over the answers; name, persona, era and kit stay. */
export function takeReadyMade(answers: Answers, index: number): string {
  const { label, hero } = QUICK_HEROES[index] ?? QUICK_HEROES[0]!;
  Object.assign(
    answers.hero,
    { flex: [], extraSkills: [], expertise: [], choice: {} },
    { lineage: true, applySpecies: true, drawbacks: false, portrait: undefined },
    { method: "standard", pool: STANDARD_ARRAY },
    clone(hero),
  );
  fillSkills(answers.hero, hero);
  deal(answers);
  return label;
}

/** One press to a story: a new player's begins by itself, any other is shown first. */
export function quickStart(answers: Answers, close: () => void): void {
  const { hero } = answers;
  Object.assign(answers, {
    preset: "standard",
    modules: PRESETS.standard.modules,
    trackName: "",
    step: STEPS.length - 1,
    autoBegin: isFreshLibrary(),
  });
  answers.name ||= "My first adventure";
  const label = takeReadyMade(answers, 0).toLowerCase();
  hero.name = quickName(get());
  const meet = `Meet ${hero.name}, a ${label}.`;
  if (answers.autoBegin) {
    toast(`${meet} Your story is starting…`, "good", { ms: STARTING_MS });
    createCampaign(answers, close);
  } else toast(`${meet} Press Create campaign to start playing.`, "good", { ms: MEET_MS });
}
