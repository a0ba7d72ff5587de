import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import type { HeroLook } from "../../campaign/record";
import { toast } from "../../kit/notices";
import { list } from "../../rules/heroes/list";
import { withHero } from "../../rules/heroes/model";
import { normalize } from "../look/look";
import type { Studio } from "./layout";

export interface StudioOptions {
  character?: PortraitSubject;
  title?: string;
  /** Exactly false keeps the dialog open. Without it the look goes to the hero in the campaign. */
  onSave?(look: HeroLook): unknown;
}

/** The hero of the party whose record this very one is. */
export const heroIdOf = (hero: PortraitSubject): string | undefined =>
  list(get()).find(({ view }) => view.character === hero)?.id;

/** Gives the look to the hero; false keeps the dialog open. */
export function save(
  { draft, preview }: Studio,
  heroId: string | undefined,
  options: StudioOptions,
) {
  if (preview.state !== "shown") {
    const text = "Retry the preview before saving this look.";
    toast(preview.state === "failed" ? text : "Your look is still loading.");
    return false;
  }
  const { hero, look } = draft;
  const realistic = normalize(look);
  if (options.onSave) return options.onSave({ ...hero.portrait, realistic });
  if (!heroId) {
    throw new Refusal("Open this character from the campaign, or provide a save callback.");
  }
  return commit(`${hero.name || "Hero"}'s new look`, (state) =>
    withHero(state, heroId, ({ character }) => {
      // The classic look as it is by now: it may have changed while the studio was open.
      character.portrait = { ...character.portrait, realistic };
    }),
  );
}
