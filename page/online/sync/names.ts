/** Earlier releases named a version by whoever read it: such a name is this device's own. */
const LOCAL_TAGS = /(\s*\((from another device|copy from another device[^)]*)\))+\s*$/i;
const TAGS = /(\s*\((from another device|copy from another device[^)]*|played on [^)]*)\))+\s*$/i;

const DAY = { month: "short", day: "numeric" } as const;
const HOUR = { hour: "numeric", minute: "2-digit" } as const;

/** The name that all versions of a campaign have in common. */
export const cleanName = (name: unknown): string =>
  String(name ?? "").replace(TAGS, "") || "Campaign";

/** Whether two names differ at most in what a device added for itself. */
export const isSameName = (one: unknown, other: unknown): boolean =>
  String(one).replace(LOCAL_TAGS, "") === String(other).replace(LOCAL_TAGS, "");

/** The name of a version on every device: which one it is must not depend on who reads it. */
export function nameOfVersion(name: unknown, device: string, now: number): string {
  const when = new Date(now).toLocaleString(undefined, { ...DAY, ...HOUR });
  return `${cleanName(name)} (played on ${device}, ${when})`;
}

/** For two that an earlier release gave one name. */
export const copyTag = (now: number): string =>
  ` (copy from another device, ${new Date(now).toLocaleDateString(undefined, DAY)})`;
