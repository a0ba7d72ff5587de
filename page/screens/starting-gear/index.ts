import type { Markup } from "../../basics/markup";
import { startingGear } from "../../rules/gear-kits";
import { bind } from "./controls";
import { render } from "./picker";

declare module "../../campaign/neighbours/rules" {
  interface StartingGear {
    /** The picker of era, kit and items for a hero being made; a fixed era is only told. */
    render?(hero: KitChoice, isFixed?: boolean, classGear?: () => readonly string[]): Markup;
    bind?(root: HTMLElement, hero: KitChoice, redraw: () => void): void;
  }
}

Object.assign(startingGear, { render, bind });
