/** What one version brought, in words for players. */
export interface ReleaseNotes {
  /** Chooses the entries that a player missed; never shown. */
  version: string;
  release?: string;
  /** "Nov 3". */
  date?: string;
  notes: readonly string[];
}

/** The entry of a patch; `release` is empty for a version without a release word. */
export function entry(
  patch: number,
  date: string,
  release: string,
  ...notes: readonly string[]
): ReleaseNotes {
  return {
    version: `2.6.${patch}`,
    date,
    ...(release && { release: `Alpha ${release}` }),
    notes,
  };
}
