import { form } from "../../kit/forms";
import { core } from "../../rules/core";

/** Makes a campaign of the classic kind from its name alone. */
export function newCampaign(): void {
  form({
    title: "New campaign",
    fields: [{ key: "name", label: "Name", required: true, full: true }],
    submit: "Create",
    onSave({ name }) {
      core.addCampaign(core.blankState({ name, preset: "standard", hero: { name: "Your hero" } }));
    },
  });
}
