/*
 * Builds the list of slides for the recap: an intro, the best moments in the order of the story,
 * and an outro. The turns are scored and thinned out in moments.ts; each moment kept becomes a
 * slide with a short excerpt and a picture. The state is read and not changed.
 */
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import { excerpt } from "./excerpt";
import { best, evening, type Moment, moments } from "./moments";
import { art } from "./picture";

export interface Slide {
  kind: "intro" | "moment" | "outro";
  title: string;
  /** The small line above the title. */
  sub: string;
  text: string;
  /** The address of the picture. */
  art: string;
  fight?: boolean;
  /** The party's portraits are shown. */
  heroes?: true;
}

export interface Span {
  /** The whole story, not only the newest evening. */
  whole?: boolean;
}

/**
 * Counts the moments without the two covers, so a recap has at most 11 or 16 slides.
 */
const MOST = { evening: 9, whole: 14 };

function intro(state: CampaignState, first: Moment | undefined, whole: boolean): Slide {
  const { location, time } = state.meta;
  return {
    kind: "intro",
    title: state.campaign.name || "The story so far",
    sub: whole ? "The story so far" : "Previously…",
    text: excerpt(TW.gm?.memory(state), 3, 330),
    art: first ? art(state, first.place, first.turn.time) : art(state, location ?? "", time),
  };
}

function scene(state: CampaignState, { turn, place, fight }: Moment): Slide {
  const { day, time, text } = turn;
  return {
    kind: "moment",
    title: place,
    sub: [`Day ${day || "?"}`, time].filter(Boolean).join(" · "),
    text: excerpt(text),
    art: art(state, place, time, fight),
    fight,
  };
}

function outro(state: CampaignState): Slide {
  const { location = "", day, time, situation } = state.meta;
  return {
    kind: "outro",
    title: "To be continued…",
    sub: [location, `Day ${day}, ${time}`].filter(Boolean).join(" · "),
    text: excerpt(situation, 2, 220),
    art: art(state, location, time, !!state.combat?.active),
    heroes: true,
  };
}

/** The highlights of the newest evening, or of the whole story, between two covers. */
export function slides(state: CampaignState, { whole = false }: Span = {}): Slide[] {
  const { turns } = state.saga;
  const kept = best(
    moments(state, whole ? turns : evening(turns)),
    whole ? MOST.whole : MOST.evening,
  );
  // A turn can be nothing but marks and requests, and its excerpt is then empty. It is dropped
  // after the choice, so no other moment takes its place.
  const told = kept.map((moment) => scene(state, moment)).filter(({ text }) => text);
  return [intro(state, kept[0], whole), ...told, outro(state)];
}
