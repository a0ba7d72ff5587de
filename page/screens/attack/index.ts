import { dice } from "../../dice";
import { TW } from "../../tw";
import { damage } from "./damage";
import { attack, next } from "./follow-up";
import { quick } from "./quick-rolls";

const attacks = { attack, damage };

type Attacks = typeof attacks;

declare module "../../campaign/neighbours/services" {
  // The dice are there before those who fight with them.
  interface Dice extends Partial<Attacks> {}
}

Object.assign(dice, attacks);

TW.heroRolls = { quick, next };
