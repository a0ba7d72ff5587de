import { TW } from "../tw";
import * as account from "./account";
import { call } from "./api";
import { authToken } from "./keeping";
import * as address from "./server";
import { onChange, refused, session, signedIn } from "./session";
import { sendReport } from "./test-report";

const REFRESH_MS = 2000;

const username = (): string => session.user?.username || session.user?.name || "";
const badge = (): string => session.user?.badge || "";

/** The address of a room where friends meet; empty while nobody could enter it. */
function roomUrl(room: string): string {
  const server = address.server();
  if (!signedIn() || !server) return "";
  const token = encodeURIComponent(authToken());
  return `${server.replace(/^http/i, "ws")}/room/${room}?token=${token}`;
}

/** The session itself, so that its fields are always the newest, with all that can be done. */
export const cloud = Object.assign(session, address, account, {
  signedIn,
  refused,
  username,
  badge,
  authToken,
  onChange,
  call,
  sendReport,
  roomUrl,
});

type Parts = typeof cloud;

declare module "../campaign/neighbours/services" {
  interface Cloud extends Parts {}
}

TW.cloud = cloud;

setTimeout(account.refreshMe, REFRESH_MS);
