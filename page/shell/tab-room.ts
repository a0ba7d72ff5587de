/** What leaves the tabs of the screens, in this order, before a second row comes. */
const GIVES_WAY = ["close", "no-icons", "narrow"] as const;

/** Tabs that need more room than there is stand closer, then lose their icons, then some of their size. */
function makeRoom(nav: HTMLElement): void {
  nav.classList.remove(...GIVES_WAY);
  for (const look of GIVES_WAY) {
    const last = nav.lastElementChild;
    const first = nav.firstElementChild;
    if (!(first instanceof HTMLElement && last instanceof HTMLElement)) return;
    if (last.offsetTop === first.offsetTop) return;
    nav.classList.add(look);
  }
}

let watched: ResizeObserver | undefined;
let names = "";

/** Keeps the tabs in one row, whatever the window's width and the screens of the campaign. */
export function keepOneRow(nav: HTMLElement): void {
  if (!watched) {
    watched = new ResizeObserver(() => makeRoom(nav));
    watched.observe(nav);
    // The letters' own widths are known only now.
    void document.fonts?.ready.then(() => makeRoom(nav));
  }
  // To measure costs a layout of the page: only where another tab has come.
  if (names === nav.textContent) return;
  names = nav.textContent ?? "";
  makeRoom(nav);
}
