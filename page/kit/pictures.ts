/** The picture as a JPEG that fits into the given size; a small one isn't enlarged. */
export function shrunk(
  picture: ImageBitmap,
  width: number,
  height: number,
  quality: number,
): string {
  const scale = Math.min(1, width / picture.width, height / picture.height);
  const canvas = document.createElement("canvas");
  // A picture as thin as a thread would shrink to nothing.
  canvas.width = Math.max(1, Math.round(picture.width * scale));
  canvas.height = Math.max(1, Math.round(picture.height * scale));
  canvas.getContext("2d")!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL("image/jpeg", quality);
}
