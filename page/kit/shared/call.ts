import { type Drawable, html, type Markup } from "../../basics/markup";
import { type Face, hexagon } from "./portrait";
import { type Action, actionButton } from "./press";

export interface Call {
  /** Whose move it is; without a face the call has only its words. */
  face?: Face;
  /** Short: "Your roll". Alone at the table there is none. */
  headline?: string;
  /** The headline in full, for screen readers: the story has them tell it when it changes. */
  words?: string;
  /** Under the headline: the tick for taking turns, and the way to the hero's place. */
  below?: Drawable;
  /** At the end of the headline's line: an alert, where its bar has no room. */
  aside?: Drawable;
  /** The owed rolls, else what is happening. */
  body?: Drawable;
  /** Moves to choose from, in place of a body. */
  choices?: readonly Action[];
}

/** The strip on the desk's top edge: whose move, and what is before them. */
export function call({ face, headline, words, below, aside, body, choices }: Call): Markup {
  const hero = face ? html`style="--hero: ${face.color}"` : false;
  return html`
    <section class="call" ${hero}>
      ${
        (headline || face || aside) &&
        html`<div class="call-who">${face && hexagon(face, 40)}
          <div><b aria-hidden="true">${headline}</b><span class="unseen" role="status" aria-live="off">${words ?? headline}</span>${below && html`<small>${below}</small>`}</div>${aside}</div>`
      }
      <div class="call-body">${body}${choices?.map((one) => actionButton(one, "choice"))}</div>
    </section>`;
}

export interface SceneCard {
  /** The scene's painting, as the address of a picture. */
  picture?: string;
  place: string;
  /** "Day 12 · 6:40 p.m. · Dusk". */
  when: string;
  situation?: string;
  actions?: readonly Action[];
  /** One line of 38 px, for a fight. */
  isLine?: boolean;
}

/** Where and when the story stands. */
export function sceneCard({ picture, place, when, situation, actions, isLine }: SceneCard): Markup {
  return html`
    <section class="scene-card ${isLine && "line"}">
      <div class="scene-view">${picture && html`<img src="${picture}" alt="" data-drop-on-error>`}
        <div class="scene-actions">${actions?.map((one) => actionButton({ look: "ghost", ...one }, "small"))}</div>
        <p><b>${place}</b><span>${when}</span></p></div>
      ${situation && !isLine && html`<p class="scene-words">${situation}</p>`}
    </section>`;
}
