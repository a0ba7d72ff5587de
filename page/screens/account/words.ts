import { TW } from "../../tw";

/** What the account does for the campaigns, where it keeps them in step on every device. */
const SYNCED = {
  section: "Account & cloud saves",
  signedOut:
    "Sign in to keep every campaign in your Lanternfall account and continue on any device: PC, laptop, phone or tablet.",
  noServer:
    "Cloud saves start once Lanternfall's server is online. Your campaigns are saved on this device meanwhile.",
  signIn: "Your campaigns from your other devices will appear here.",
  signUp: "Your campaigns on this device go into your account and follow you to any device.",
  signedIn: "Signed in — syncing your campaigns",
  newcomer:
    "Create your free account. Your campaigns are saved to it and follow you to any device: PC, laptop, phone or tablet.",
  newcomerNote:
    "Already played on this computer? Your campaigns stay here and are copied into your account.",
  returning: "Sign in and your campaigns come with you.",
};

/** The same where nothing syncs them: no word may make a player trust a copy that isn't there. */
const LOCAL: typeof SYNCED = {
  section: "Account",
  signedOut:
    "Your Lanternfall account is your name at the table. Your campaigns are saved on this device.",
  noServer: "Accounts start once Lanternfall's server is online.",
  signIn: "Your campaigns on this device stay as they are.",
  signUp: "It is your name at the table. Your campaigns stay on this device.",
  signedIn: "Signed in",
  newcomer:
    "Create your free account: it is your name at the table. Your campaigns are saved on this device.",
  newcomerNote: "Already played on this computer? Your campaigns stay here.",
  returning: "Sign in and take your seat at the table.",
};

export const words = (): typeof SYNCED => (TW.cloud?.sync ? SYNCED : LOCAL);
