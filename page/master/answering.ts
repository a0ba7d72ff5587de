/*
 * What makes a request of a move and a turn of its answer. It comes after the first paint: a turn
 * begins with a press, and every press waits until it is here.
 */
import { joined } from "../basics/joined";
import { gm } from ".";
import { buildMemory } from "./keeper";
import { caught } from "./nets/members";
import { applyPending, dismissPending } from "./recording/waiting";
import { systemPrompt } from "./request";
import { models, test } from "./service/calls";
import { RETRY_WAIT, STALL_MS } from "./service/patience";
import { summarize } from "./summary";
import "./ask";

const changes = { applyPending, dismissPending };
const service = { RETRY_WAIT, STALL_MS, test, models, systemPrompt };

const answering = joined(caught, changes, service, { summarize, buildMemory });

type Answering = typeof answering;

declare module "../campaign/neighbours/services" {
  interface GameMaster extends Answering {}
}

Object.assign(gm, answering);
