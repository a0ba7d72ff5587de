import type { Markup } from "../basics/markup";
import { onChange } from "../campaign/live/events";
import { draw } from "./draw";
import { owner } from "./owner";

interface Follower {
  content: HTMLElement;
  body(): Markup;
  /** Whose it shows: what comes to another hero's or campaign's is no news of this one. */
  owner: string;
}

const followers = new Set<Follower>();

/** Draws what a dialog shows anew whenever the campaign changes under it, as a reply does. */
export function follow(content: HTMLElement, body: () => Markup): void {
  followers.add({ content, body, owner: owner() });
}

onChange(() => {
  for (const follower of followers) {
    const { content, body } = follower;
    if (!content.isConnected) followers.delete(follower);
    else if (follower.owner === owner()) draw(content, body());
  }
});
