const escaped = (text: string): string => text.replace(/[.*+?^${}()|[\]\\/]/g, "\\$&");

/** Where a path begins that may name the player. */
const BEGINNINGS = ["\\b[A-Za-z]:[\\\\/]", "\\/(?:Users|home)\\/"];
/** Folder names may hold blanks; a file's name ends at one. */
const FOLDERS_AND_NAME = "((?:[^\\\\/:*?\"'<>|\\r\\n]*[\\\\/])*)([^\\\\/\\s\"']*)";

/** Leaves of every path its last name alone: a report must not tell who the player is. */
export function withoutFolders(text: string, privateFolders: readonly string[] = []): string {
  const known = privateFolders.filter(Boolean).sort((one, other) => other.length - one.length);
  const beginnings = [...known.map(escaped), ...BEGINNINGS].join("|");
  return text.replace(
    new RegExp(`(?:${beginnings})${FOLDERS_AND_NAME}`, "gi"),
    (path: string, _folders: string, name: string) => {
      const between = path.includes("\\") ? "\\" : "/";
      return name ? `…${between}${name}` : "…";
    },
  );
}
