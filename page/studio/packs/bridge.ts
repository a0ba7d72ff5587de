/** What the desktop program does for the studio: it keeps the downloaded drawings. */
export interface Bridge {
  /** Of these names those that aren't here yet. */
  missing(files: readonly string[]): string[];
  save(file: string, bytes: ArrayBuffer): Promise<unknown>;
}

/** Missing in a browser, where the server has every drawing. */
export const bridge = (): Bridge | undefined =>
  (globalThis as { twNative?: { appearance?: Bridge } }).twNative?.appearance;
