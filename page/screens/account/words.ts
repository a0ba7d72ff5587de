/** What the account does for the campaigns: it keeps them in step on every device. */
export const words = {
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
