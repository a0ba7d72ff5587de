/*
 * Builds a single page view out of fixed sample data, so that the shared interface pieces can be
 * drawn, looked at and pressed in a browser. On each draw `pieces.render` calls the section
 * builders, and each of them returns markup made by handing sample records to the shared pieces.
 * Presses travel back through `data-act` and `data-name` to the handlers in `clicks`, and picks
 * through `data-field` to those in `done`. Two module-level values outlive a redraw: the log
 * `pressed` and the current picks in `chosen`. A handler has to change `chosen` before it calls
 * `TW.render`, because `choice` reads it while drawing.
 */
import { html, type Markup } from "../../../page/basics/markup";
import type { Change } from "../../../page/campaign/record";
import { icon } from "../../../page/kit/icons";
import { bar, gp } from "../../../page/kit/pieces";
import {
  type Action,
  call,
  changeLines,
  counter,
  DRAWING_NAMES,
  dangerCall,
  dials,
  dieShape,
  drawers,
  drawing,
  factList,
  foldOut,
  gauge,
  type HeroGlance,
  heroCards,
  heroChip,
  heroPlate,
  heroRow,
  heroRows,
  indexTabs,
  instruments,
  lanternWindow,
  neatline,
  owedRoll,
  pickPlates,
  pictureCards,
  playingBars,
  RARITIES,
  rarityClass,
  rollLines,
  rollPlates,
  sceneCard,
  stateRow,
  switchChips,
  thing,
  traitCard,
  turnRows,
  unwrittenSheet,
  voiceBars,
} from "../../../page/kit/shared";
import type { View } from "../../../page/kit/views";
import { TW } from "../../../page/tw";

/** What a press on the page was told to do: the tests read it. */
export const pressed: string[] = [];

/**
 * Gives bare attributes, not an element, so the result belongs inside a start tag or in the
 * `press` option of a piece. `data-act` picks the handler in `pieces.clicks`, and `data-name` is
 * what that handler records: `press("ilse")` adds "ilse" to `pressed`.
 */
const press = (name: string): Markup => html`data-act="press" data-name="${name}"`;
/**
 * The label doubles as the recorded name, so two actions with one label, such as "Fallen" on a
 * plate and in the danger call, leave the same entry in `pressed`. Without a `look` the spread
 * adds nothing, so the key is absent instead of being present as undefined.
 */
const action = (label: string, look?: Action["look"]): Action => ({
  label,
  press: press(label),
  ...(look && { look }),
});

/** What is chosen, so that the page can be tried out. */
const chosen = {
  era: "Medieval",
  modules: ["Gold"],
  place: "danger",
  chips: new Set(["Poisoned"]),
};

/**
 * The base record for the sample heroes: `other` copies it, so a value changed here also shows up
 * in each hero that doesn't override it.
 */
const ILSE: HeroGlance = {
  id: "H-001",
  name: "Ilse Marrow",
  player: "Mara",
  color: "#ff9c4a",
  isGuided: false,
  kin: "Half-Elf Ranger (Hunter) · L5",
  hp: 27,
  maxHp: 34,
  ac: 16,
  conditions: [],
  inspiration: true,
  state: "playing",
  place: "Osier Lock",
};

/**
 * The order of the spreads decides: Ilse's values first, then the quieter defaults, then the
 * change, which wins. `other({ state: "away" })` is therefore away, not waiting. What the change
 * leaves out stays Ilse's, the id included: `other({ hp: 2 })` is still "H-001" with 2 of 34 hit
 * points.
 */
const other = (change: Partial<HeroGlance>): HeroGlance => ({
  ...ILSE,
  state: "waiting",
  inspiration: false,
  ...change,
});

/**
 * Long on purpose of layout: it is used in the party and in both turn lists, where a narrow row
 * has to cope with it.
 */
const LONG = "Serafine Ashgrove-Vell of the Low Marshes";

/**
 * The order counts: the second to fourth heroes are taken out by position below, and `heroes`
 * makes cards of the first four. Between them the six cover full, low and zero hit points,
 * temporary hit points, a hero without a player, and the states playing, waiting, away and dead.
 */
const PARTY: readonly HeroGlance[] = [
  ILSE,
  other({
    id: "H-002",
    name: "Odo Brask",
    player: "Tom",
    color: "#39e6d2",
    hp: 43,
    maxHp: 43,
    tempHp: 5,
    ac: 18,
  }),
  other({
    id: "H-003",
    name: "Joss Wherry",
    player: "",
    isGuided: true,
    color: "#b481f7",
    hp: 8,
    maxHp: 27,
    conditions: ["Poisoned", "Prone"],
  }),
  other({
    id: "H-004",
    name: LONG,
    player: "Bartholomew",
    color: "#4fcb93",
    hp: 118,
    maxHp: 142,
    ac: 21,
  }),
  other({ id: "H-005", name: "Wim Tallow", player: "Pia", color: "#5cb3ff", state: "away" }),
  other({
    id: "H-006",
    name: "The Grey Ferryman",
    color: "#ff6a8a",
    hp: 0,
    state: "dead",
    conditions: ["Dead"],
  }),
];

/**
 * The empty first slot skips Ilse, who already has a name of her own. The cast only tells the type
 * checker that four entries exist and checks nothing at run time, so `PARTY` must keep at least
 * four.
 */
const [, ODO, JOSS, SERAFINE] = PARTY as [HeroGlance, HeroGlance, HeroGlance, HeroGlance];
/**
 * Kept out of `PARTY`, so the state "elsewhere" appears only in the margin list and in the rows
 * that only tell.
 */
const AWAY = other({
  id: "H-007",
  name: "Tib Oakes",
  state: "elsewhere",
  color: "#b481f7",
  place: "Osier Lock",
});

/**
 * Built once and put into each row as it is. The recorded names carry no hero, so "Play" looks the
 * same in `pressed` whichever row it came from.
 */
const tools = html`${["−HP", "+HP", "Play", "Away", "Stats"].map(
  (name) => html`<button type="button" class="btn small" ${press(name)}>${name}</button>`,
)}`;

/**
 * Only the inspiration press carries the hero's id, as in "inspire H-001", so it is the one press
 * that tells these rows apart.
 */
const row = (hero: HeroGlance) => ({ hero, tools, inspire: press(`inspire ${hero.id}`) });

/**
 * Shown whole and also cut down to its first entry, so that entry has to make sense alone; it also
 * covers a line with an empty figure. The figures are finished text, sign and unit included, and
 * nothing here adds them up. Only the hit point entry carries the longer `words`.
 */
const CHANGES: readonly Change[] = [
  { kind: "note", figure: "", text: "The clock moved on by four minutes", tone: "plain" },
  { kind: "foe", figure: "−7 HP", text: "Mist crawler 1, 2 left", tone: "plain" },
  {
    kind: "item",
    figure: "−1 Flask of lamp oil",
    text: "Joss Brask: burned to free Old Hob",
    tone: "plain",
  },
  { kind: "gold", figure: "+50 gp", text: "Odile’s reward, as agreed", tone: "good" },
  { kind: "xp", figure: "+200 XP", text: "Brought the bell home", tone: "good" },
  { kind: "condition", figure: "Grappled, Poisoned", text: "Maren Holt", tone: "bad" },
  {
    kind: "hp",
    figure: "−9 HP",
    text: "Maren Holt, 2 left",
    tone: "bad",
    words: "Maren Holt lost 9 hit points to the mist crawler",
  },
  { kind: "companion", figure: "Old Hob", text: "joins the party", tone: "good" },
  { kind: "quest", figure: "Quest completed", text: "The Bell of Keeper’s Lock", tone: "great" },
  { kind: "note", figure: "Wendmere", text: "owes you a night", tone: "plain" },
];

/**
 * The id comes from the title: each run of characters other than letters, digits and underscores
 * becomes one hyphen, and upper case stays. "Rows to press, in a fight" gives
 * "Rows-to-press-in-a-fight". Two boxes with the same title would share an id, so titles have to
 * differ, and rewording one changes the id by which it can be found.
 */
const box = (title: string, body: Markup | readonly Markup[], wide = false): Markup =>
  html`<section id="${title.replace(/\W+/g, "-")}" class="panel ${wide && "whole"}"><div class="eyebrow">${title}</div><div class="bench">${body}</div></section>`;

/**
 * Sends the same heroes through chips, rows and cards, so the forms can be compared. Rows come in
 * three kinds: with tools and an inspiration press, with one press for the row, and with nothing
 * to press. The cards stop after four heroes, which leaves out the one who is away and the dead
 * one.
 */
const heroes = (): Markup => html`
  ${box("Hero chips", html`<div class="row">${PARTY.map((hero) => heroChip(hero, press(hero.id)))}</div>`, true)}
  ${box("Hero rows, six of them", heroRows(PARTY.map(row)), true)}
  ${box("Hero rows in the margin", heroRows([row(ILSE), row(ODO), row(JOSS), row(SERAFINE), row(AWAY)], true))}
  ${box(
    "Rows to press, in a fight",
    heroRows([
      { hero: ILSE, press: press("ilse") },
      {
        hero: other({ name: "Mist crawler 2", color: "#b5483c", hp: 2 }),
        press: press("foe"),
        isFoe: true,
      },
    ]),
    true,
  )}
  ${box("Rows that only tell", html`${heroRow({ hero: other({ hp: 2, conditions: ["Poisoned"] }) })}${heroRow({ hero: AWAY })}`)}
  <div class="whole">${heroCards(
    PARTY.slice(0, 4).map((hero) => ({
      hero,
      purse: gp(46.3),
      action: action("Play"),
      words: [action("Stats"), action("Give gold / item")],
      more: [action("With us"), action("Let me control"), action("Part ways")],
    })),
  )}</div>`;

/**
 * Signed figures are strings because a number would lose its plus: 4 prints as "4", not "+4". The
 * four plates share this list, so its AC of 16 doesn't follow the `ac` of the hero shown.
 */
const FIGURES = [
  { label: "AC", figure: 16, isLarge: true },
  { label: "Initiative", figure: "+4" },
  { label: "Speed", figure: 30, unit: "ft" },
  { label: "Proficiency", figure: "+3" },
  { label: "Hit Dice", figure: 3, unit: "/ 5d10" },
  { label: "Passive Perc.", figure: 15 },
];
/**
 * The arrow function matters: `map` also passes the index, and with `map(action)` that number
 * would arrive as `look`.
 */
const HURT = ["Damage", "Heal", "Temp HP"].map((name) => action(name));

/**
 * Steps through the hit points a plate has to show: 27 of 34, 118 of 142 with 12 temporary ones, 2
 * of 34, and 0 of 34. Only the plate at 0 gets `saves` and `saveActions`. The maximum of 34 on the
 * last two comes from Ilse through `other`, as does their id.
 */
const plates = (): Markup => html`
  <div class="whole plates">
    ${heroPlate({ hero: ILSE, figures: FIGURES, actions: HURT, editPicture: press("look"), below: switchChips("Conditions", [{ label: "✦ Inspired", isOn: true, press: press("inspired") }]) })}
    ${heroPlate({ hero: other({ name: "Odo", hp: 118, maxHp: 142, tempHp: 12, color: "#39e6d2" }), figures: FIGURES, actions: HURT })}
    ${heroPlate({ hero: other({ name: "Joss", hp: 2 }), figures: FIGURES, actions: HURT })}
    ${heroPlate({
      hero: other({ name: "Tib", hp: 0 }),
      figures: FIGURES,
      actions: HURT,
      saves: { ok: 1, fail: 2 },
      saveActions: [action("Roll death save", "ember"), action("Fallen", "ghost")],
    })}
    <div class="row">${lanternWindow({ ...ILSE, width: "9rem" })}${lanternWindow({ ...ODO, width: "5rem" })}${lanternWindow({ ...JOSS, isDanger: true })}</div>
  </div>`;

/**
 * Each line packs name, score and check, parted by single spaces, so a name must stay one word.
 * "Dexterity 18 +4" becomes short "DEX", score 18, and "+4" for both check and save. The check is
 * copied as text and not worked out from the score, which is how Charisma 20 can show a wide
 * "+15".
 */
const ABILITIES = (
  [
    "Strength 13 +1",
    "Dexterity 18 +4",
    "Constitution 10 +0",
    "Intelligence 8 −1",
    "Wisdom 15 +2",
    "Charisma 20 +15",
  ] as const
).map((line) => {
  // The two defaults turn a missing part into empty text. The score has none, so a line without it
  // would give NaN.
  const [name = "", score, check = ""] = line.split(" ");
  // A shortcut for the samples that marks Strength and Dexterity and leaves the other four
  // unmarked, so both looks stand side by side.
  const isProficient = name.startsWith("D") || name.startsWith("S");
  return {
    short: name.slice(0, 3).toUpperCase(),
    name,
    score: Number(score),
    check,
    save: check,
    isProficient,
  };
});

/**
 * The abilities are drawn twice, with roll presses and without, to show the same piece both
 * pressable and plain. Some values sit at the edges: the second gauge holds 301 of 285, about 106
 * percent, so its bar has to cope with more than full, and the counter at 0 gets no `less` press.
 * The bar at 0.54 matches its text, since 154.4 / 285 is about 0.54.
 */
const figures = (): Markup => html`
  <div class="whole">${instruments(
    ABILITIES.map((one) => ({
      ...one,
      rollCheck: press(`${one.name} check`),
      rollSave: press(`${one.name} save`),
    })),
    html`Ability scores <small>press to roll a check · gold dot = proficient save</small>`,
  )}</div>
  <div>${instruments(ABILITIES)}</div>
  <div>${dials(
    [
      { label: "Armor class", figure: 21, note: "matches your gear", isLarge: true },
      { label: "Speed", figure: 30, unit: "feet" },
      { label: "Carried weight", figure: "154.4", unit: "lb of 285 lb", note: bar(0.54) },
    ],
    "+1 Chain mail of the Sallowford Watch 17 · +2 Shield +4",
  )}</div>
  ${box("Bars with their figure", [
    gauge({
      value: 11_240,
      most: 14_000,
      figure: "11,240",
      unit: "/ 14,000 XP",
      note: "2,760 to level 6",
    }),
    gauge({ value: 301, most: 285, unit: "lb of 285 lb you can carry", isLimit: true }),
  ])}
  ${box(
    "Counts",
    html`<div class="row">
    ${counter({ name: "Arrows", value: 34, less: press("fewer arrows"), more: press("more arrows") })}
    ${counter({ name: "Rope", value: 1, less: press("less"), more: press("more"), note: "2 reserved · 3 avail." })}
    ${counter({ name: "Exhaustion", value: 0, more: press("worse") })}</div>`,
  )}`;

/**
 * Most pieces here appear with much and with little: the changes with an undo and a question, then
 * as a single bare line; the calls with a face, words and choices, then with a headline alone or
 * choices alone. The rolls cover a total above its target (21 against 12), one below (9 against
 * 13), one without a target, and a natural 20, where 20 + 7 gives the 27 shown.
 */
const tale = (): Markup => html`
  ${box("What a reply changed", [
    changeLines(CHANGES, action("Undo"), [
      {
        text: html`Did <b>Iron crowbar</b> leave your hands?`,
        answers: [action("Left it here"), action("It’s gone"), action("Still have it")],
      },
    ]),
    changeLines(CHANGES.slice(0, 1)),
  ])}
  ${box("Rolls in the tale", [
    rollLines(
      [
        {
          who: "Maren Holt",
          what: "Longsword attack",
          total: 21,
          target: 12,
          attack: true,
          sums: "1d20+5 vs DC 12",
        },
        { who: "Maren Holt", what: "Longsword damage", total: 7, sums: "1d8+3" },
      ],
      true,
    ),
    rollLines(
      [{ who: "Tamsin Reed", what: "Perception", total: 9, target: 13, sums: "1d20+5 vs DC 13" }],
      true,
    ),
    rollLines([{ what: "Stealth", total: 27, target: 13, natural: 20, sums: "1d20+7 vs DC 13" }]),
  ])}
  ${box(
    "Calls",
    [
      call({
        face: ILSE,
        headline: "Your move",
        below: "Taking turns",
        choices: [
          action("Cut the rug loose and open the hatch"),
          action("Call down: “Hob, is that you?”"),
          action("Out, quietly, and bar the door"),
        ],
      }),
      call({
        face: ILSE,
        headline: "Your roll",
        words: "Your roll: Longsword attack on Mist crawler 2",
        body: html`${owedRoll({ what: "Longsword attack on Mist crawler 2", result: { total: 9, target: 12, attack: true } })}${owedRoll({ what: "Longsword damage", details: "1d8+3", actions: [action("Roll")] })}`,
      }),
      call({
        face: JOSS,
        headline: "Your roll",
        body: owedRoll({
          what: "Lift the rug without a sound",
          details: "1d20+1 · disadvantage (Chain mail) · DC 13",
          isNext: true,
          actions: [
            { label: html`✦<span> Inspiration</span>`, press: press("inspiration"), look: "ghost" },
            action("Roll", "ember"),
          ],
        }),
      }),
      call({ headline: "Anyone can act" }),
      call({ choices: [action("Sleep at the Heron until noon"), action("Row upstream")] }),
    ],
    true,
  )}
  ${box("Rolls to make", [
    rollPlates("Quick rolls", [
      { label: "Perception", bonus: 5, press: press("Perception roll") },
      { label: "Investigation", bonus: 0, press: press("Investigation roll") },
      { label: "Sleight of Hand", bonus: 2, press: press("Sleight roll") },
      { label: "Stealth", bonus: -1, press: press("Stealth roll") },
    ]),
    html`<div class="row">${["1d20+7", "1d8+4", "2d6", "1d4", "1d12", "1d100"].map((dice, index) => html`<button type="button" class="btn ${["", "ember", "outline"][index]}" ${press(dice)}>${dieShape(dice)}${dice}</button>`)}</div>`,
  ])}
  ${box(
    "Sounds",
    html`<div class="row" style="font-size: 2rem">${playingBars()}${[0.35, 0.72, 1, 1.6].map((pitch) => voiceBars(pitch, 1))}${voiceBars(1.2, 1.25, true)}</div>`,
  )}
  ${box("Scenes", [
    sceneCard({
      place: "Keeper’s Lock, Wendmere",
      when: "Day 12 · 6:40 p.m. · Dusk",
      situation: "The lock-keeper is gone, and a bell rings under the weir.",
      actions: [action("Guide")],
    }),
    sceneCard({
      place: "Keeper’s Lock, Wendmere",
      when: "",
      isLine: true,
      actions: [action("Guide")],
    }),
  ])}`;

/**
 * Shared values for turn rows. Id, name and initiative are missing on purpose of use, since each
 * row must bring its own; `as const` keeps the values as literal types.
 */
const fighter = { hp: 31, maxHp: 44, ac: 18, isFoe: false, state: "" } as const;
/**
 * The later keys replace those of `fighter`, so a foe has 11 of 11 hit points and AC 13 unless its
 * row says otherwise, while the empty `state` carries over.
 */
const foe = { ...fighter, isFoe: true, ac: 13, hp: 11, maxHp: 11 } as const;
/**
 * The same markup goes into several rows, so the input has a label but no id, which would be
 * repeated. "Dmg" and "Heal" are recorded without saying whose row they were in.
 */
const tray = html`<input aria-label="Amount" placeholder="amt" style="width: 4.5rem"><button type="button" class="btn small" ${press("Dmg")}>Dmg</button><button type="button" class="btn small" ${press("Heal")}>Heal</button>`;

/**
 * The rows are given from the highest initiative to the lowest, 19 down to 9, with the one that
 * has none (`null`) last. Among them are a fighter who is acting, a defeated foe, one who is down,
 * and one row that starts open. The second list repeats an acting row with the long name in a
 * narrower place. Ids run on from t1 to t7, so they stay distinct across both lists.
 */
const fight = (): Markup => html`
  <div>${turnRows([
    { ...fighter, id: "t1", name: "Tobin Quill", initiative: 19, hp: 27, tools: tray },
    { ...fighter, id: "t2", name: "Maren Holt", initiative: 16, state: "acting", tools: tray },
    {
      ...foe,
      id: "t3",
      name: "Captain Dreel",
      initiative: 14,
      hp: 152,
      maxHp: 152,
      action: action("Attack it"),
      tools: tray,
    },
    {
      ...foe,
      id: "t4",
      name: "River hound A",
      initiative: 12,
      hp: 3,
      action: action("Attack it"),
      tools: html`<p>INIT +2 · +4 · 2d4+2 — Pack tactics</p>${tray}`,
      isOpen: true,
    },
    {
      ...foe,
      id: "t5",
      name: "Quay bruiser",
      initiative: 9,
      hp: 0,
      state: "defeated",
      tools: tray,
    },
    { ...fighter, id: "t6", name: LONG, initiative: null, hp: 0, state: "down" },
  ])}</div>
  <div class="bench">
    ${turnRows([{ ...fighter, id: "t7", name: LONG, initiative: 21, state: "acting", tools: tray }])}
    ${dangerCall({ title: "Maren Holt is down", body: html`<p>Death saves <b>1 ✓</b> <b>2 ✗</b></p>`, actions: [action("Fallen"), action("Roll death save", "ember")] })}
    <div class="row">${(["ember", "primary", "outline", "ghost", "danger"] as const).map((look) => html`<button type="button" class="btn ${look}" ${press(look)}>${look}</button>`)}</div>
  </div>`;

/**
 * The chips on offer. Which of them are on is kept apart, in `chosen.chips`, and matched by the
 * exact label.
 */
const CONDITIONS = ["Blinded", "Charmed", "Poisoned", "Prone"];

/**
 * Has to be a function, since it reads `chosen` anew on each draw; as a constant it would keep
 * showing the first picks. The era goes in as a list of one, because `chosen` is a list for single
 * and multiple picks alike. Each `data-field` must equal a key in `pieces.done`. The condition
 * chips use their own act, "chip", and really switch, whereas the skill chips and dice cards have
 * a fixed state and are only recorded.
 */
const choice = (): Markup => html`
  ${box("Plates to pick from", [
    pickPlates({
      label: "Era",
      field: html`data-field="era"`,
      chosen: [chosen.era],
      plates: ["Ancient", "Medieval", "Industrial"].map((value) => ({
        value,
        title: value,
        picture: drawing("shield"),
      })),
      width: "9rem",
    }),
    pickPlates({
      label: "Modules",
      field: html`data-field="modules"`,
      chosen: chosen.modules,
      isMany: true,
      plates: [
        {
          value: "Gold",
          title: "Gold & treasury",
          aside: "d10 · STR/CON",
          note: "Purses, debts and what a room costs.",
        },
        { value: "Fight", title: "Combat tracker", note: "Whose turn it is.", isOff: true },
      ],
    }),
  ])}
  ${box("Chips and states", [
    switchChips(
      "Conditions",
      CONDITIONS.map((label) => ({
        label,
        isOn: chosen.chips.has(label),
        isBad: true,
        press: html`data-act="chip" data-name="${label}"`,
      })),
    ),
    switchChips("Skills", [
      { label: "Perception", aside: "WIS", isOn: true, press: press("Perception") },
      { label: "Stealth", aside: "DEX", isOn: false, press: press("Stealth") },
      { label: "Arcana", isOn: false, press: press("Arcana"), isOff: true },
    ]),
    stateRow(
      "State of the place",
      html`data-field="place"`,
      [
        { value: "unexplored", label: "Unexplored", color: "var(--text-faint)" },
        { value: "visited", label: "Visited", color: "var(--gold)" },
        { value: "safe", label: "Safe", color: "var(--info)" },
        { value: "cleared", label: "Cleared", color: "var(--good)" },
        { value: "danger", label: "Danger", color: "#e0523c" },
      ],
      chosen.place,
    ),
  ])}
  ${box(
    "Picture cards",
    pictureCards(
      "Dice",
      ["Dragon’s Hoard", "Forge Ember", "Lantern on the Sarn"].map((title, index) => ({
        title,
        picture: thing({ drawing: "gem", size: 74 }),
        note: "Polished gold metal with black enamel numerals",
        isChosen: index === 1,
        press: press(title),
      })),
    ),
    true,
  )}`;

/**
 * Rarities and drawings are looped over from the exported lists, so a new one turns up here
 * without a change. Each rarity is shown on a sword without a given size, on armor at 72, and as a
 * name colored by the `--rarity` value that its class is expected to provide. The third drawer has
 * just key, title and body, the least that is used here.
 */
const gear = (): Markup => html`
  ${box(
    "Things by rarity",
    html`
    <div class="row">${RARITIES.map((rarity) => thing({ drawing: "sword", rarity }))}</div>
    <div class="row">${RARITIES.map((rarity) => thing({ drawing: "heavyArmor", rarity, size: 72 }))}</div>
    <div class="row">${RARITIES.map((rarity) => html`<b class="${rarityClass(rarity)}" style="color: var(--rarity)">${rarity}</b>`)}</div>`,
  )}
  ${box("Drawings", html`<div class="drawn">${DRAWING_NAMES.map((name) => html`<span>${thing({ drawing: name, size: 64 })}<small>${name}</small></span>`)}</div>`, true)}
  <div class="whole">${drawers([
    {
      key: "weapons",
      title: "Weapons",
      count: 4,
      picture: drawing("sword"),
      figure: "17 lb carried",
      peek: "Ferrymaster, Longbow of yew",
      isOpen: true,
      body: html`<p>${thing({ drawing: "bow" })} Longbow of yew</p>`,
    },
    {
      key: "armor",
      title: "Armor & shields",
      count: 11,
      picture: drawing("shield"),
      figure: "67 lb carried",
      peek: "+1 Chain mail of the Sallowford Watch, +2 Shield, Riverguard half helm, a buckler that has seen better days",
      body: "Empty",
    },
    { key: "log", title: "Material log", body: "Nothing yet" },
  ])}</div>
  ${box(
    "Fold-outs",
    html`<div class="cards">
    ${foldOut({ key: "people", title: "People", note: "14 met", body: "Old Hob" })}
    ${foldOut({ key: "mine", title: "On me", note: 9, isOpen: true, body: "A lantern, a hook" })}</div>`,
  )}`;

/**
 * One tab is on and stays on: pressing "Ash Marches" only adds "marches" to `pressed`, because
 * `isOn` is fixed here. The last tab differs by having a picture and standing apart.
 */
const sheets = (): Markup => html`
  <div class="whole">
    ${indexTabs("Maps", [
      { label: "The Lantern Coast", isOn: true, press: press("coast") },
      { label: "Ash Marches", isOn: false, press: press("marches") },
      {
        label: "Weirholt",
        isOn: false,
        press: press("weirholt"),
        picture: icon("home"),
        isApart: true,
      },
    ])}
    ${unwrittenSheet({ title: "Nothing is drawn yet", text: "The first place that the story names stands here.", picture: icon("map"), actions: [action("Add a place", "primary")] })}
  </div>
  ${box(
    "Facts",
    factList([
      { text: "Three lanterns burn on under the mill race." },
      { text: "Hatch: two knocks, then the miller’s name.", isOwn: true },
    ]),
  )}
  ${box("A trait card", traitCard({ title: "Human", kind: "Species", line: "Versatile: +1 to every ability", good: ["+1 to all six abilities", "Fits in anywhere — no prejudice against your kind"], bad: ["No darkvision: you need light in the dark"], foot: "Drawbacks are shown" }))}
  ${box("A neatline", neatline(html`<div class="land"></div>`))}`;

/**
 * The id is what `go("pieces")` looks for once the view is registered.
 */
export const pieces: View = {
  id: "pieces",
  label: "Pieces",
  icon: "anvil",
  // The sections are built again on each draw, while constants such as `PARTY`, `CHANGES` and
  // `tray` were made once at load and are reused.
  render: () => html`
    <header class="page-head"><h1>Shared Pieces</h1><p>Every one of them, in every state.</p></header>
    ${heroes()}${plates()}${figures()}${tale()}${fight()}${choice()}${gear()}${sheets()}`,
  clicks: {
    // Records without drawing again. Entries pile up in the order of the presses and nothing here
    // empties the list, so a test that compares all of it must count earlier presses on the same
    // page.
    press: ({ name = "" }) => pressed.push(name),
    chip: ({ name = "" }) => {
      // `delete` returns true if the name was in the set, so this one line is a switch. With
      // "Prone" off, `delete` gives false and the name is added; on the next press it gives true
      // and the name stays out.
      if (!chosen.chips.delete(name)) chosen.chips.add(name);
      TW.render?.();
    },
  },
  done: {
    // The pick is stored first and drawn second, or the plates would show the old era. `TW.render`
    // is optional because it is assigned elsewhere, by the page that hosts this view; without it
    // the pick is still kept.
    era: (value) => {
      chosen.era = String(value);
      TW.render?.();
    },
    place: (value) => {
      chosen.place = String(value);
      TW.render?.();
    },
    // Here `value` says whether the plate is now on, and the name of the module comes from the
    // second argument.
    modules: (value, { value: name = "" }) => {
      // Taking the name out first keeps the list free of duplicates. With ["Gold"], switching
      // "Fight" on gives ["Gold", "Fight"], switching "Gold" on again would move it to the end,
      // and switching it off just leaves it out.
      chosen.modules = chosen.modules.filter((one) => one !== name);
      if (value) chosen.modules.push(name);
      TW.render?.();
    },
  },
};
