/*
 * Hands the window and the friends list to `coop` and `friends`, and loads the invites.
 */
import { friends } from "../../online/friends";
import { coop } from "../../online/table";
import "./invites";
import { section } from "./section";
import { askApproval, panel } from "./window";

Object.assign(coop, { panel, askApproval });
Object.assign(friends, { section });
