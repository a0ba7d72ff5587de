/*
 * Registers the owners' screen and keeps its numbers fresh. `drawn` asks for numbers when there
 * are none or they have aged, and sets a timer for the next question; `load` calls `paint` once an
 * answer or an error is in `held`. Searching and listing more accounts redraw the roster alone.
 */
import { draw } from "../../kit/draw";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import { screen } from "./screen";
import { EVERY, held, isCreator, load, owner, reset, searchFor, showMore } from "./statistics";
import { rosterRows } from "./tables";

const isShown = (): boolean => document.getElementById("view")?.dataset.view === "creator";

/** Only this screen: the numbers say nothing to any other. */
function paint(): void {
  // An answer can come after the owner has left, and must not be drawn over another screen.
  const root = document.getElementById("view");
  if (root && isShown() && isCreator()) draw(root, screen(), { screen: "creator" });
}

function refresh(): void {
  // `load` marks the question as under way before its first `await`, so the `paint` below already
  // sees it.
  const done = load(paint);
  // The button says that it is at work.
  paint();
  void done;
}

function paintRows(): void {
  const rows = document.querySelector<HTMLElement>("[data-creator=roster]");
  if (rows && held.statistics) draw(rows, rosterRows(held.statistics));
}

let timer: ReturnType<typeof setInterval> | undefined;

function drawn(): void {
  const { statistics, error, loadedAt } = held;
  const isOld = Date.now() - loadedAt >= EVERY;
  // Without numbers, an earlier error stops the question here; the timer and the Refresh button
  // can still ask again.
  if (statistics ? isOld : !error) void load(paint);
  // One timer at most, however often the screen is drawn.
  clearInterval(timer);
  timer = setInterval(() => {
    if (isShown() && isCreator()) void load(paint);
    else clearInterval(timer);
  }, EVERY);
}

view({
  ...PLACES.creator,
  render: screen,
  drawn,
  clicks: {
    refreshNumbers: refresh,
    moreAccounts() {
      showMore();
      paintRows();
    },
  },
  typing: {
    searchAccounts(words) {
      searchFor(String(words));
      paintRows();
    },
  },
});

/** What one owner saw is gone before the next account comes. */
let before = owner();
cloud.onChange(() => {
  const now = owner();
  // Signing out counts too, as `owner` is then empty. A change that leaves the same owner signed
  // in keeps the numbers.
  if (now !== before) reset();
  before = now;
});

declare module "../../tw" {
  interface Modules {
    creatorView: { isCreator(): boolean; reset(): void; EVERY: number };
  }
}

TW.creatorView = { isCreator, reset, EVERY };
