import type { PortraitSubject } from "../../campaign/neighbours/page";
import { TW } from "../../tw";
import { portrait } from "..";
import { of } from "../look/complete";
import type { Look } from "../look/look";
import { factsOf } from "./facts";
import { linesOf } from "./lines";

/** A hero's look in words, for a tool that paints: one aspect a line, each under its label. */
export function prompt(hero: PortraitSubject, look?: Look): string {
  const worn = TW.appearance?.prompt(hero, (look ?? hero.portrait)?.realistic);
  return worn || linesOf(factsOf(hero, look ?? of(hero))).join("\n");
}

declare module "../../campaign/neighbours/page" {
  interface Portrait {
    prompt?: typeof prompt;
  }
}

Object.assign(portrait, { prompt });
