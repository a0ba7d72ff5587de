/*
 * What the first screens can be drawn and played without. It is fetched right after the first
 * paint, and every press waits until it is here.
 */
import "./rules/class-repair";
import "./rules/economy/days";
import "./rules/economy/ventures";
import "./rules/gear-kits";
import "./rules/levels";
import "./rules/names";
import "./rules/travel";

import "./online/table";
import "./online/friends";
import "./online/playtime";

import "./master/answering";

import "./art/prompt";
import "./sound";
import "./voice";

import "./screens/add-hero";
import "./screens/attack";
import "./screens/battle-table";
import "./screens/character";
import "./screens/chronicle";
import "./screens/combat";
import "./screens/contracts";
import "./screens/equipment";
import "./screens/friends";
import "./screens/gear";
import "./screens/companion-gear";
import "./screens/guild";
import "./screens/holdings";
import "./screens/gold";
import "./screens/home-screen";
import "./screens/inventory";
import "./screens/keepsakes";
import "./screens/map";
import "./screens/my-heroes";
import "./screens/older-story";
import "./screens/owners";
import "./screens/party";
import "./screens/play";
import "./screens/polls";
import "./screens/portraits";
import "./screens/progression";
import "./screens/recap";
import "./screens/settings";
import "./screens/spells";
import "./screens/starting-gear";
import "./screens/survival";
import "./screens/ventures";
import "./screens/wizard";
import "./screens/workshop";
import "./screens/world";

import "./campaign/release-notes";
import "./shell/report";
import "./shell/updates";
import "./shell/whats-new";
