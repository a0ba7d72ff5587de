import { campaigns } from "../../rules/creation/campaigns";
import { traitsPanel } from "./trait-cards";
import { wizard } from "./wizard";

declare module "../../campaign/neighbours/rules" {
  interface Campaigns {
    /** The cards that say what a species and a class mean. */
    traitsPanel?: typeof traitsPanel;
  }
}

Object.assign(campaigns, { wizard, traitsPanel });
