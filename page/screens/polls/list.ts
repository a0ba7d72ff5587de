import { isRecord } from "../../basics/data";
import { wordsOf } from "../../basics/report";
import { cloud } from "../../online/cloud";

export interface Vote {
  /** The place among the options. */
  choice: number;
  suggestion: string;
}

export interface Poll {
  id: number;
  question: string;
  details?: string;
  options: string[];
  /** Told only to those who voted, to owners, and to all once the poll is closed. */
  counts?: number[];
  total: number;
  mine?: Vote;
  suggestions?: { name: string; choice: number; text: string }[];
  author?: string;
  createdAt: number;
  closed?: boolean;
  /** The player has opened their vote once more. */
  changing?: boolean;
}

const FRESH_MS = 5000;

export const polls = {
  list: [] as Poll[],
  /** This account may post polls and close them. */
  owner: false,
  /** Why the last fetch brought nothing. */
  error: "",
  /** When the last good one came; 0 before any. */
  fetched: 0,
};

export const canSee = (): boolean => cloud.signedIn() && !!cloud.server();

/** Whose polls are shown: what another account asked for never is. */
export const asker = (): string => (canSee() ? `${cloud.server()} ${cloud.user?.id}` : "");

export const isUnanswered = ({ closed, mine }: Poll): boolean => !closed && !mine;

export const unanswered = (): number => (canSee() ? polls.list.filter(isUnanswered).length : 0);

export function forget(): void {
  Object.assign(polls, { list: [], owner: false, error: "", fetched: 0 });
}

const isPoll = (value: unknown): value is Poll => isRecord(value) && Array.isArray(value.options);

async function fetchFor(account: string): Promise<void> {
  try {
    const answer = await cloud.call("GET", "/api/polls");
    if (account !== asker()) return;
    const { polls: list, owner } = isRecord(answer) ? answer : {};
    const told = Array.isArray(list) ? list.filter(isPoll) : [];
    // Who is about to change a vote stays there.
    const changing = new Set(polls.list.filter((poll) => poll.changing).map(({ id }) => id));
    for (const poll of told) if (poll.mine && changing.has(poll.id)) poll.changing = true;
    Object.assign(polls, { list: told, owner: !!owner, error: "", fetched: Date.now() });
  } catch (error) {
    if (account === asker()) polls.error = wordsOf(error) || "The server did not answer.";
  }
}

let loading: { account: string; done: Promise<void> } | undefined;

/** Brings the list up to date, once at a time and at most every five seconds unless forced. */
export function load(force: boolean, show: () => void): Promise<void> {
  const account = asker();
  if (!account) {
    forget();
    return Promise.resolve();
  }
  if (loading?.account === account) return loading.done;
  if (!force && Date.now() - polls.fetched < FRESH_MS) return Promise.resolve();
  const mine = { account, done: Promise.resolve() };
  mine.done = fetchFor(account).then(() => {
    if (loading === mine) loading = undefined;
    show();
  });
  loading = mine;
  return mine.done;
}
