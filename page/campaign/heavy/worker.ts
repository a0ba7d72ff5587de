/*
 * Hands the table of heavy tasks to `serve` on loading.
 */
import { serve } from "../../basics/serve";
import { TASKS } from "./tasks";

serve(TASKS);
