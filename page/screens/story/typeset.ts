/** Straight quotes as a book prints them; what is no speech, such as code, stays as it is. */
export function curly(text: string): string {
  if (!text.includes('"') && !text.includes("'")) return text;
  return text
    .replace(/(^|[\s([—–-])"([^"\n]*[\p{L}\p{N}.,!?…—–*_'’)-])"(?![\p{L}\p{N}=])/gmu, "$1“$2”")
    .replace(/(?<=[\p{L}\p{N}])'(?=\p{L})/gu, "’");
}
