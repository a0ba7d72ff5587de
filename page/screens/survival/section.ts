import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { survival } from "../../rules/survival";
import { TW } from "../../tw";
import type { Section } from "../settings/section";

export const survivalSection: Section = {
  id: "survival",
  title: "This campaign · Survival",
  draw: survival.settings,
  done: {
    survival(value) {
      commit("Survival module changed", (state) => survival.setEnabled(state, value === true));
      // At a friend's table the step is refused: the box must show again what holds there.
      if (survival.on(get()) !== value) TW.render?.();
    },
  },
};
