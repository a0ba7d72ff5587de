import { registerKeys } from "../../rules/keys/table";
import { TW } from "../../tw";
import { apply } from "./apply";
import { brief, DUNGEON, summary } from "./brief";
import { ensure } from "./ensure";
import { forGuests } from "./guests";
import { bigDungeons, explored, siteHere, siteOf, status } from "./sites";

/**
 * What the Game Master plans ahead, so that a dungeon comes to its end and the story has
 * something to chase. Players see of it whether a place is done, and nothing else.
 */
export const plan = {
  DUNGEON,
  ensure,
  apply,
  brief,
  summary,
  status,
  siteHere,
  siteOf,
  explored,
  bigDungeons,
  forGuests,
};

type SecretPlan = typeof plan;

declare module "../../campaign/neighbours/services" {
  interface Plan extends SecretPlan {}
}

TW.plan = plan;

registerKeys({
  key: "plan",
  taught:
    '{"site": {"place", "areas", "goal", "boss", "treasure", "secret", "remaining", "done"}, "threads": [{"id", "title", "kind", "secret", "next", "clues": […], "status"}], "items": [{"hero", "itemId", "purpose"}]}',
  apply,
});
