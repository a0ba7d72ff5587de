import { isFoe } from "../../../campaign/figures/combatants";
import type { CampaignState, Combatant } from "../../../campaign/record";
import { prefs } from "../../../campaign/saves/preferences";
import { view } from "../../../rules/heroes/model";
import { TW } from "../../../tw";
import { paintedMiniature } from "./keys";
import { type Picture, standeeCanvas } from "./standee";

const FACE = 300;

/** The hero's own picture or drawn face; none for players who imagine it. */
function faceOf(state: CampaignState, { hero }: Combatant): string {
  if (prefs.get().mode === "imagination") return "";
  const { character } = hero ? view(state, hero) : state;
  return TW.portrait?.of?.(character).image || TW.portrait?.address?.(character, FACE) || "";
}

async function load(address: string): Promise<HTMLImageElement | undefined> {
  const image = new Image();
  image.src = address;
  try {
    await image.decode();
    return image;
  } catch {
    // The card stands without it.
    return undefined;
  }
}

/** A hero dressed in the character studio, where that is there. */
function bustOf(state: CampaignState, one: Combatant): Promise<Picture> | undefined {
  if (isFoe(one) || !TW.appearance) return undefined;
  const { character } = one.hero ? view(state, one.hero) : state;
  return TW.appearance.bust(character)?.then((bust) => standeeCanvas(one, bust));
}

/** What is printed on a combatant's card: at once where nothing must be loaded. */
export function cardPicture(state: CampaignState, one: Combatant): Picture | Promise<Picture> {
  const bust = bustOf(state, one);
  if (bust) return bust;
  const painted = paintedMiniature(one, state);
  const face = isFoe(one) ? "" : faceOf(state, one);
  if (!painted && !face) return standeeCanvas(one);
  return (async () => {
    const whole = painted && (await load(painted));
    return whole || standeeCanvas(one, face ? await load(face) : undefined);
  })();
}
