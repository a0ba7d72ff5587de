import { toast } from "./notices";

const BLOCKED = "Copy blocked — select the text and press Ctrl+C";
const RELEASE_MS = 500;

/** The old way, for a page without a clipboard of its own: one opened from a file, for example. */
function copyBySelection(text: string): boolean {
  const opener = document.activeElement;
  const area = document.createElement("textarea");
  area.value = text;
  area.style.position = "fixed";
  area.style.opacity = "0";
  document.body.append(area);
  area.select();
  const copied = document.execCommand("copy");
  area.remove();
  if (opener instanceof HTMLElement) opener.focus();
  return copied;
}

/** Puts the text on the clipboard and says whether it got there. */
export async function copy(
  text: string,
  success = "Copied to clipboard",
  blocked = BLOCKED,
): Promise<boolean> {
  let copied = true;
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    copied = copyBySelection(text);
  }
  toast(copied ? success : blocked, copied ? "good" : "bad");
  return copied;
}

/** Hands the player a text as a file. */
export function download(name: string, text: string | Blob, type = "application/json"): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(new Blob([text], { type }));
  link.download = name;
  link.hidden = true;
  document.body.append(link);
  link.click();
  setTimeout(() => {
    URL.revokeObjectURL(link.href);
    link.remove();
  }, RELEASE_MS);
}

export interface PickedFile {
  name: string;
  text: string;
}

/** Reads a file of the player's choice; nothing follows when the chooser is closed without one. */
export function pickFile(accept = ".json,application/json"): Promise<PickedFile | null> {
  return new Promise((resolve, reject) => {
    const input = document.createElement("input");
    input.type = "file";
    input.accept = accept;
    input.onchange = () => {
      const file = input.files?.[0];
      if (!file) resolve(null);
      else file.text().then((text) => resolve({ name: file.name, text }), reject);
    };
    input.click();
  });
}
