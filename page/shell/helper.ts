/*
 * On import, gives `useHelper` the worker built from the bundled script.
 */
import { useHelper } from "../campaign/heavy";
import script from "../campaign/heavy/worker?worker&url";
import { workerOf } from "./beside";

useHelper(workerOf(script));
