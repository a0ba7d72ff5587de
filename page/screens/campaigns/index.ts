/*
 * Fills the shared `campaigns` object with this folder's functions when it is imported.
 */
import { campaigns } from "../../rules/creation/campaigns";
import { confirmDelete } from "./deleting";
import { manage } from "./managing";
import { renderTabs } from "./tabs";

Object.assign(campaigns, { renderTabs, manage, confirmDelete });
