/*
 * Shows the form of a new poll and sends it to the server. Saving returns false, which keeps the
 * form open while the request runs. Success closes it and fetches the list by force; a failure is
 * told and leaves the text there for another try.
 */
import { form } from "../../kit/forms";
import { refuse, toast } from "../../kit/notices";
import { cloud } from "../../online/cloud";
import { refresh } from "./show";

const YES_OR_NO = "Yes\nNo";

/** The owners' form of a new poll. It stays open until the server has taken the poll. */
export function compose(): void {
  const post = async (poll: object, button: HTMLButtonElement): Promise<void> => {
    // Disabled while the request runs, so that a second press cannot post the poll twice.
    button.disabled = true;
    try {
      await cloud.call("POST", "/api/polls", poll);
      // Defined further down by the call of form, which has returned long before a press on the
      // button gets here.
      close();
      toast("Poll posted. Testers see a red bell on Settings.", "good");
      await refresh(true);
    } catch (error) {
      refuse(error, "The poll could not be posted.");
    } finally {
      button.disabled = false;
    }
  };
  const { close } = form({
    title: "New poll for the testers",
    wide: true,
    guard: false,
    submit: "Post the poll",
    fields: [
      {
        key: "question",
        label: "Question",
        required: true,
        full: true,
        placeholder: "Should large sums show as platinum?",
      },
      { key: "details", label: "The idea in a sentence or two (optional)", type: "textarea" },
      {
        key: "choices",
        label: "Choices, one per line (2 to 6)",
        type: "textarea",
        rows: 4,
        placeholder: "Yes\nNo\nOnly over 1,000 gp",
      },
    ],
    onSave({ question, details, choices }, root) {
      // Empty choices become Yes and No. Blank lines and outer spaces are dropped: " Yes ", "" and
      // "No" give two options.
      const options = (choices || YES_OR_NO)
        .split(/[\r\n]+/)
        .map((line) => line.trim())
        .filter(Boolean);
      const button = root.querySelector<HTMLButtonElement>(".actions .primary")!;
      void post({ question, details, options }, button);
      return false;
    },
  });
}
