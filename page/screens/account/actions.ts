import { own } from "../../basics/data";
import { prefs } from "../../campaign/saves/preferences";
import { pageClick } from "../../kit/delegate";
import { copy } from "../../kit/files";
import { toast } from "../../kit/notices";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import {
  openDelete,
  openForgot,
  openPassword,
  openRename,
  openSignIn,
  openSignUp,
} from "./dialogs";

function copyName(): void {
  const name = cloud.username();
  void copy(name, "Username copied", `Your username is ${name}`);
}

function signOut(): void {
  // Here it is done at once; whether the server hears of it changes nothing for the player.
  void cloud.signOut();
  toast("Signed out. Your campaigns stay on this device.");
  TW.render?.();
}

function syncNow(): void {
  void TW.cloud?.sync?.().then(() => TW.render?.());
  TW.render?.();
}

function saveServer(button: HTMLElement): void {
  const typed = button.closest("form")!.querySelector("input")!.value.trim().replace(/\/+$/, "");
  if (typed && !/^https?:\/\/[^/]/i.test(typed)) {
    toast("A server address starts with https://", "bad");
    return;
  }
  // The token belongs to the server that gave it: another one must never see it.
  if (cloud.signedIn() && cloud.server(typed) !== cloud.server()) signOut();
  prefs.set({ cloudServer: typed });
  toast(typed ? "Server address saved" : "Using the built-in server", "good");
  TW.render?.();
}

/** What an element with the hook `data-cloud` does, wherever on the page it stands. */
const ACTIONS: Readonly<Record<string, (element: HTMLElement) => void>> = {
  signin: (element) => openSignIn(element.closest("[data-wizard-signin]") !== null),
  signup: openSignUp,
  forgot: openForgot,
  copyname: copyName,
  rename: openRename,
  signout: signOut,
  sync: syncNow,
  server: saveServer,
  password: openPassword,
  delete: openDelete,
};

pageClick("data-cloud", (name, element) => own(ACTIONS, name)?.(element));
