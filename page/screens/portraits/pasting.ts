import { shrunk } from "../../kit/pictures";

const LONGEST = 640;

function asItCame(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

async function read(file: File): Promise<string> {
  try {
    return shrunk(await createImageBitmap(file), LONGEST, LONGEST, 0.86);
  } catch {
    // A vector drawing has no pixels to shrink, and shows all the same.
    return asItCame(file);
  }
}

/**
 * Hears of each picture pasted anywhere in the page while the root is on it. What is given back ends
 * it: a closed dialog that still listened would stay in memory with all its pictures.
 */
export function onPastedPicture(root: HTMLElement, take: (image: string) => void): () => void {
  const paste = async (event: ClipboardEvent): Promise<void> => {
    if (!root.isConnected) return document.removeEventListener("paste", paste);
    const items = [...(event.clipboardData?.items ?? [])];
    const file = items.find(({ type }) => type.startsWith("image/"))?.getAsFile();
    if (!file) return;
    event.preventDefault();
    const image = await read(file);
    if (root.isConnected) take(image);
  };
  document.addEventListener("paste", paste);
  return () => document.removeEventListener("paste", paste);
}
