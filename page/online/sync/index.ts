/*
 * Puts the sync's functions on the shared `cloud` object and makes its start begin a first sync
 * too.
 */
import { campaignHash as hash } from "../../campaign/heavy/survey";
import { cloud } from "../cloud";
import "./deleting";
import { firstSync, newest } from "./schedule";
import { askGone, fetchChapters, sync, whenSynced } from "./sync";

/**
 * Taken before the assignment below replaces it; looked up later, `start` would call itself
 * endlessly.
 */
const { start } = cloud;

const syncing = {
  sync,
  whenSynced,
  newest,
  hash,
  fetchChapters,
  askGone,
  start(): void {
    start();
    firstSync();
  },
};

type Syncing = Partial<Omit<typeof syncing, "start">>;

declare module "../../campaign/neighbours/services" {
  interface Cloud extends Syncing {}
}

Object.assign(cloud, syncing);
