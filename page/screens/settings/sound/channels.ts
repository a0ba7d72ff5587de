/*
 * Draws the controls for music, effects and ambience. Each channel pairs a tick box with a volume
 * slider and ends in something of its own: the line of what is playing now, or the buttons to try
 * the effects. What is playing is read from the audio parts of TW at drawing time, so turning
 * music or ambience on or off asks for a second, delayed redraw.
 */
import { html, type Markup } from "../../../basics/markup";
import { prefs } from "../../../campaign/saves/preferences";
import { playingBars } from "../../../kit/shared";
import { TW } from "../../../tw";
import { range, tickBox } from "../controls";

/* What surrounds the story: each can be turned on, made louder, and heard at once. */

const SOUNDS = [
  ["blade:hit", "Sword"],
  ["blunt:hit", "Hammer"],
  ["bow:hit", "Bow"],
  ["gun:hit", "Gunshot"],
  ["rock:hit", "Thrown rock"],
  ["blade:miss", "Miss"],
  ["blade:crit", "Critical"],
  ["fire:cast", "Fire"],
  ["lightning:cast", "Lightning"],
  ["cold:cast", "Frost"],
  ["radiant:cast", "Radiant"],
  ["necrotic:cast", "Necrotic"],
  ["arcane:cast", "Spell"],
  ["heal", "Heal"],
  ["coins", "Coins"],
  ["levelup", "Level up"],
  ["horn", "War horn"],
] as const;

/** What plays has changed by then. */
const STARTED_MS = 150;
const drawSoon = (): unknown => setTimeout(() => TW.render?.(), STARTED_MS);

/**
 * Box and volume are functions, called at each drawing, so that the constants below can be built
 * once.
 */
interface Channel {
  label: string;
  note: string;
  box: () => Markup;
  volume: () => Markup;
}

const MUSIC: Channel = {
  label: "Music",
  note: "Made for the game, it follows the scene: a jig in the tavern, a wanderer’s tune on the road, a quiet theme at night, dark drones underground, drums in a fight.",
  box: tickBox({ key: "music", effect: drawSoon }),
  volume: range({ key: "musicVolume", label: "Music volume", most: 1 }),
};

/**
 * No delayed redraw here: this channel has no line that tells what is playing.
 */
const EFFECTS: Channel = {
  label: "Sound effects",
  note: "Attacks sound like their weapon and spells like their magic, by hit, miss and critical. Healing, damage, coins, a new level and the start of a fight are heard too.",
  box: tickBox({ key: "sfx" }),
  volume: range({ key: "sfxVolume", label: "Effects volume", most: 1 }),
};

const AMBIENCE: Channel = {
  label: "Ambient sound",
  note: "What the place itself sounds like: fire and mugs in a tavern, the hammer in a forge, wind on the road, birds by day, crickets by night, drips in caves, a war drum in a fight.",
  box: tickBox({ key: "ambience", effect: drawSoon }),
  volume: range({ key: "ambienceVolume", label: "Ambience volume", most: 1 }),
};

const channel = ({ label, note, box, volume }: Channel, more: Markup | false): Markup => html`
  <div class="channel">
    <label class="check">${box()}<b>${label}</b></label>
    ${volume()}
    <small>${note}</small>
    ${more}
  </div>`;

/**
 * An empty text becomes false, and the whole line is left out.
 */
const playing = (what: string): Markup | false =>
  !!what && html`<p class="now-playing">${playingBars()}<span>Now playing: ${what}</span></p>`;

/**
 * Music that is turned off, not present or without a mood gives an empty text, which hides the
 * line.
 */
function mood(): string {
  const { music } = TW;
  return prefs.get().music && music?.mood ? music.MOODS[music.mood].label : "";
}

function place(): string {
  const now = (prefs.get().ambience && TW.ambience?.now) || "";
  // The name is what stands before the first bar, and a "true" at the end marks a fight:
  // "cave|true" gives "cave + combat", "cave|false" just "cave".
  const [name = ""] = now.split("|");
  return now.endsWith("true") ? `${name} + combat` : name;
}

/**
 * These buttons carry no `data-act`: the page-wide `data-sfx` handler in `index.ts` plays them.
 */
const tests = (): Markup => html`
  <div class="hear" role="group" aria-label="Hear:">${SOUNDS.map(
    ([name, label]) =>
      html`<button type="button" class="btn ghost small" data-sfx="${name}">${label}</button>`,
  )}</div>`;

export function channels(): Markup {
  // Effects depend on the music's availability as well, since both are drawn under the same
  // condition.
  return html`
    ${TW.music?.available && html`${channel(MUSIC, playing(mood()))}${channel(EFFECTS, tests())}`}
    ${TW.ambience?.available && channel(AMBIENCE, playing(place()))}`;
}
