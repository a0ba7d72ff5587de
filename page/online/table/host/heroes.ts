import { folded, sameName } from "../../../basics/texts";
import { commit } from "../../../campaign/live/commit";
import { get } from "../../../campaign/live/open";
import type { PartyHero } from "../../../campaign/record";
import { list, type PartyEntry } from "../../../rules/heroes/list";
import { activeId, hero, on, view } from "../../../rules/heroes/model";
import type { Guest, HostTable } from "./table";

/* Whose hero is whose at the table. Who has an account finds their hero again at every later one. */

type Player = Pick<Guest, "name" | "uid">;
type FreeHero = { id: string; name: string };

const MOST_OFFERED = 6;

const rowOf = ({ id }: FreeHero): PartyHero | undefined => hero(get(), id);

/** The players' heroes of a party; who plays alone has nobody to hand out. */
const players = (): PartyEntry[] =>
  on(get()) ? list(get()).filter(({ companion }) => !companion) : [];

const held = ({ guests }: HostTable): Set<string | undefined> =>
  new Set([...guests.values()].map(({ heroId }) => heroId));

/** The heroes that no guest plays. */
export function freeHeroes(table: HostTable): FreeHero[] {
  const state = get();
  if (!on(state)) return [{ id: activeId(state), name: state.character.name }];
  const taken = held(table);
  return players().filter(({ id }) => !taken.has(id));
}

const isParked = ({ id }: FreeHero): boolean => on(get()) && id !== activeId(get());

/** The heroes that the host may hand to somebody who asks. */
export const unclaimedHeroes = (table: HostTable): FreeHero[] =>
  freeHeroes(table).filter((free) => isParked(free) && !rowOf(free)?.playerId);

export function heroOfAccount({ guests }: HostTable, uid: string): string | undefined {
  if (!uid) return undefined;
  const others = [...guests.values()].filter((guest) => guest.uid !== uid);
  const isOthers = (id: string): boolean => others.some(({ heroId }) => heroId === id);
  return players().find((one) => rowOf(one)?.playerId === uid && !isOthers(one.id))?.id;
}

function heroOfName(table: HostTable, name: string): string | undefined {
  const isPlayers = (free: FreeHero): boolean => sameName(rowOf(free)?.player, name);
  return folded(name) ? unclaimedHeroes(table).find(isPlayers)?.id : undefined;
}

/** The hero with whom somebody sits down whom the host picked none for. */
export const heroFor = (table: HostTable, { name, uid }: Player): string | undefined =>
  heroOfAccount(table, uid) ?? heroOfName(table, name);

function belongsTo(free: FreeHero, { name, uid }: Player): boolean {
  const { playerId, player } = rowOf(free) ?? {};
  if (playerId) return playerId === uid;
  return !!folded(name) && (sameName(player, name) || sameName(free.name, name));
}

/** The heroes that a guest may take up again. */
export function heroesOf(table: HostTable, guest: Player) {
  const own = freeHeroes(table).filter((free) => isParked(free) && belongsTo(free, guest));
  return own.slice(0, MOST_OFFERED).map(({ id }) => {
    const { name, classPath, level } = view(get(), id).character;
    return { id, name, cls: classPath || "", level: level || 1 };
  });
}

export const heroName = (id: string | undefined): string => view(get(), id ?? "").character.name;

/** Writes down who plays the hero. */
export function claim(id: string, { name, uid }: Player): void {
  if (!on(get()) || !hero(get(), id)) return;
  commit(
    `${name} plays ${heroName(id)}`,
    (state) => {
      const row = hero(state, id)!;
      row.player = name;
      if (uid) row.playerId = uid;
    },
    { silent: true, noUndo: true },
  );
}
