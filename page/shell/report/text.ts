/*
 * Puts the test report together from a fixed row of parts, each of which gives one line or
 * several. All parts get the player's answers, though only the first two here use them; the others
 * read the state of the app themselves. The lines are joined and then redacted as one text.
 */
import { wordsOf } from "../../basics/report";
import { BUILD, RELEASE, VERSION } from "../../campaign/release";
import { views } from "../../kit/views";
import { TW } from "../../tw";
import { fight, recentStory, records, settings, snapshot, speed } from "./campaign";
import {
  caughtErrors,
  cloud,
  desktop,
  device,
  display,
  lastActions,
  performanceLine,
  saves,
} from "./device";
import { line } from "./line";
import { redactReport } from "./redact";
import { voices } from "./voices";

/** What the player says in the form. */
export interface Answers {
  type: string;
  /** "1" to "5". */
  importance: string;
  doing: string;
  happened: string;
  wanted: string;
}

function heading({ type, importance }: Answers): string[] {
  // Without a hash the page counts as home. The comparison is exact, so an address with anything
  // after the screen's id is reported as "Hub".
  const address = location.hash || "#/home";
  const screen = views.find(({ id }) => address === `#/${id}`)?.label ?? "Hub";
  return [
    "=== LANTERNFALL TEST REPORT ===",
    line(
      `App ${RELEASE} (update ${VERSION}, build ${BUILD})`,
      new Date().toLocaleString(),
      `Screen: ${screen}`,
    ),
    `Type: ${type} · Importance: ${importance}/5`,
  ];
}

function words({ doing, happened, wanted }: Answers): string[] {
  const questions = [
    ["What I was doing:", doing],
    ["What happened:", happened],
    ["What I expected / would like:", wanted],
  ];
  return [...questions.flatMap(([question = "", answer]) => ["", question, answer || "—"]), ""];
}

const brief = (): string[] => ["", "--- ChatGPT session brief ---", TW.core?.brief?.() ?? "—"];

/**
 * The order here is the order in the report.
 */
const PARTS: readonly ((answers: Answers) => string | string[])[] = [
  heading,
  words,
  snapshot,
  display,
  voices,
  records,
  fight,
  saves,
  cloud,
  speed,
  performanceLine,
  settings,
  lastActions,
  recentStory,
  caughtErrors,
  desktop,
  device,
  brief,
];

/** The whole report, with nothing in it that must stay on this device. */
export function buildReport(answers: Answers): string {
  const lines = PARTS.flatMap((part) => {
    // The fault that is being reported may well be in what one part reads.
    try {
      // A part that throws loses all its own lines and leaves a single one that names the error.
      // The parts before and after it are unaffected.
      return part(answers);
    } catch (error) {
      return `(This part could not be read: ${wordsOf(error)})`;
    }
  });
  // Redacting comes last, on the joined text, so that it also covers the player's own words and
  // the error messages caught above.
  return redactReport([...lines, "=== END REPORT ==="].join("\n"));
}
