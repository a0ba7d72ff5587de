/*
 * Stores the account token and the service keys on disk, sealed by a cipher that the caller passes
 * in. Nothing is held in memory, so each call reads the file again. Failures don't throw out of
 * the two stores: reading gives an empty string, and writing gives false.
 */
import { mkdirSync, readFileSync, rmSync } from "node:fs";
import { dirname } from "node:path";
import { atomicWrite } from "../saves/whole-file";

/** The operating system's own encryption. */
export interface Cipher {
  isAvailable(): boolean;
  encrypt(text: string): Buffer;
  decrypt(bytes: Buffer): string;
}

interface Envelope {
  enc: true;
  /** In base64. */
  v: string;
}

export const sealed = (cipher: Cipher, text: string): Envelope => ({
  enc: true,
  v: cipher.encrypt(text).toString("base64"),
});

/**
 * Anything but a literal `true` counts as no secret, so a plain value put into the file isn't
 * accepted.
 */
export const unsealed = (cipher: Cipher, { enc, v }: { enc?: unknown; v: string }): string =>
  enc === true ? cipher.decrypt(Buffer.from(v, "base64")) : "";

export function writeRecord(file: string, record: object): void {
  mkdirSync(dirname(file), { recursive: true });
  atomicWrite(file, JSON.stringify(record));
}

/** The sign-in of the player's account: encrypted, or not kept at all. */
export function tokenFile(file: string, cipher: Cipher) {
  return {
    get(): string {
      try {
        return unsealed(cipher, JSON.parse(readFileSync(file, "utf8")));
      } catch {
        return "";
      }
    },
    set(given: string): boolean {
      const token = given.trim();
      try {
        // An empty token signs out by removing the file; `force` lets that succeed when there is
        // none.
        if (!token) rmSync(file, { force: true });
        else if (cipher.isAvailable()) writeRecord(file, sealed(cipher, token));
        else return false;
        return true;
      } catch {
        return false;
      }
    },
  };
}

/** Keys of Game Master services, each encrypted by itself. The page can't read them back. */
export function keyFile(file: string, cipher: Cipher) {
  function entries(): Map<string, Envelope> {
    try {
      return new Map(Object.entries(JSON.parse(readFileSync(file, "utf8"))));
    } catch {
      return new Map();
    }
  }
  return {
    // Looks for the entry without decrypting it, so true doesn't promise that `get` can read the
    // key.
    has: (service: string): boolean => entries().has(service),
    /** For requests of the main process alone. */
    get(service: string): string {
      try {
        const entry = entries().get(service);
        return entry ? unsealed(cipher, entry) : "";
      } catch {
        return "";
      }
    },
    set(service: string, given: string): boolean {
      const key = given.trim();
      const all = entries();
      try {
        // The other entries are written back still sealed. When encryption is unavailable, the
        // method returns before the file is touched.
        if (!key) all.delete(service);
        else if (cipher.isAvailable()) all.set(service, sealed(cipher, key));
        else return false;
        writeRecord(file, Object.fromEntries(all));
        return true;
      } catch {
        return false;
      }
    },
  };
}
