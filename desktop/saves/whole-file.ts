import {
  closeSync,
  copyFileSync,
  fsyncSync,
  openSync,
  renameSync,
  statSync,
  utimesSync,
  writeFileSync,
} from "node:fs";

const HELD = new Set(["EPERM", "EACCES", "EBUSY"]);
const PAUSES_MS = [10, 40, 150];

/** On Windows a virus scanner or a cloud's folder holds a file for a moment after each write. */
function rename(from: string, to: string, pauses = PAUSES_MS): void {
  try {
    renameSync(from, to);
  } catch (error) {
    const [pause, ...rest] = pauses;
    if (!pause || !HELD.has(String((error as NodeJS.ErrnoException).code))) throw error;
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, pause);
    rename(from, to, rest);
  }
}

/** Writes beside the file, then puts it in its place: a reader finds the old one or the new one. */
function replace(file: string, write: (beside: string) => void): void {
  const beside = `${file}.tmp`;
  write(beside);
  const handle = openSync(beside, "r+");
  try {
    // Without it a power cut leaves an empty file under the right name.
    fsyncSync(handle);
  } finally {
    closeSync(handle);
  }
  rename(beside, file);
}

export function atomicWrite(file: string, text: string): void {
  replace(file, (beside) => writeFileSync(beside, text));
}

/** The copy gets the file's own time, by which `isCopyOf` knows it. */
export function atomicCopy(from: string, to: string): void {
  const { atime, mtime } = statSync(from);
  replace(to, (beside) => {
    copyFileSync(from, beside);
    utimesSync(beside, atime, mtime);
  });
}

/** True when nothing was written since the copy was made; long campaigns needn't be read again. */
export function isCopyOf(file: string, copy: string): boolean {
  const one = statSync(file);
  const other = statSync(copy, { throwIfNoEntry: false });
  return one.size === other?.size && one.mtime.getTime() === other.mtime.getTime();
}
