/** Every sentence that tells the player why no answer came, and how the story goes on. */
export const NO_ANSWER = {
  offline: "The Lanternfall Game Master needs the internet. Connect and try again.",
  signedOut:
    "Sign in to your Lanternfall account (Settings → Account) and the Game Master is ready: nothing else to set up.",
  signInEnded: "Please sign in again (Settings → Account).",
  unreachable:
    "Can’t reach the Lanternfall Game Master: a network problem. Check your internet connection, then press Try again.",
  stalled: "The Game Master went quiet and didn’t finish. Press Try again.",
  /** A login page of a guest network answers everything, and says nothing of the story. */
  empty:
    "The Game Master’s answer came back empty. Check that you are online (a guest Wi-Fi may ask you to log in first), then press Try again.",
  onlyThoughts:
    "The Game Master thought for so long that no room was left for the story. Press Try again.",
  tooLong:
    "The Game Master’s model reads less at once than this campaign needs. Whoever runs it can raise its context window to 16,000 tokens or more.",
  stopped: "Stopped.",
  fault: "Something in the app went wrong with this reply. Press Try again.",
  unanswered: "The Game Master has not answered yet. Press Try again.",
  unfinished: "The last reply was cut off. Press Try again, or write your next move.",
  missed: "The Game Master answered while another campaign was open. Press Try again.",
  kept: "Something else changed while the Game Master was writing, so the old reply stays.",
} as const;

/** Under the part of a reply that came before its line broke. */
export const CUT_OFF =
  "This reply was cut off when the connection dropped. Nothing on your sheet changed. Press Try again, or tell the Game Master to carry on.";
export const LEFT =
  "A Game Master reply for the campaign you left was not applied here. Go back to it and press Try again if you still want it.";
export const RECONNECTING = "The Game Master’s service hiccuped. Reconnecting…";

export const answered = (status: number): string =>
  `The Lanternfall Game Master answered ${status}. Try again in a moment.`;
