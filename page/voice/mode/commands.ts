export type Command = "roll" | "repeat" | "stop" | "stopListening";

const SAID: Record<Command, readonly string[]> = {
  roll: ["roll", "roll it", "roll the dice", "roll for it", "roll that", "go ahead and roll"],
  repeat: ["repeat", "repeat that", "say that again", "what did you say", "again"],
  stop: ["stop", "quiet", "be quiet", "shut up", "enough"],
  stopListening: ["stop listening", "voice off", "turn off voice"],
};

const COMMANDS = new Map(
  Object.entries(SAID).flatMap(([command, phrases]) =>
    phrases.map((phrase) => [phrase, command as Command] as const),
  ),
);

/** A command is all that was said; as part of a sentence it belongs to the story. */
export function commandOf(text: string): Command | undefined {
  return COMMANDS.get(
    text
      .toLowerCase()
      .replace(/[.!?,]/g, "")
      .trim(),
  );
}
