/*
 * Gathers the player's own heroes from the campaigns in this device's library, and copies one of
 * them into the open campaign. `all` goes from library entries through `dataOf`, which takes the
 * live state of the campaign on screen or parses the stored JSON of another, to one flat list of
 * rows. `bring` finds its source through `dataOf` too, and writes only in its last step, through
 * `commit`, after its refusals. Ownership is settled in two steps: a campaign by the account
 * recorded for it, a hero by the player's name.
 */
import { isRecord } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { folded } from "../../basics/texts";
import { isDead } from "../../campaign/figures/conditions";
import { entryOf, type LibraryEntry, library } from "../../campaign/library/library";
import { campaignJSON, isOnScreen } from "../../campaign/library/lifecycle";
import { commit } from "../../campaign/live/commit";
import { isRemote } from "../../campaign/live/guest-view";
import { get } from "../../campaign/live/open";
import type { CampaignState, HeroSheet } from "../../campaign/record";
import { cloud } from "../../online/cloud";
import { recordHere } from "../../online/sync/records-here";
import { list } from "../../rules/heroes/list";
import { hero } from "../../rules/heroes/model";
import { addBrought } from "../../rules/travel/arriving";
import { keptHere, travelHero } from "../../rules/travel/leaving-home";
import { campaignFrom } from "../../rules/travel/own-heroes";

/** One hero of the player's, wherever they play. */
export interface OwnHero {
  campaignId: string;
  campaign: string;
  heroId: string;
  /** The campaign is the one on this page. */
  open: boolean;
  /** At that campaign's keyboard. */
  active: boolean;
  name: string;
  ancestry: string;
  classPath: string;
  level: number;
  /**
   * Partial because a sheet may have no hit points: the row then holds an empty object, and
   * whoever shows them must allow for absent numbers.
   */
  hp: Partial<HeroSheet["hp"]>;
  player: string;
  dead: boolean;
  locked: boolean;
  where: string;
  day: number;
  /**
   * The hero's whole sheet, from which the card has the portrait drawn.
   */
  portrait: HeroSheet;
}

/** Whether the hero of a player called so is the signed-in player's own. */
export function mine(player: string): boolean {
  const name = folded(player);
  // A hero with no player's name counts as one's own, signed in or not. Signed out, a hero with a
  // name on it never does, since `own` is then empty.
  if (!name) return true;
  const { user } = cloud;
  const own = cloud.signedIn() ? [user?.username, user?.name, cloud.username()] : [];
  return own.some((one) => folded(one) === name);
}

/** Another account's campaign on this device. */
function theirs(id: string): boolean {
  const { user } = recordHere(id);
  // Both accounts must be known and differ. A campaign with no recorded user stays in the list,
  // and so does each one while no account is known here.
  return !!user && !!cloud.user?.id && user !== cloud.user.id;
}

/** At a friend's table their campaign is on screen, and none of the player's own. */
function dataOf(id: string): CampaignState | undefined {
  if (isOnScreen(id)) return get();
  try {
    return campaignFrom(campaignJSON(id));
  } catch {
    // A save that can't be read costs only its own heroes: `all` goes on with the other campaigns,
    // and `bring` turns the `undefined` into a refusal.
    return undefined;
  }
}

function heroesOf(entry: LibraryEntry): OwnHero[] {
  const state = dataOf(entry.id);
  // The casts below rest on this check: a campaign without a character record gives no rows.
  if (!isRecord(state?.character)) return [];
  const { campaign, meta } = state as CampaignState;
  return list(state as CampaignState)
    .filter(({ companion, player }) => !companion && mine(player))
    .map(({ id, active, player, view }) => {
      const { character } = view;
      // Gaps in a sheet are filled here, so that the cards needn't ask: a level that comes out as
      // 0 becomes 1, and a campaign without a name takes the library's name for it, then plain
      // "Campaign".
      return {
        campaignId: entry.id,
        campaign: campaign.name || entry.name || "Campaign",
        heroId: id,
        open: isOnScreen(entry.id),
        active,
        name: character.name || "Hero",
        ancestry: character.ancestry || "",
        classPath: character.classPath || "",
        level: num(character.level) || 1,
        hp: character.hp ?? {},
        player,
        dead: isDead(view),
        locked: !!character.keepHere,
        where: meta.location || "",
        day: meta.day,
        portrait: character,
      };
    });
}

/** Every hero of the player's, those of the open campaign first. */
export function all(): OwnHero[] {
  const entries = library().campaigns.filter(({ id }) => !theirs(id));
  const isOpen = ({ id }: LibraryEntry): boolean => isOnScreen(id);
  // Two filters keep the library's order within each group: with C open, A, B, C becomes C, A, B.
  const sorted = [...entries.filter(isOpen), ...entries.filter((entry) => !isOpen(entry))];
  return sorted.flatMap(heroesOf);
}

/** Adds a copy of a hero to the open campaign; gives its id there. The original stays as it is. */
export function bring(campaignId: string, heroId: string): string {
  // Comes before the first `get()`, which at a friend's table gives the friend's campaign.
  if (isRemote()) {
    throw new Refusal(
      "You're at a friend's table: bring one of your heroes when you join their game.",
    );
  }
  if (campaignId === get().campaign.id) {
    throw new Refusal("That hero is already in this campaign.");
  }
  // An id that isn't in the library ends as the same refusal as a save that can't be read.
  const state = entryOf(campaignId) && dataOf(campaignId);
  if (!state) throw new Refusal("That campaign could not be read.");
  const row = hero(state, heroId);
  if (row?.companion) throw new Refusal("Companions stay with their own party.");
  const travelling = travelHero(state, heroId);
  const { name } = travelling.character;
  // The window offers no button for a locked hero, but `bring` can also be called through
  // `TW.heroes`, so the lock has to hold here.
  if (keptHere(state, heroId)) {
    const home = state.campaign.name || entryOf(campaignId)?.name || "their campaign";
    throw new Refusal(
      `${name || "That hero"} is kept in ${home}: their host locked them to that campaign.`,
    );
  }
  const label = `${name} joins the party`;
  // What `addBrought` returns comes back through `commit`: the id of the copy, by which the caller
  // can pick it.
  return commit(label, (open) => addBrought(open, travelling, row?.player ?? ""))!;
}
