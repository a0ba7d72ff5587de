/*
 * Builds the credits: the notices for the rules texts, the typefaces, the icons and the libraries,
 * and those for the voices where the build has a voice model. One function words the rules notice
 * for both versions, so a change to its wording reaches both.
 */
import { html, type Markup } from "../../basics/markup";
import { hasHearingModel, hasVoiceModel } from "../../voice/shown/models";

/**
 * The address is also the text of the link, so it can be read without opening it. With noopener
 * the opened page gets no hold on this window.
 */
const link = (address: string): Markup =>
  html`<a href="${address}" target="_blank" rel="noopener">${address}</a>`;

/**
 * Built once at load and shared by the rules notices.
 */
const LICENSE = link("https://creativecommons.org/licenses/by/4.0/legalcode");

/**
 * The version goes in three times, so "5.1" names the document, its short form and the licensed
 * text alike.
 */
const rulesText = (version: string, address: string): Markup => html`
  <p>This work includes material from the System Reference Document ${version} (“SRD ${version}”) by Wizards of the Coast LLC, available at ${link(address)}. The SRD ${version} is licensed under the Creative Commons Attribution 4.0 International License, available at ${LICENSE}.</p>`;

const VOICE =
  "The lifelike voices: Kokoro-82M, run by kokoro-js and Transformers.js, pronounced by phonemizer (all Apache License 2.0) with eSpeak NG (GNU General Public License 3.0), on ONNX Runtime (MIT License).";
const HEARING = "Speech recognition: Whisper, by OpenAI (MIT License).";

/** What the licences of the rules and of the parts in this build ask to be told. */
export const credits = (): Markup => html`
  <p>Lanternfall is an independent tabletop roleplaying game by Quarrendel.</p>
  ${rulesText("5.1", "https://dnd.wizards.com/resources/systems-reference-document")}
  ${rulesText("5.2", "https://www.dndbeyond.com/srd")}
  <p>Typefaces: Cinzel, Cormorant Garamond and Inter (SIL Open Font License 1.1). Icons: Lucide (ISC License). Inside: Idiomorph (Zero-Clause BSD License), idb and jsonrepair (ISC License) and three.js (MIT License, copyright © 2010–2026 three.js authors).</p>
  ${hasVoiceModel() && html`<p>${VOICE} ${hasHearingModel() && HEARING}</p>`}
  <p>The Game Master's stories are written by a language model through the game's own server.</p>`;
