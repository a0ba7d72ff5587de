/*
 * Describes the two ways in, a new account and signing in, as plain data that one form can be
 * built from. A tab lists its fields and texts, and its `enter` gets a reader for what was typed
 * and does the work. A refusal from `enter` means that the player is not in, so `welcome` belongs
 * after it has succeeded.
 */
import { type Drawable, html } from "../../basics/markup";
import { Refusal } from "../../basics/refusal";
import { cloud } from "../../online/cloud";
import { createAccount, createdNotice, forgotLink, signIn } from "./dialogs";
import type { FieldName, Given } from "./fields";
import { words } from "./words";

/** One of the two ways in at the start. */
export interface Tab {
  label: string;
  title: string;
  intro(): string;
  fields: readonly FieldName[];
  /** Under the field that it explains. */
  help?: { [Name in FieldName]?: string };
  button: string;
  working: string;
  note(): Drawable;
  enter(given: Given): Promise<unknown>;
  /** What the player is told once inside. */
  welcome(): string;
}

/**
 * `as const satisfies` checks each tab against `Tab` and still keeps the exact keys, from which
 * `TabName` is made.
 */
export const TABS = {
  signUp: {
    label: "Create account",
    title: "Welcome to Lanternfall",
    intro: () => words.newcomer,
    fields: ["username", "email", "firstPassword", "remember"],
    help: {
      username:
        "3 to 20 letters, numbers or _. It shows at the top of the app so you never forget it.",
    },
    button: "Create my account",
    working: "Creating your account…",
    note: () => words.newcomerNote,
    async enter(given) {
      // A name of blanks alone is refused here, before any request for an account goes out.
      if (!given("username").trim()) {
        throw new Refusal("Pick a username: it’s how friends find you.");
      }
      await createAccount(given);
    },
    welcome: createdNotice,
  },
  signIn: {
    label: "Sign in",
    title: "Welcome back",
    intro: () => words.returning,
    fields: ["login", "password", "remember"],
    button: "Sign in",
    working: "Signing in…",
    note: () => html`${forgotLink} We’ll email you a code.`,
    enter: signIn,
    // A function, because the username is known only after signing in; without one the greeting
    // leaves it out.
    welcome: () => (cloud.username() ? `Welcome back, ${cloud.username()}!` : "Welcome back!"),
  },
} as const satisfies Record<string, Tab>;

export type TabName = keyof typeof TABS;
