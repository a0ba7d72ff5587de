/** Where the player's ChatGPT plan is reached: settings of the build. */
export interface Service {
  /** The address of the sign-in service, as its tokens name it. */
  issuer: string;
  /** The address of the API, up to its version. */
  api: string;
  /** What a program without a registration of its own calls itself. */
  firstClient: string;
}

export type Answer = Record<string, unknown>;

/** An answer that isn't a JSON object counts as empty. */
export async function answerOf(response: Response): Promise<Answer> {
  const answer: unknown = await response.json().catch(() => null);
  return typeof answer === "object" && answer !== null ? (answer as Answer) : {};
}

export const textIn = (answer: Answer, name: string): string => {
  const value = answer[name];
  return typeof value === "string" ? value : "";
};

/** The rows under one of the names; anything else counts as none. */
export const rowsIn = (answer: Answer, ...names: string[]): Answer[] => {
  const rows = names.map((name) => answer[name]).find(Array.isArray) ?? [];
  return rows.filter((row: unknown): row is Answer => typeof row === "object" && row !== null);
};

/** The fields that are known, as a form. */
export const form = (fields: Record<string, string>): RequestInit => ({
  method: "POST",
  body: new URLSearchParams(fields),
});
