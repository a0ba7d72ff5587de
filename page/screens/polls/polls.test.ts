// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { html } from "../../basics/markup";
import { draw } from "../../kit/draw";
import { cloud } from "../../online/cloud";
import { signInHere, signOutHere } from "../../online/session";
import { TW } from "../../tw";
import "../../kit/ui";
import "../../rules/core";
import "./index";
import type { Poll } from "./list";

const polls = TW.polls!;

/**
 * An open poll without a vote, unless more says otherwise.
 */
const poll = (id: number, more: Partial<Poll> = {}): Poll => ({
  id,
  question: `Question ${id}?`,
  options: ["Yes", "No"],
  total: 0,
  createdAt: 1,
  ...more,
});

/** What the server answers to each kind of request. */
let answers: Record<string, (body: unknown) => unknown>;
/**
 * The answer is looked up at the moment of the call, so a test can change it between two requests.
 */
const call = vi.fn(async (method: string, path: string, body?: unknown) =>
  answers[`${method} ${path}`]!(body),
);
const box = (): HTMLElement => document.querySelector("[data-polls-box]")!;
const press = (name: string): void =>
  [...document.querySelectorAll("button")].find(({ textContent }) => textContent === name)!.click();
/**
 * A timer runs after the promise callbacks that are already waiting, so requests answered at once
 * have been drawn by then.
 */
const settled = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));

beforeEach(async () => {
  cloud.call = call as typeof cloud.call;
  cloud.server = () => "https://play.example.org";
  answers = { "GET /api/polls": () => ({ polls: [poll(1), poll(2, { closed: true })] }) };
  const page = html`<button class="btn" data-goto="settings"></button><div data-polls-box></div>`;
  draw(document.body, page);
  signInHere({ id: "A-1" }, "token", false);
  await settled();
  // Forgets the fetch made by signing in, so that a test counts its own requests from zero.
  call.mockClear();
});

// Signing out empties the list and the drafts, so nothing is carried into the next test.
afterEach(() => signOutHere());

test("the bell rings for open polls without a vote, and stops when the player signs out", async () => {
  const bell = document.querySelector<HTMLElement>("[data-goto]")!;
  expect([polls.unanswered(), bell.className, bell.dataset.polls]).toEqual([
    1,
    "btn has-poll",
    "1",
  ]);
  // Two forced refreshes at once share one request. The third is not forced and comes within five
  // seconds of a good answer, so it sends nothing: one call in all.
  await Promise.all([polls.refresh(true), polls.refresh(true)]);
  await polls.refresh();
  expect(call).toHaveBeenCalledOnce();
  signOutHere();
  expect([polls.unanswered(), bell.className, polls.list]).toEqual([0, "btn", []]);
});

test("what another account asked for is dropped", async () => {
  let answer: (list: object) => void;
  // Holds the first account's request open, so that its answer can be given after the second
  // account has signed in.
  answers["GET /api/polls"] = () => new Promise((resolve) => (answer = resolve));
  const first = polls.refresh(true);
  answers["GET /api/polls"] = () => ({ polls: [poll(7)] });
  signInHere({ id: "A-2" }, "other", false);
  await settled();
  // The late answer would bring poll 1 and an owner's rights; both must be dropped, which leaves
  // poll 7 and no owner.
  answer!({ polls: [poll(1, { mine: { choice: 0, suggestion: "Mine" } })], owner: true });
  await first;
  expect([polls.list.map(({ id }) => id), polls.owner]).toEqual([[7], false]);
});

test("a refresh leaves the picked choice and the half-written suggestion alone", async () => {
  const form = box().querySelector("form")!;
  form.querySelectorAll("input")[1]!.checked = true;
  form.querySelector("textarea")!.value = "Only in";
  // Setting a value from code fires no event, so one is sent by hand. It has to bubble, because
  // the listener that keeps the draft sits on the document.
  form.querySelector("textarea")!.dispatchEvent(new Event("input", { bubbles: true }));
  await polls.refresh(true);
  expect(box().querySelectorAll("input")[1]!.checked).toBe(true);
  expect(box().querySelector("textarea")!.value).toBe("Only in");

  const voted = poll(1, { mine: { choice: 1, suggestion: "Only in" }, counts: [0, 1], total: 1 });
  answers["POST /api/polls/1/vote"] = () => ({ poll: voted });
  // Cancelable, as the listener stops the browser's own sending of the form.
  box()
    .querySelector("form")!
    .dispatchEvent(new Event("submit", { bubbles: true, cancelable: true }));
  await settled();
  expect(call).toHaveBeenLastCalledWith("POST", "/api/polls/1/vote", {
    choice: 1,
    suggestion: "Only in",
  });
  expect(box().textContent).toContain("No (your vote)");
  // Poll 1 now has a vote and poll 2 is closed, so none is left to answer.
  expect(polls.unanswered()).toBe(0);
});

test("a new poll's form stays open until the server has taken it", async () => {
  const dialog = () => document.querySelector(".modal-back");
  polls.compose();
  document.querySelector<HTMLInputElement>("#f_question")!.value = "Platinum?";
  // The first try fails and must leave the dialog standing; the second, from the same form, closes
  // it.
  answers["POST /api/polls"] = () => Promise.reject(new Error("No line."));
  press("Post the poll");
  await settled();
  expect(dialog()).not.toBeNull();
  // An empty answer will do: the form waits for success and does not read what comes back.
  answers["POST /api/polls"] = () => null;
  press("Post the poll");
  await settled();
  expect(dialog()).toBeNull();
  // The choices were left blank, so the usual two are sent.
  expect(call).toHaveBeenCalledWith("POST", "/api/polls", {
    question: "Platinum?",
    details: "",
    options: ["Yes", "No"],
  });
});
