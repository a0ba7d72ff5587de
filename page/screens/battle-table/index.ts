import { isKeyOf } from "../../basics/data";
import type { CampaignState } from "../../campaign/record";
import { pageClick } from "../../kit/delegate";
import { feetBetween, layout } from "../../rules/combat/squares";
import { TW } from "../../tw";
import { canShow, mount, scene, tableKey } from "./mount";
import { panelOf } from "./panel";
import { LOOKS } from "./view";

/** The fight as a place: miniatures on a mat. */
const tabletop = {
  layout,
  feet: feetBetween,
  mount,
  /** One step of the camera: "top", "in" or "out". */
  view(word: string): void {
    if (isKeyOf(LOOKS, word)) scene.here?.look(word);
  },
  /** Where a miniature is seen on the page, for tests. */
  _placeOf: (id: string) => scene.here?.placeOf(id),
  /** Heroes dressed in the character studio, where that is there. */
  ...TW.appearance?.busts,
};

/** What the Combat screen shows of it. */
export const battleTable = {
  panel: (state: CampaignState) => state.combat.list.length > 0 && canShow() && panelOf(state),
  drawn(root: HTMLElement, state: CampaignState): void {
    const host = root.querySelector<HTMLElement>(".tt-host");
    if (!host) return;
    host.onkeydown = tableKey;
    if (!mount(host, state)) host.parentElement?.remove();
  },
};

pageClick("data-table-look", tabletop.view);

declare module "../../tw" {
  interface Modules {
    tabletop: typeof tabletop;
    battleTable: typeof battleTable;
  }
}

TW.tabletop = tabletop;
TW.battleTable = battleTable;
