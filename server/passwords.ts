import { randomBytes, scrypt, timingSafeEqual } from "node:crypto";
import { turns } from "./turns";

/** Cost as a power of two, block size, passes: 32 MB and a quarter of a second each. */
const COST = [15, 8, 3] as const;
const BYTES = 32;

/**
 * Hashing runs on the threads that unpack uploads and read files too. More than two at once, and
 * a rush of logins would hold up everybody's saves.
 */
const inTurn = turns(2, 200);

const derive = (password: string, salt: Buffer, [power, r, p]: readonly number[]) =>
  inTurn(
    () =>
      new Promise<Buffer>((resolve, reject) => {
        const options = { N: 2 ** (power ?? 0), r, p, maxmem: 256 * 1024 * 1024 };
        // The same word typed on two systems can differ in how its accents are written.
        scrypt(password.normalize("NFKC"), salt, BYTES, options, (error, key) =>
          error ? reject(error) : resolve(key),
        );
      }),
  );

/** The text to keep: the costs stand in it, so that they can rise without locking anyone out. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await derive(password, salt, COST);
  return [...COST, salt.toString("base64"), key.toString("base64")].join("$");
}

/** Stands in for the password of an account that does not exist. */
const NOBODY = [...COST, randomBytes(16).toString("base64"), ""].join("$");

/** Takes the same time whether there is a kept hash or none, so that it tells nobody which. */
export async function passwordMatches(password: string, kept: string = NOBODY): Promise<boolean> {
  const [power, r, p, salt = "", key = ""] = kept.split("$");
  const found = await derive(password, Buffer.from(salt, "base64"), [power, r, p].map(Number));
  const wanted = Buffer.from(key, "base64");
  return wanted.length === found.length && timingSafeEqual(wanted, found);
}
