import { TW } from "../../tw";
import { build } from "./book/book";
import { download } from "./book/download";
import { panel } from "./comic/panel";
import { prompt } from "./comic/prompt";
import { STYLES } from "./comic/styles";

/** The whole story as a book to keep. */
const storybook = { build, download };
/** The same as a prompt, from which others draw it. */
const comic = { STYLES, prompt, panel };

type Book = typeof storybook;
type Drawn = typeof comic;

declare module "../../campaign/neighbours/page" {
  interface Storybook extends Book {}
  interface Comic extends Drawn {}
}

TW.storybook = storybook;
TW.comic = comic;
