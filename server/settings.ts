import { existsSync } from "node:fs";
import { dirname, join, resolve } from "node:path";

export interface Settings {
  port: number;
  host: string;
  dataFolder: string;
  pageFolder: string;
  modelFolder: string;
  masterUrl: string;
  masterKey: string;
  masterModel: string;
  masterDaily: number;
  /** Dollars for a million tokens read, and for a million written. */
  masterPrice: readonly [read: number, written: number];
  owners: string[];
  mailCommand: string[];
  behindProxy: boolean;
}

interface Setting<Value> {
  variable: string;
  unset: Value;
  /** What must be true of the text; the rest of the sentence "PORT must be …". */
  rule: string;
  /** Undefined when the text breaks the rule. */
  read: (text: string) => Value | undefined;
}

/** A mistake in the settings or the surroundings that the person who starts the server can mend. */
export class StartFault extends Error {}

/** The project's folder, the same for the sources and for the built file two folders down. */
const findProject = (folder: string): string => {
  if (existsSync(join(folder, "package.json"))) return folder;
  const parent = dirname(folder);
  return parent === folder ? process.cwd() : findProject(parent);
};
const PROJECT = findProject(import.meta.dirname);

const asText = (text: string) => text;
const asKey = (text: string) => (/^[!-~]+$/.test(text) ? text : undefined);
const asFolder = (text: string) => resolve(text);
const asWhole = (most: number) => (text: string) =>
  /^\d+$/.test(text) && Number(text) <= most ? Number(text) : undefined;
const asAddress = (text: string) =>
  /^https?:\/\//i.test(text) && URL.canParse(text) ? text.replace(/\/+$/, "") : undefined;
const asEmails = (text: string) =>
  text
    .split(",")
    .map((entry) => entry.trim().toLowerCase())
    .filter(Boolean);
const asCommand = (text: string) =>
  Array.from(text.matchAll(/"([^"]*)"|(\S+)/g), ([, quoted, bare]) => quoted ?? bare ?? "");
const asPrice = (text: string): [number, number] | undefined => {
  const [, read, written] = /^(\d*\.?\d+) *\/ *(\d*\.?\d+)$/.exec(text) ?? [];
  return written === undefined ? undefined : [Number(read), Number(written)];
};
const asSwitch = (text: string) => ({ 1: true, 0: false })[text];

const TABLE: { [Name in keyof Settings]: Setting<Settings[Name]> } = {
  port: { variable: "PORT", unset: 8787, rule: "a number up to 65535", read: asWhole(65535) },
  host: { variable: "HOST", unset: "127.0.0.1", rule: "an address", read: asText },
  dataFolder: {
    variable: "DATA_DIR",
    unset: join(PROJECT, "data"),
    rule: "a folder",
    read: asFolder,
  },
  pageFolder: {
    variable: "PAGE_DIR",
    unset: join(PROJECT, "dist", "page"),
    rule: "a folder",
    read: asFolder,
  },
  modelFolder: {
    variable: "MODELS_DIR",
    unset: join(PROJECT, "models"),
    rule: "a folder",
    read: asFolder,
  },
  masterUrl: {
    variable: "GM_URL",
    unset: "",
    rule: "an address that begins with http:// or https://",
    read: asAddress,
  },
  masterKey: {
    variable: "GM_KEY",
    unset: "",
    rule: "letters and signs without blanks",
    read: asKey,
  },
  masterModel: { variable: "GM_MODEL", unset: "", rule: "a model's name", read: asText },
  /** Most answers an account gets in a day, so that strangers cannot run up the owner's bill. */
  masterDaily: { variable: "GM_DAILY", unset: 0, rule: "a whole number", read: asWhole(1e9) },
  masterPrice: {
    variable: "GM_PRICE",
    unset: [0, 0],
    rule: 'two prices with a slash between, such as "0.5/1.5"',
    read: asPrice,
  },
  owners: { variable: "OWNERS", unset: [], rule: "e-mail addresses", read: asEmails },
  mailCommand: { variable: "MAIL_COMMAND", unset: [], rule: "a command", read: asCommand },
  behindProxy: { variable: "BEHIND_PROXY", unset: false, rule: "1 or 0", read: asSwitch },
};

const NAMES = Object.keys(TABLE) as (keyof Settings)[];

/** The settings with everything unset, and `changes` laid over them. */
export const defaultSettings = (changes: Partial<Settings> = {}): Settings => ({
  ...(Object.fromEntries(NAMES.map((name) => [name, TABLE[name].unset])) as unknown as Settings),
  ...changes,
});

export function readSettings(environment: NodeJS.ProcessEnv): Settings {
  const read = NAMES.flatMap((name) => {
    const { variable, rule, read } = TABLE[name];
    const text = environment[variable]?.trim();
    if (!text) return [];
    const value = read(text);
    if (value === undefined) throw new StartFault(`${variable} must be ${rule}.`);
    return [[name, value]];
  });
  return defaultSettings(Object.fromEntries(read) as Partial<Settings>);
}

/** A service on the player's own computer needs no key, so the key alone may stay unset. */
export const hasMaster = (settings: Settings): boolean =>
  Boolean(settings.masterUrl && settings.masterModel);
