import { isRecord, parsed } from "../../basics/data";
import { campaignJSON } from "../../campaign/library/lifecycle";
import { core } from "../../rules/core";
import { call } from "../api";
import { session, signedIn } from "../session";
import { forgetAgreed } from "./agreed-text";
import { recordHere } from "./records-here";

/** The permanent id of a campaign that is in the signed-in account. */
function uidInAccount(id: string): string | undefined {
  const { rev, gone, user, uid } = recordHere(id);
  if (!rev || gone || !signedIn() || (user && user !== session.user?.id)) return undefined;
  if (uid) return uid;
  try {
    const state = parsed(campaignJSON(id));
    const campaign = isRecord(state) && isRecord(state.campaign) ? state.campaign : {};
    return typeof campaign.uid === "string" ? campaign.uid : undefined;
  } catch {
    return undefined;
  }
}

const { deleteCampaign } = core;

/** A campaign that the player deletes leaves the account too; other devices ask their player. */
core.deleteCampaign = (id) => {
  const uid = uidInAccount(id);
  const { isKept } = recordHere(id);
  deleteCampaign(id);
  if (isKept) forgetAgreed(id);
  if (uid) void call("DELETE", `/api/campaigns/${encodeURIComponent(uid)}`).catch(() => {});
};
