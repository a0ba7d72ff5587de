import { num } from "../../basics/numbers";
import { isDead } from "../../campaign/figures/conditions";
import type { HeroView } from "../../campaign/record";
import { COLORS, color } from "./colors";
import { activeId, FIRST_HERO_ID, view } from "./model";

/** One hero of the party as the screens and the rules read them. */
export interface PartyEntry {
  id: string;
  name: string;
  player: string;
  color: string;
  /** At the keyboard. */
  active: boolean;
  /** The player has left the table for now. */
  away: boolean;
  /** False for a companion who stays elsewhere. */
  present: boolean;
  location: string;
  assignment: string;
  companion: boolean;
  /** Played by the Game Master. */
  gm: boolean;
  view: HeroView;
}

/** The heroes in party order; a campaign without a party record has its one hero. */
export function list(s: HeroView): PartyEntry[] {
  const rows = s.party?.heroes ?? [{ id: FIRST_HERO_ID, player: "", color: COLORS[0] }];
  return rows.map((row) => {
    const seen = view(s, row.id);
    const present = row.present !== false;
    return {
      id: row.id,
      name: seen.character.name,
      player: row.player || "",
      color: color(row.color),
      active: row.id === activeId(s),
      away: !!row.away,
      present,
      location: (present ? s.meta.location : row.location) || "",
      assignment: row.assignment || "",
      companion: !!row.companion,
      gm: !!row.companion && row.control !== "me",
      view: seen,
    };
  });
}

export function label(entry: Pick<PartyEntry, "name" | "player">): string {
  return entry.player ? `${entry.name} (${entry.player})` : entry.name;
}

/** The average level of the players' heroes. */
export function partyLevel(s: HeroView): number {
  const levels = list(s)
    .filter((entry) => !entry.companion)
    .map((entry) => num(entry.view.character.level) || 1);
  const sum = levels.reduce((total, level) => total + level, 0);
  return Math.max(1, Math.round(sum / (levels.length || 1)));
}

/** At the table, in the scene and alive: only such a hero fights and takes turns. */
export function eligible({ away, present, view }: PartyEntry): boolean {
  return !away && present && !isDead(view);
}

/** Who plays next when the players take turns; nobody when fewer than two can. */
export function nextUp(s: HeroView, after = activeId(s)): PartyEntry | undefined {
  const ready = list(s).filter((entry) => eligible(entry) && !entry.gm);
  if (ready.length < 2) return undefined;
  const playing = ready.findIndex(({ id }) => id === after);
  return ready[(playing + 1) % ready.length];
}
