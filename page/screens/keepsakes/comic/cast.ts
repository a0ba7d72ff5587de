import { report } from "../../../basics/report";
import type { CampaignState } from "../../../campaign/record";
import { list, type PartyEntry } from "../../../rules/heroes/list";
import { TW } from "../../../tw";

/** What of a portrait's prompt tells the hero's looks, and nothing of the picture. */
const LOOKS =
  /^(?:Adult |(?:Subject|Face|Skin|Hair|Facial hair|Horns|Clothing|Wearing|Headgear|Gear|Accessories|Distinctive mark):)/;

/** A look of the character studio is told in one paragraph, a sentence for each aspect. */
const aspects = (prompt: string): string[] =>
  prompt.split(prompt.includes("\n") ? "\n" : /(?<=\.) /);

const UNDESIGNED =
  "Look: no portrait chosen yet. Give them a look that fits their species and class, and keep it identical on every page.";

function look({ view: { character } }: PartyEntry): string {
  if (/^Beast companion/.test(character.classPath ?? "")) {
    const species = character.ancestry?.toLowerCase() || "animal";
    return `A real ${species}: an animal on four legs, not a person, no clothes or armour.`;
  }
  if (!character.portrait) return UNDESIGNED;
  try {
    return aspects(TW.portrait?.prompt?.(character) ?? "")
      .filter((line) => LOOKS.test(line))
      .join(" ")
      .replace(/^Subject:\s*/, "");
  } catch (error) {
    // One hero's odd look must not cost the others their comic.
    report(error);
    return "";
  }
}

function line(entry: PartyEntry): string {
  const { ancestry, classPath } = entry.view.character;
  const kin = [ancestry, classPath].filter(Boolean).join(" ");
  const who = `${entry.name}${kin && ` — ${kin}`}${entry.companion ? " (companion)" : ""}`;
  return `- ${who}. ${look(entry) || "Look: as the story describes them."}`;
}

/** Everybody of the party, who must look the same on every page. */
export function cast(state: CampaignState): string {
  return list(state).map(line).join("\n");
}
