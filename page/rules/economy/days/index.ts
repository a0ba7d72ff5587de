/*
 * Hangs the day, guild and building functions on the shared TW object when it is imported, and
 * declares types for four of them. Importing it for this effect alone is enough, as the day tests
 * do.
 */
import { TW } from "../../../tw";
import { guildDay } from "../guild/day";
import { sendGuildMission } from "../guild/missions";
import { startConstruction } from "../holdings/construction";
import { holdingsInfo } from "../holdings/figures";
import { endDay } from "./end-day";
import { dayTick } from "./tick";

declare module "../../../tw" {
  interface Modules {
    startConstruction: typeof startConstruction;
    sendGuildMission: typeof sendGuildMission;
    guildDay: typeof guildDay;
    endDay: typeof endDay;
  }
}

TW.holdingsInfo = holdingsInfo;
TW.startConstruction = startConstruction;
TW.sendGuildMission = sendGuildMission;
TW.guildDay = guildDay;
TW.dayTick = dayTick;
TW.endDay = endDay;
