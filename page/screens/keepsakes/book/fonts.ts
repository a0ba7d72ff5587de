import title from "@fontsource/cinzel/files/cinzel-latin-600-normal.woff2?inline";
import bold from "@fontsource/cinzel/files/cinzel-latin-700-normal.woff2?inline";
import italic from "@fontsource/cormorant-garamond/files/cormorant-garamond-latin-500-italic.woff2?inline";
import text from "@fontsource/cormorant-garamond/files/cormorant-garamond-latin-500-normal.woff2?inline";
import strong from "@fontsource/cormorant-garamond/files/cormorant-garamond-latin-600-normal.woff2?inline";

/*
 * The book's fonts as texts, which lie in the saved file: it asks nobody on the web who reads it,
 * and looks the same in ten years.
 */

const face = (family: string, weight: number, file: string, style = "normal"): string =>
  `@font-face{font-family:"${family}";font-weight:${weight};font-style:${style};src:url("${file}") format("woff2")}`;

export const FONTS: string = [
  face("Cinzel", 600, title),
  face("Cinzel", 700, bold),
  face("Cormorant Garamond", 500, text),
  face("Cormorant Garamond", 500, italic, "italic"),
  face("Cormorant Garamond", 600, strong),
].join("\n");
