/*
 * Turns the "tracks" and "xp" parts of an update into changes to a hero's skill tracks and
 * experience, and logs what came of them. Both run on entriesOf, leave the change itself to the
 * track and xp actions, and warn about an entry they have to skip. The XP side has a check that
 * reads the value alone and refuses a malformed award. Its apply step then drops awards that were
 * already given, and compares track levels from before and after to announce a rise.
 */
import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { isNumeric } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../../campaign/figures/collections";
import { signed } from "../../campaign/figures/skills";
import { experience, trackOf, trackState } from "../../campaign/figures/tracks";
import type { HeroView } from "../../campaign/record";
import { xp } from "../actions/experience";
import { isGiven } from "../actions/given";
import { track } from "../actions/tracks";
import { awardedFor, comesWithEnd } from "../combat/xp-sent-twice";
import { entriesOf } from "../keys/entries";
import type { UpdateKey, UpdateLog } from "../keys/table";

function changeTracks(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of entriesOf("tracks", value)) {
    // This text serves the messages, and the lookup when there is no id; the entry itself goes to
    // track() as it came.
    const named = textOf(entry.name).trim() || textOf(entry.id).trim();
    if (!named) {
      log.warn(html`A skill track needs a name`);
      continue;
    }
    // Must be looked up before track() runs, as a track that has just been added could be found
    // afterwards and be told as updated.
    const known = trackOf(state, textOf(entry.id) || named);
    const changed = track(state, entry);
    if (!changed) log.warn(html`No skill track called ${named} to remove`);
    else if ("removed" in changed) log.op(html`Skill track removed: <b>${changed.name}</b>`);
    else {
      const { name, max, milestones } = changed;
      const steps = milestones.length > 0 && `, ${milestones.length} milestones`;
      log.op(
        html`Skill track ${known ? "updated" : "added"}: <b>${name}</b> (levels 1–${max}${steps})`,
      );
    }
  }
}

function checkAwards(value: unknown): void {
  for (const entry of listOf(value)) {
    const award = isRecord(entry) ? entry : {};
    // A track with a numeric xp is enough by itself; charXP and smithXP are then not looked at.
    if (isGiven(award.track) && isNumeric(award.xp)) continue;
    // The keys are gathered by presence, so a charXP of "ten" is refused below by its name and not
    // as missing.
    const given = ["charXP", "smithXP"].filter((key) => has(award, key));
    if (!given.length) {
      throw new Refusal('XP updates need charXP or smithXP (or a skill "track" with "xp").');
    }
    for (const key of given) {
      if (!isNumeric(award[key])) throw new Refusal(`xp.${key} must be a finite number.`);
    }
  }
}

/** The level on every skill track, by its id. */
function levels(state: HeroView): Map<string, number> {
  const totals = experience(state);
  const { tracks } = state.progression;
  return new Map(tracks.map((each) => [each.id, trackState(state, each, totals).level]));
}

function awardXp(state: HeroView, value: unknown, log: UpdateLog, block: Readonly<Loose>): void {
  for (const award of entriesOf("xp", value)) {
    const id = textOf(award.id);
    // An award without an id can't be matched here and goes on to the test by fight.
    if (id && state.xpLog.some((row) => row.id === id)) {
      log.warn(html`Skipped XP award ${id} — already awarded`);
      continue;
    }
    const fight =
      awardedFor(state, award)?.id ?? (comesWithEnd(state, award, block) && "this fight");
    if (fight) {
      log.warn(html`Skipped XP award “${textOf(award.activity)}” — already awarded with ${fight}`);
      continue;
    }
    // Has to come before xp() changes the totals, or no rise could be seen.
    const before = levels(state);
    const { smithXP, charXP, trackXP = {}, activity } = xp(state, award);
    const gains: [amount: number, of: string][] = [
      [smithXP, "smithing"],
      [charXP, "character"],
    ];
    for (const [trackId, amount] of Object.entries(trackXP)) {
      gains.push([amount, trackOf(state, trackId)?.name ?? trackId]);
    }
    // Amounts of zero are left out. With smithXP 20 and charXP 50, the sentence names smithing and
    // character, while the shorter figure below says plain XP for the character's share.
    const told = gains
      .filter(([amount]) => amount)
      .map(([amount, of]) => `${signed(amount)} ${of} `);
    const figure = gains
      .filter(([amount]) => amount)
      .map(([amount, of]) => `${signed(amount)} ${of === "character" ? "" : `${of} `}XP`)
      .join(", ");
    log.op(html`XP: ${told}— ${activity}`, { kind: "xp", figure, text: activity, tone: "good" });
    for (const trackId of Object.keys(trackXP)) {
      // A track with no level from before counts from level 1.
      tellLevel(state, trackId, before.get(trackId) ?? 1, log);
    }
  }
}

function tellLevel(state: HeroView, trackId: string, before: number, log: UpdateLog): void {
  const risen = trackOf(state, trackId);
  if (!risen) return;
  const { level, milestone } = trackState(state, risen);
  // A level that stayed or fell is not told. A jump from 2 to 4 gives one message, for level 4.
  if (level <= before) return;
  const unlocked = milestone(level) && ` ${milestone(level)}`;
  const text = `${risen.name} ${level}`;
  log.op(html`<b>${risen.name} level ${level}!</b>${unlocked}`, {
    kind: "xp",
    figure: "New level",
    text,
    tone: "great",
  });
}

export const progressKeys: readonly UpdateKey[] = [
  {
    key: "tracks",
    taught:
      'list of {"name", "max", "base", "step", "milestones": [{"level", "unlock"}]}; {"name", "remove": true} removes a track',
    apply: changeTracks,
  },
  {
    key: "xp",
    taught:
      'list of {"activity", "charXP", "smithXP"}; for a skill track {"activity", "track", "xp"}',
    check: checkAwards,
    apply: awardXp,
  },
];
