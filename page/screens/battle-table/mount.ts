import { own } from "../../basics/data";
import { report } from "../../basics/report";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Combatant } from "../../campaign/record";
import { draw } from "../../kit/draw";
import { refuse } from "../../kit/notices";
import { late } from "../../kit/stage/late";
import { graphics } from "../../kit/stage/webgl";
import { acting, order } from "../../rules/combat/order";
import { layout, moveTo, type Square } from "../../rules/combat/squares";
import { type Fight, fightFrom } from "./fight";
import { distanceLine, picked } from "./panel";

export const scene = late(() => import("./scene"));

/** What the screen asked for last. */
let wanted: { host: HTMLElement; fight: Fight } | undefined;
let isComing = false;
/** Known once the device was asked, which takes a while. */
let isOff = false;

function pick(id: string): void {
  picked.id = id;
  const { host } = wanted!;
  if (!host.isConnected) return;
  const distances = host.parentElement?.querySelector<HTMLElement>(".tt-dist");
  if (distances) draw(distances, distanceLine(get()));
  mount(host, get());
}

/** What the player's hand does on the table. */
const answers = {
  settle(id: string, to: Square): void {
    const name = get().combat.list.find((one) => one.id === id)?.name ?? "Someone";
    try {
      commit(`${name} moves`, ({ combat }) => moveTo(order(combat.list), id, to), { silent: true });
    } catch (error) {
      refuse(error, "The miniature could not be moved.");
    }
    pick(id);
  },
  /** Once more on the same one, and nobody is picked; a click on the table changes nothing. */
  click(id: string | undefined): void {
    if (id) pick(id === picked.id ? "" : id);
  },
};

const STEPS: Readonly<Record<string, Square>> = {
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
};

/** What the hand does, done with keys: Space takes up the next miniature, the arrows move it. */
export function tableKey(event: KeyboardEvent): void {
  const list = order(get().combat.list);
  const place = list.findIndex(({ id }) => id === picked.id);
  const step = own(STEPS, event.key);
  const from = layout(list).get(picked.id);
  if (event.key === " ") pick(list[place + 1]?.id ?? "");
  else if (step && from) answers.settle(picked.id, { x: from.x + step.x, y: from.y + step.y });
  else return;
  event.preventDefault();
}

export const canShow = (): boolean => !isOff;

function show(): boolean {
  const { host, fight } = wanted!;
  const place = host.querySelector("canvas") ?? host.appendChild(document.createElement("canvas"));
  try {
    scene.here!.show(place, fight, answers);
    return true;
  } catch (error) {
    report(error);
    return false;
  }
}

/** The screen is seen first; then come the drawing library and the table. */
async function begin(): Promise<void> {
  isComing = true;
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  isOff = !graphics().works;
  const isHere = !isOff && !!(await scene.load());
  isComing = false;
  const { host } = wanted!;
  if (host.isConnected && !(isHere && show())) host.parentElement?.remove();
}

/** Shows the fight in its place on the screen; false where nothing can be drawn so. */
export function mount(
  host: HTMLElement,
  state: CampaignState,
  list: readonly Combatant[] = order(state.combat.list),
  turn = acting(state.combat)?.id,
): boolean {
  if (isOff) return false;
  wanted = { host, fight: { ...fightFrom(state, list, turn), picked: picked.id } };
  if (scene.here) return show();
  if (!isComing) void begin();
  return true;
}
