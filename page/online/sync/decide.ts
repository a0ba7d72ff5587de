import type { SyncRecord } from "./record";

/** The account's version of a campaign, once it was downloaded. */
export interface AccountCopy {
  hash: string;
  /** Whether its story goes on from the one here, the one here from it, or each its own way. */
  story: "ahead" | "behind" | "apart";
  /** What both went on from is at hand: it can be told who changed what. */
  isTraced: boolean;
}

export interface Facts {
  /** The account that is signed in. */
  user: string;
  here: {
    hash: string;
    /** A starter that nobody has played. */
    isStarter: boolean;
    /** The Game Master is writing in it at this moment. */
    isBusy: boolean;
  };
  /** Nothing when the account's list lacks the campaign. */
  account?: { rev: number; copy?: AccountCopy | undefined } | undefined;
  agreed: SyncRecord;
}

export type Action =
  /** Nothing to do, or none of this account's business. */
  | "leave"
  /** Later: nobody writes over a campaign while a reply is written in it. */
  | "wait"
  | "upload"
  /** The same, and a copy of the account's version is kept: its tale is in this one, but what else? */
  | "sendOver"
  /** The account's version is needed to decide. */
  | "look"
  /** Both have the same: only the revision is to be noted. */
  | "agree"
  /** The account's version takes this one's place. */
  | "take"
  /** The same, and a copy of this one is kept. */
  | "takeOver"
  /** Both were changed, and one campaign has room for all of it. */
  | "merge"
  | "keepBoth"
  /** It was deleted from the account. */
  | "gone"
  | "askAgain";

const BY_STORY = { ahead: "takeOver", behind: "sendOver", apart: "keepBoth" } as const;

/** What is to be done about one campaign. All that it needs to know stands in the facts. */
export function decide({ user, here, account, agreed }: Facts): Action {
  if (here.isStarter || (agreed.user && agreed.user !== user)) return "leave";
  if (agreed.gone) return agreed.goneKept ? "leave" : "askAgain";
  if (!account) return agreed.rev ? "gone" : "upload";
  const { rev, copy } = account;
  const isChanged = here.hash !== agreed.hash;
  if (rev === agreed.rev) return isChanged ? "upload" : "leave";
  // A lower revision is a server that was set back: others may have played on from there.
  if (agreed.rev && rev > agreed.rev && !isChanged) return here.isBusy ? "wait" : "take";
  if (!copy) return "look";
  if (copy.hash === here.hash || copy.hash === agreed.pending?.hash) return "agree";
  const action = copy.isTraced && copy.story !== "apart" ? "merge" : BY_STORY[copy.story];
  // What the account has now was known here once.
  if (action === "sendOver") return agreed.rev && rev < agreed.rev ? "upload" : action;
  return here.isBusy ? "wait" : action;
}
