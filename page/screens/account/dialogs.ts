/*
 * Defines the account dialogs as questions for `ask`: which fields to show, and a `run` that reads
 * them, calls `cloud` and then shows a notice. When the call to `cloud` fails, `run` stops before
 * its notice and the dialog stays open. Two paths go on after their dialog: a forgotten password
 * leads to the code, and a sign-in from the wizard can lead back to it.
 */
import { html, type Markup } from "../../basics/markup";
import { entryOf, library } from "../../campaign/library/library";
import { toast } from "../../kit/notices";
import { whenWhole } from "../../kit/whole";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import { ask, isAsking } from "./ask";
import type { Given } from "./fields";
import { words } from "./words";

/** After a dialog has closed, and before the next one opens. */
const CODE_MS = 250;
/**
 * Counts from before the sign-in dialog closes, since `ask` closes it only when `run` is done. It
 * has to be gone by then, or its backdrop would keep the wizard shut.
 */
const WIZARD_MS = 400;
const CREATED_MS = 8000;

/**
 * A ticked box gives "on"; an unticked one is missing from the form data and reads as "".
 */
const isKept = (given: Given): boolean => given("remember") !== "";

/**
 * Needs no handler of its own: the page-wide listener for `data-cloud` opens the dialog.
 */
export const forgotLink: Markup = html`<button type="button" class="text-link" data-cloud="forgot">Forgot your password?</button>`;

/** With the campaigns of the account, or back to the wizard when it brought none. */
async function arriveFromWizard(): Promise<void> {
  // The library and the status are read only after this wait; earlier they would still tell how
  // things stood before the sync.
  await TW.cloud?.whenSynced?.();
  // A real campaign as the active one means there is something to play, so neither a notice nor
  // the wizard follows.
  if (!entryOf(library().active)?.placeholder) return;
  if (cloud.status === "synced") {
    toast("Signed in. Your account has no campaigns yet — let's make one.", "good");
  } else toast("Signed in. Your campaigns will arrive once the server can be reached.", "bad");
  // Looks for a backdrop at the moment of opening, because the player may have opened another
  // dialog since the timer was set.
  const openWizard = (): void => {
    if (!document.querySelector(".modal-back")) TW.campaigns?.wizard?.();
  };
  setTimeout(() => whenWhole(openWizard), WIZARD_MS);
}

export const signIn = (given: Given): Promise<unknown> =>
  cloud.signIn(given("login"), given("password"), isKept(given));

export function openSignIn(fromWizard = false): void {
  ask({
    title: "Sign in",
    intro: [words.signIn, " ", forgotLink],
    fields: ["login", "password", "remember"],
    button: "Sign in",
    async run(given) {
      await signIn(given);
      // The sign-in dialog stays open while this waits for the sync.
      if (fromWizard) await arriveFromWizard();
      else toast(words.signedIn, "good");
    },
  });
}

export const createAccount = (given: Given): Promise<unknown> =>
  cloud.signUp(given("email"), given("firstPassword"), given("username"), isKept(given));

export const createdNotice = (): string =>
  `Account created. Your username is ${cloud.username()}: friends add you with it.`;

export function openSignUp(): void {
  ask({
    title: "Create your Lanternfall account",
    intro: words.signUp,
    fields: ["username", "email", "firstPassword", "remember"],
    button: "Create account",
    async run(given) {
      await createAccount(given);
      // The notice names the user from `cloud`, so it can be made only after the account exists.
      toast(createdNotice(), "good", { ms: CREATED_MS });
    },
  });
}

export function openForgot(): void {
  ask({
    title: "Reset your password",
    intro: "Enter your account email and we’ll email you a 6-digit code.",
    fields: ["email"],
    button: "Email me a code",
    async run(given) {
      const email = given("email");
      await cloud.forgot(email);
      // Whoever cancelled while the request was under way gets no second dialog. The address goes
      // along because the code dialog has no field for it, yet needs it for the reset.
      if (isAsking()) setTimeout(openCode, CODE_MS, email);
    },
  });
}

function openCode(email: string): void {
  ask({
    title: "Enter your code",
    intro: `If ${email} has an account, a code is on its way (check spam too). It works for 30 minutes.`,
    fields: ["code", "newPassword", "remember"],
    button: "Save and sign in",
    owner: email,
    async run(given) {
      await cloud.resetWithCode(email, given("code"), given("newPassword"), isKept(given));
      toast("Password changed. You’re signed in.", "good");
    },
  });
}

export function openRename(): void {
  ask({
    title: "Change your username",
    intro: "Friends see the new one right away. Your friends list stays the same.",
    fields: ["newUsername"],
    button: "Save",
    async run(given) {
      // Shows the name that came back, not the one that was typed.
      const { username } = await cloud.setUsername(given("newUsername"));
      toast(`Your username is now ${username}`, "good");
    },
  });
}

export function openPassword(): void {
  ask({
    title: "Change password",
    intro: "You will be signed out on your other devices.",
    fields: ["oldPassword", "newPassword"],
    button: "Change password",
    owner: cloud.user?.email,
    async run(given) {
      await cloud.changePassword(given("oldPassword"), given("newPassword"));
      toast("Password changed. Sign in again with the new one.", "good");
    },
  });
}

export function openDelete(): void {
  ask({
    title: "Delete your account?",
    intro:
      "This removes your account and every campaign saved in it from the server. Campaigns on this device stay here. This can't be undone.",
    fields: ["confirmPassword"],
    button: "Delete my account",
    owner: cloud.user?.email,
    async run(given) {
      await cloud.deleteAccount(given("confirmPassword"));
      toast("Your account was deleted. Your campaigns on this device are still here.");
    },
  });
}
