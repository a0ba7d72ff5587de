/*
 * Wires the map screen: it registers the view, answers clicks and the status field, and publishes
 * the town geometry and directions on TW. Choices of page and place go into the map's memory and
 * cause a redraw, whereas zooming and centring only move the camera of the current stage. After
 * each drawing the sheet is measured, laid out and made to listen.
 */
import { own } from "../../basics/data";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Contact } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { UNCHARTED } from "../../rules/map/atlas";
import { directionOf } from "../../rules/map/directions";
import { townLots } from "../../rules/map/lots";
import { clearOf, overlaps, TOWN_HEIGHT, TOWN_WIDTH, townGeo } from "../../rules/map/town";
import { STATUS } from "../../rules/world/tables";
import { TW } from "../../tw";
import { edit } from "../world/editor";
import { fitting, zoomed } from "./camera";
import { listenOn } from "./gestures";
import { cameraKey, memoryOf, shownPage } from "./memory";
import { screen } from "./screen";
import { currentStage, glide, layOut } from "./stage";

const mapTown = {
  geo: townGeo,
  lots: townLots,
  overlaps,
  clearOf,
  size: { width: TOWN_WIDTH, height: TOWN_HEIGHT },
};

declare module "../../tw" {
  interface Modules {
    mapDirection: typeof directionOf;
    mapTown: typeof mapTown;
  }
}

TW.mapDirection = directionOf;
TW.mapTown = mapTown;

/** Turns to another page or picks a place, and draws again. */
function turnTo(choice: Partial<ReturnType<typeof memoryOf>>): void {
  // Writes into the remembered object itself; shownPage works out the page and the picked place
  // from it at the next drawing.
  Object.assign(memoryOf(get()), choice);
  TW.render?.();
}

const pickedPlace = (): Contact | undefined => shownPage(get()).picked;

const ZOOM = 1.35;

function zoom(factor: number): void {
  const stage = currentStage();
  // Does nothing until a sheet has been laid out, as there is no camera to move before.
  if (stage) glide(zoomed(stage.cameras[stage.key]!, factor, stage.frame));
}

const clicks: ClickTable = {
  pick: ({ id }) => turnTo({ sel: id }),
  // The pick and the open area belong to the page being left, so both are cleared.
  region: ({ region }) => turnTo({ region, sel: undefined, inside: "" }),
  area: ({ id }) => turnTo({ inside: id, sel: undefined }),
  openInside: () => turnTo({ inside: pickedPlace()?.id, sel: undefined }),
  // Steps out by one level: the area just left becomes the pick, and the page is the area around
  // it, or the region's own where there is none.
  outside() {
    const { open, atlas } = shownPage(get());
    if (open) turnTo({ sel: open.id, inside: atlas.outer(open)?.id ?? "" });
  },
  editPlace() {
    const place = pickedPlace();
    // The editor is given a position in the list of contacts, not an id.
    if (place) edit(get().story.contacts.indexOf(place), "Places");
  },
  addPlace() {
    const { region } = shownPage(get());
    // Uncharted is a page of the map and no region to store, so the new place starts with an empty
    // one.
    edit(undefined, "Places", { region: region === UNCHARTED ? "" : region });
  },
  nearer: () => zoom(ZOOM),
  // The exact inverse of nearer: from 2 to 2.7 and back to 2, as long as no limit cuts in.
  further: () => zoom(1 / ZOOM),
  findHere() {
    const stage = currentStage();
    const { here, positions } = stage?.page ?? {};
    const place = here && positions?.get(here.id);
    // Comes as near as 1.8 but never draws back: 1.2 becomes 1.8, and 3 stays 3.
    if (stage && place) glide({ ...place, z: Math.max(1.8, stage.cameras[stage.key]!.z) });
  },
  showAll() {
    const stage = currentStage();
    if (stage) glide(fitting(stage.page.positions, stage.frame, !!stage.page.open));
  },
};

const done: FieldTable = {
  status(value) {
    const status = String(value);
    const label = own(STATUS, status);
    const id = pickedPlace()?.id;
    // An unknown status or a missing pick changes nothing.
    if (!label || !id) return;
    // Searches by id in whatever state it is given, since the change must be made on the state
    // that commit passes in.
    const find = ({ story }: CampaignState) => story.contacts.find((one) => one.id === id);
    commit(`${find(get())?.name}: ${label}`, (state) => {
      const place = find(state);
      if (place) place.mapStatus = status;
    });
    // At a friend's table the step is refused: the row must show again what holds there.
    if (find(get())?.mapStatus !== status) TW.render?.();
  },
};

/** The sheet takes the height that the window leaves below what stands over it. */
function noteRoom(root: HTMLElement): void {
  const book = root.querySelector(".atlas-book");
  if (!book) return;
  // With the scroll added, the distance counts from the top of the document and stays the same
  // however far the page is scrolled.
  const above = Math.round(book.getBoundingClientRect().top + scrollY);
  root.style.setProperty("--above", `${above}px`);
}

/** The open page's tab stands in the middle of a strip that is too long. */
function showTab(root: HTMLElement): void {
  const tab = root.querySelector<HTMLElement>(".index-tabs > [aria-pressed=true]");
  const strip = tab?.parentElement;
  // A tab 100 wide at 500 in a strip 300 wide scrolls it to 400, which leaves 100 on either side.
  if (tab && strip) strip.scrollLeft = tab.offsetLeft - (strip.clientWidth - tab.offsetWidth) / 2;
}

view({
  ...PLACES.map,
  render: (_root, state) => screen(state, shownPage(state)),
  clicks,
  done,
  drawn(root, state) {
    noteRoom(root);
    const sheet = root.querySelector<HTMLElement>(".map-sheet");
    if (!sheet) return;
    const page = shownPage(state);
    const key = cameraKey(page);
    // Asked before layOut, while the stage still tells of the previous drawing. A redraw of the
    // same page thus leaves the strip where the player scrolled it.
    if (currentStage()?.key !== key) showTab(root);
    layOut(sheet, page, key, memoryOf(state).cam);
    // May run after every drawing: a sheet that is already wired is passed over.
    listenOn(sheet);
  },
});
