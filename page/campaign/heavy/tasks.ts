import { gzip } from "../../basics/gzip";
import { filled, pieceOf } from "../backup/file";
import { packed, turnIds, turnsText, unpacked } from "../chapters/text";
import { merged } from "../merge";
import { holdsLogs, survey } from "./survey";

/**
 * What takes long on a story of years. Each gets texts and gives texts or plain data, so that it
 * can be done beside the page as well as on it.
 */
export const TASKS = {
  gzip,
  packed,
  unpacked,
  turnsText,
  turnIds,
  survey,
  holdsLogs,
  merged,
  pieceOf,
  filled,
};

export type Tasks = typeof TASKS;
export type TaskName = keyof Tasks;
