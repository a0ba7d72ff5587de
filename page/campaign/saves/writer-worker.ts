/*
 * Offers the writer, bound to the database, through `serve`.
 */
import { serve } from "../../basics/serve";
import { indexedDatabase } from "./indexed-database";
import { writer } from "./writer";

serve(writer(indexedDatabase()!));
