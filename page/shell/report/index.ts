/*
 * Asks the player in a form what happened, shows the finished report in a text box, and lets it be
 * sent, copied or downloaded from there. The form hands its answers to the preview, which has the
 * report built once. From then on the text box holds the report: each button reads it at the
 * moment it is pressed, so what the player changed or deleted counts.
 */
import { html } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { wordsOf } from "../../basics/report";
import { prefs } from "../../campaign/saves/preferences";
import { type Dialog, type ModalAction, modal } from "../../kit/dialogs";
import { copy, download } from "../../kit/files";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { redactReport } from "./redact";
import { type Answers, buildReport } from "./text";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The player's name at a friend's table. */
    coopName?: string;
  }
}

/**
 * The form starts on "Bug", so that word has to stay in this list.
 */
const KINDS = ["Bug", "Idea / feature request", "Confusing", "Looks wrong", "Praise"];

/** "talewright-report-2026-11-04-22-30.txt", in the time of Greenwich. */
function fileName(): string {
  // The first 16 characters end with the minutes: "2026-11-04T22:30:15.123Z" becomes
  // "2026-11-04T22:30". The T and the colon then turn into hyphens, since Windows allows no colon
  // in a file name.
  const stamp = new Date().toISOString().slice(0, 16).replace(/[:T]/g, "-");
  return `talewright-report-${stamp}.txt`;
}

const COPIED = "Test report copied — paste it into a message";

const textOf = (root: HTMLElement): string => root.querySelector("textarea")!.value;

async function send(dialog: Dialog, { type, importance, ...words }: Answers): Promise<void> {
  // All the buttons of the dialog, not just the one that sends: a second press must not send the
  // report twice, and the text should stay open until the outcome is known.
  const buttons = dialog.el.querySelectorAll<HTMLButtonElement>(".actions button");
  const disable = (disabled: boolean): void => {
    for (const button of buttons) button.disabled = disabled;
  };
  disable(true);
  try {
    // The summary is the first answer that isn't empty, in the order happened, wanted, doing. The
    // form keeps importance as text, so it is turned into a number here.
    await TW.cloud?.sendReport(textOf(dialog.el), {
      kind: type,
      importance: num(importance),
      summary: words.happened || words.wanted || words.doing,
      name: prefs.get().coopName ?? "",
    });
    dialog.close();
    toast("Report sent to the Lanternfall team. Thank you!", "good");
  } catch (error) {
    // The dialog stays open with the player's changes in it, and its buttons must work again
    // because the message points to Copy and Download.
    disable(false);
    const text = `Couldn't send it (${wordsOf(error)}). Use Copy or Download instead.`;
    toast(text, "bad", { ms: 8000 });
  }
}

/** Shows every word of the report, to be read and changed before it leaves this device. */
function preview(answers: Answers): void {
  // Asked once for the whole dialog, so that title, hint and main button agree. Without a server
  // there is no Send button and Copy becomes the main one.
  const canSend = !!TW.cloud?.server();
  const last = canSend ? "Send" : "Copy (or download it as a file)";
  const actions: ModalAction[] = [
    {
      label: "Download .txt",
      onClick(root) {
        download(fileName(), textOf(root), "text/plain");
        return false;
      },
    },
    {
      label: "Copy",
      primary: !canSend,
      onClick(root) {
        // Copying ends later than this handler, so the dialog is closed from here, and only when
        // the copy succeeded.
        void copy(textOf(root), COPIED).then((isCopied) => isCopied && dialog.close());
        // Where the browser refuses, the player copies by hand.
        return false;
      },
    },
  ];
  if (canSend) {
    const onClick = (): false => {
      // The dialog is declared further down. That works because this runs on a press, after modal
      // has returned.
      void send(dialog, answers);
      return false;
    };
    actions.push({ label: "Send to the team", primary: true, onClick });
  }
  const dialog = modal({
    title: `Check the report, then ${canSend ? "send" : "copy"} it`,
    wide: true,
    guard: false,
    tapOutside: false,
    body: html`
      <p>This is exactly what will be shared. Edit or delete anything you'd rather not send, then press ${last}.</p>
      <textarea class="code report-text" aria-label="The report" spellcheck="false">\n${buildReport(answers)}</textarea>`,
    actions,
  });
}

/** Asks what happened, and builds the report around it. */
function reportModal(): void {
  // The keys of the fields are those of Answers, which is why the preview can take the form's
  // values as they are.
  form({
    title: "Send a test report",
    wide: true,
    guard: false,
    submit: "Preview report",
    value: { type: "Bug", importance: "3" },
    fields: [
      { key: "type", label: "What kind of report?", type: "select", options: KINDS },
      {
        key: "importance",
        label: "How important? (1 = minor, 5 = can't play)",
        type: "select",
        options: ["1", "2", "3", "4", "5"],
      },
      {
        key: "doing",
        label: "What were you doing?",
        type: "textarea",
        placeholder: "e.g. Completing the hatchet job on the Forge screen",
      },
      {
        key: "happened",
        label: "What happened?",
        type: "textarea",
        placeholder: "e.g. The clock didn't move",
      },
      {
        key: "wanted",
        label: "What did you expect — or what would you like added?",
        type: "textarea",
      },
    ],
    onSave: preview,
  });
}

declare module "../../tw" {
  interface Modules {
    redactReport: typeof redactReport;
    buildReport: typeof buildReport;
    reportModal: typeof reportModal;
  }
}

Object.assign(TW, { redactReport, buildReport, reportModal });
