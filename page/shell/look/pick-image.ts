/*
 * Opens the browser's file dialog and turns the chosen picture into a data address through
 * `shrunk`. A cancelled dialog gives undefined in silence; a file that is too big or can't be
 * decoded also brings a toast.
 */
import { toast } from "../../kit/notices";
import { shrunk } from "../../kit/pictures";
import { TW } from "../../tw";

const MOST_BYTES = 25 * 1024 * 1024;
const KINDS = "image/png,image/jpeg,image/webp,image/gif";

function chooseFile(): Promise<File | undefined> {
  return new Promise((resolve) => {
    const input = document.createElement("input");
    input.type = "file";
    input.accept = KINDS;
    input.onchange = () => resolve(input.files?.[0]);
    // Without this, closing the dialog would leave the caller waiting forever.
    input.oncancel = () => resolve(undefined);
    input.click();
  });
}

/** Lets the player pick a picture and gives it as a data address, small enough to be stored. */
async function pickImage(width = 1920, height = 1080, quality = 0.84): Promise<string | undefined> {
  const file = await chooseFile();
  if (!file) return undefined;
  // Checked before decoding, which would unpack the whole picture into memory; exactly 25 MB still
  // passes.
  if (file.size > MOST_BYTES) {
    toast("That picture is over 25 MB — pick a smaller one", "bad");
    return undefined;
  }
  try {
    return shrunk(await createImageBitmap(file), width, height, quality);
  } catch {
    toast("That file couldn't be opened as a picture", "bad");
    return undefined;
  }
}

declare module "../../tw" {
  interface Modules {
    pickImage: typeof pickImage;
  }
}

TW.pickImage = pickImage;
