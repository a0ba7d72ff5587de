/*
 * Starts the polls when it is loaded: it puts their functions on TW, sets up the listeners, and
 * fetches the list after a change of account, shortly after the start, and then at intervals while
 * the page is visible.
 */
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import { compose } from "./compose";
import { dropDrafts } from "./drafts";
import { asker, forget, polls, unanswered } from "./list";
import { listen } from "./presses";
import { section } from "./section";
import { bell, refresh } from "./show";

const FIRST_MS = 4000;
const EVERY_MS = 10 * 60_000;

/**
 * Getters, because the values in polls are replaced over time and a copy made here would go stale.
 */
const community = {
  get list() {
    return polls.list;
  },
  get owner() {
    return polls.owner;
  },
  get error() {
    return polls.error;
  },
  unanswered,
  refresh,
  bell,
  section,
  compose,
};

type Parts = typeof community;

declare module "../../campaign/neighbours/services" {
  interface Polls extends Parts {}
}

TW.polls = community;
listen();

let before: string | undefined;

cloud.onChange(() => {
  const now = asker();
  // The same account needs no new fetch. At first before is undefined, which no asker equals, so
  // the first change goes on to fetch.
  if (now === before) return bell();
  before = now;
  // The votes of one account are nothing to the next.
  forget();
  dropDrafts();
  void refresh(true);
});

setTimeout(() => void refresh(true), FIRST_MS);
setInterval(() => {
  if (!document.hidden) void refresh(true);
}, EVERY_MS);
