/*
 * Gathers the kit's functions into one object that other modules reach through `TW.ui`. Loading
 * the module is what hands the object over and then calls `listen`, so it is also imported for its
 * effect alone.
 */
import { TW } from "../tw";
import { a11y } from "./access";
import { delegate, fields } from "./delegate";
import { confirm, modal } from "./dialogs";
import { draw } from "./draw";
import { copy, download, pickFile } from "./files";
import { form } from "./forms";
import { icon } from "./icons";
import { listen } from "./listeners";
import { vs } from "./memory";
import { refuse, toast } from "./notices";
import { bar, crest, empty, esc, gp, qty, t, tag, tidy } from "./pieces";
import { row } from "./rows";

/** The interface kit: how every screen draws, asks and answers. */
export const ui = {
  draw,
  row,
  esc,
  tidy,
  t,
  gp,
  qty,
  tag,
  bar,
  empty,
  icon,
  crest,
  toast,
  refuse,
  modal,
  confirm,
  form,
  a11y,
  copy,
  download,
  pickFile,
  vs,
  delegate,
  fields,
};

type Kit = typeof ui;

/**
 * The members come from the object itself, so a function added to `ui` is typed here too.
 */
declare module "../campaign/neighbours/page" {
  interface Interface extends Kit {}
}

TW.ui = ui;
listen();
