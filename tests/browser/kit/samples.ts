/*
 * Sets up a test page that draws one of three registered views into the `#view` element and hands
 * its controls to the tests as `window.samples`. A test changes `scene` and calls `render`, or
 * goes through `commit` or `go`; each draw then reads `scene` and `current` afresh. Parts that
 * depend on `scene` are therefore functions, while fixed parts are markup built once at load. The
 * steps at the end run in order: views are registered, a campaign state is set, the view is
 * chosen, the hooks for drawing are connected, and only then comes the first draw.
 */
import "../../../page/styles/index.css";
import "./samples.css";
import { html, type Markup } from "../../../page/basics/markup";
import { commit } from "../../../page/campaign/live/commit";
import { onChange } from "../../../page/campaign/live/events";
import { get, setState } from "../../../page/campaign/live/open";
import { ICON_NAMES } from "../../../page/kit/icons";
import { palette, THEMES, type ThemeKey } from "../../../page/kit/themes";
import { ui } from "../../../page/kit/ui";
import { drawView, type View, view, views } from "../../../page/kit/views";
import { blankState } from "../../../page/rules/creation/blank-state";
import { TW } from "../../../page/tw";
import { pieces, pressed } from "./pieces";
import "./sounds";

/** What the tests change before they draw again. */
const scene = {
  news: false,
  guests: 12,
  /** The guest who has gone home. */
  gone: -1,
  town: "Briar Glen",
  /** How many rows of a list the layout leaves in sight. */
  cap: 100,
};

const section = (title: string, body: Markup): Markup =>
  html`<section class="panel"><div class="eyebrow">${title}</div>${body}</section>`;

/**
 * Built once at load, so no value from `scene` may be used in it: it would stay as it was at that
 * moment.
 */
const story = html`
  <article class="leaf"><div class="story">
    <p class="initial">The bellows had been still since morning, and the coals in the great hearth wore a skin of grey. You push the door with your shoulder; it gives a hand’s breadth and stops against something soft.</p>
    <p>“Mind the cat,” says a voice from behind the anvil. <em>Old Bessa</em> doesn’t look up. She is turning a lantern in her hands, looking for the place where the light got out. “You’re late. The river took the bridge on day 12, and with it 40 sacks of charcoal.”</p>
  </div></article>`;

/**
 * A function because the town is read on each draw. The other fields start from fixed values and
 * nothing here stores what is typed into them.
 */
const controls = (): Markup => html`
  <div class="form-grid">
    <div class="field"><label>Town</label><input id="town" data-field="town" value="${scene.town}"></div>
    <div class="field"><label>Notes</label><textarea rows="2" placeholder="What the hero should remember"></textarea></div>
    <label class="check"><input type="checkbox" checked> Floating forge embers</label>
    <div class="field"><label>Darken it</label><input type="range" min="0" max="1" step=".05" value=".3"></div>
  </div>`;

/**
 * Each `data-act` must be a key of `samples.clicks`. The buttons without one are there for their
 * looks.
 */
const buttons = html`
  <p class="row">
    <button class="btn primary" data-act="edit">${ui.icon("edit")}Edit the contract</button>
    <button class="btn" data-act="letter">Read the letter</button>
    <button class="btn ghost" data-act="notices">Show notices</button>
    <button class="btn danger" data-act="remove">${ui.icon("trash")}Delete</button>
  </p>
  <p class="row">
    <button class="btn ember">${ui.icon("flame")}Strike</button>
    <button class="btn small">Small</button>
    <button class="btn" disabled>Not now</button>
    <span class="choices">
      <button class="btn on">Normal</button><button class="btn">Wide</button><button class="btn">Full width</button>
    </span>
  </p>`;

const TONES = ["good", "warn", "bad", "info", "gold", "cyan", "magic", "muted"] as const;

const signs = html`
  <p class="row">${TONES.map((tone) => ui.tag(tone, tone))}</p>
  <p>${ui.bar(0.256)}</p><p>${ui.bar(0.8)}</p>
  <p class="row">${ICON_NAMES.map(ui.icon)}</p>`;

const ledger = html`
  <table>
    <thead><tr><th>Day</th><th>Entry</th><th class="num">Change</th></tr></thead>
    <tbody>
      <tr><td>12</td><td>Sold two lantern hooks</td><td class="num">${ui.gp(18.24, { sign: true })}</td></tr>
      <tr><td>11</td><td>Charcoal from the river barge</td><td class="num">${ui.gp(-6.5)}</td></tr>
    </tbody>
  </table>`;

/**
 * Depends on `scene.guests` for its summary. The card is a plain `div` that carries `data-act`, so
 * an act is tried on something other than a button.
 */
const days = (): Markup => html`
  <ol class="timeline">
    <li><b>Day 12</b><br><span class="muted">The bridge fell.</span></li>
    <li><b>Day 9</b><br><span class="muted">Bessa lent you her lantern.</span></li>
  </ol>
  <details><summary>On me (${scene.guests})</summary><p>A lantern, a hook, a cat’s hair.</p></details>
  <div class="card" data-act="notices" title="A worn stone" id="stone">${ui.crest(40)}</div>`;

/**
 * Counting starts at 0, so `scene.gone` at -1 matches nobody. Odd guests are "Paid", even ones "In
 * progress". The tick in the checkbox isn't stored anywhere, so it lasts through a redraw only if
 * the element itself is kept.
 */
const guest = (index: number): Markup => html`
  <li>
    <b>Guest ${index}</b>
    <span class="muted">${index === scene.gone ? "has gone home" : "sits by the fire"}</span>
    ${ui.tag(index % 2 ? "Paid" : "In progress")}
    <input type="checkbox" aria-label="Guest ${index} is a friend">
  </li>`;

/**
 * Each row gets a key from its index. Raising `scene.guests` from 12 to 13 adds "guest-12" and
 * leaves the earlier keys as they were.
 */
const guests = (): Markup => html`
  <ul class="list" id="guests">${Array.from({ length: scene.guests }, (_, index) =>
    ui.row(`guest-${index}`, guest(index)),
  )}</ul>`;

const samples: View = {
  id: "samples",
  label: "Samples",
  icon: "anvil",
  // Switching `scene.news` on puts a section in front of the others, so what follows moves down
  // while its content stays the same.
  render: () => html`
    <header class="page-head">
      <div class="row">${ui.crest(72)}<div><h1>The Interface Kit</h1><p>Every part of it, on one bench.</p></div></div>
    </header>
    ${story}
    ${scene.news && section("News", html`<p>The bridge stands again.</p>`)}
    ${section("Fields", controls())}
    ${section("Buttons", buttons)}
    ${section("Tags, bars, icons", signs)}
    ${section("Ledger", ledger)}
    ${section("Timeline", days())}
    ${section("Nothing yet", ui.empty("No contracts yet. The board in the tavern has some."))}
    ${section("A long list", guests())}
    <canvas id="sparks" class="card"></canvas>`,
  clicks: {
    edit: editContract,
    letter: () =>
      ui.modal({
        title: "A letter from the miller",
        body: html`<p class="prose">The wheel turns again. Come when the river is low, and bring the good hammer.</p>`,
        actions: [
          { label: "Answer", onClick: editContract },
          { label: "Close", primary: true },
        ],
      }),
    remove: () =>
      ui.confirm("Delete the contract?", "It disappears from the board.", "Delete", "danger"),
    // Two of the notices ask for 60,000 ms, a full minute, which gives a test time to look at
    // them; the first uses the default time.
    notices: () => {
      ui.toast("Clock +8 hours");
      ui.toast("Sold two lantern hooks", "good", { ms: 60_000 });
      ui.toast("You can't rest here: the watch is awake.", "bad", { ms: 60_000 });
    },
  },
  done: {
    town: (value) => {
      // The town lives in `scene` and not in the campaign, so the commit has an empty change.
      // Setting it first means that a draw following the commit already shows the new name.
      scene.town = String(value);
      commit(`Town named ${value}`, () => {});
    },
  },
};

/**
 * Serves as a click handler and as the letter's "Answer". `samples` refers to it further up while
 * the module loads, which works because function declarations are hoisted; a `const` here would
 * fail.
 */
function editContract(): false {
  ui.form({
    title: "Edit the contract",
    help: "The client reads what you write here.",
    fields: [
      { key: "title", label: "Title", required: true, full: true },
      {
        key: "client",
        label: "Client",
        options: ["Mayor Voss", "Old Bessa"],
        placeholder: "Who pays?",
      },
      { key: "reward", label: "Reward", type: "number", help: "In gold pieces." },
      { key: "status", label: "Status", type: "select", options: ["Offered", "Accepted", "Paid"] },
      { key: "notes", label: "Notes", type: "textarea", rows: 3 },
    ],
    value: { id: "CON-001", title: "Clear the old mine", reward: 40, status: "Accepted" },
    // The title steers the outcome. "Full" throws before anything is stored, "Stay" stores the
    // values but returns false, and any other title, such as the prefilled one, stores them and
    // returns true.
    onSave: (values) => {
      if (values.title === "Full") throw new Error("The board is full.");
      window.samples.saved = values;
      return values.title !== "Stay";
    },
    onDelete: () => {},
  });
  return false;
}

/** Its one field has the id of a field of the other screen. */
const elsewhere: View = {
  id: "elsewhere",
  label: "Elsewhere",
  icon: "map",
  render: () => section("Elsewhere", html`<input id="town" aria-label="Town">`),
};

function theme(key: ThemeKey): void {
  const { style } = document.documentElement;
  // Clears the colors of the theme before, so that none of them lingers; any other inline style on
  // the root element goes with them.
  style.cssText = "";
  // This theme needs no overrides: with the inline values gone, the stylesheet's own apply.
  if (key === "ember") return;
  // The darkest accent a player can pick must stay readable too.
  for (const [name, value] of Object.entries(palette(THEMES[key].accent || "#000000"))) {
    style.setProperty(name, value);
  }
}

view(samples);
view(elsewhere);
view(pieces);
setState(blankState({ name: "Samples", hero: { name: "Mira" } }));

/** The developer's way to the shared pieces: the page with "#pieces". */
let current = location.hash === "#pieces" ? pieces : samples;
/**
 * Marks the rows past the cap in each list separately. A cap of 5 gives `n + 6`, so the sixth row
 * and later ones get the class; at 100, twelve guests are all left alone. It only adds the class
 * and never takes it away.
 */
const layout = (content: HTMLElement): void => {
  for (const row of content.querySelectorAll(`.list > :nth-child(n + ${scene.cap + 1})`)) {
    row.classList.add("beyond");
  }
};
const render = (): void => drawView(document.getElementById("view")!, current, layout);
/**
 * The id must belong to a registered view. `find` gives undefined for any other, and the `!` only
 * quiets the type check.
 */
const go = (id: string): void => {
  current = views.find((one) => one.id === id)!;
  render();
};

declare global {
  interface Window {
    samples: {
      TW: typeof TW;
      get: typeof get;
      commit: typeof commit;
      scene: typeof scene;
      render: typeof render;
      go: typeof go;
      theme: typeof theme;
      pressed: typeof pressed;
      /** What the form gave last. */
      saved?: object;
    };
  }
}

// `scene` and `pressed` are the live objects, not copies: a test can set `samples.scene.guests`
// and call `render` to see the result. `saved` is absent until the form is first saved.
window.samples = { TW, get, commit, scene, render, go, theme, pressed };
// Drawing again has two triggers: handlers that call `TW.render` themselves, and campaign changes
// that arrive through `onChange`.
TW.render = render;
onChange(render);
render();
