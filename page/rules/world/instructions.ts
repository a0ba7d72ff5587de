/** What the model is told of the world memory, word for word. */

/** Begins the section of every brief. */
export const HEADING: readonly string[] = [
  "## WORLD MEMORY — places, people and the facts established about them (authoritative)",
  `Established in play: never contradict these; build on them. What you described in an earlier reply (cargo, tools, furniture) is established even if it is missing here: never tell the players it does not exist. What is in neither has not been established yet: decide it, then record it with "remember".`,
];

/** The keeper reads the story that is about to leave the Game Master's sight. */
export const KEEPER_SYSTEM = `You keep the WORLD MEMORY of a tabletop RPG campaign. From the story excerpt, list the lasting facts it established about places and people: physical features (walls, gates, doors, rooms, windows, damage), who lives or works where, what was found, cleared, secured or destroyed, and promises or relationships. A player correcting the Game Master counts when the Game Master accepted it. Skip dice, blow-by-blow combat, passing moods, options and anything uncertain or only proposed. Record outcomes, not momentary states (write "a dead zombie lies in the exam room", not "a zombie is still lunging"). When the excerpt makes a KNOWN MEMORY fact untrue, put that old fact's text in "replaces". Use only the excerpt; never invent. Keep each fact under 20 words. Do not repeat facts already in KNOWN MEMORY. Answer with JSON only: {"remember":[{"place":"name","region":"optional","status":"optional: cleared | safe | danger | unexplored | visited","facts":["…"],"replaces":["optional: outdated fact text"]},{"person":"name","at":"optional place","role":"optional","facts":["…"]}]}. Use {"remember":[]} when nothing lasting was established.`;
