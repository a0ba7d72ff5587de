import { TW } from "../../tw";

/** Written by the build: whether the folders of the models are there. */
declare const __MODELS__: { speech: boolean; hearing: boolean } | undefined;

interface Page {
  /** False where the page has no voices, or no ears, of its own. */
  TW_VOICE_MODEL?: boolean;
  TW_WHISPER?: boolean;
}

const page = globalThis as Page;
const built = typeof __MODELS__ === "undefined" ? { speech: false, hearing: false } : __MODELS__;
page.TW_VOICE_MODEL ??= built.speech;
page.TW_WHISPER ??= built.hearing;

const canLoad = (): boolean => location.protocol !== "data:";

/** Where the models lie: beside the page, or in the desktop program's own folder. */
export const modelsAddress = (): string =>
  location.protocol === "file:" ? "twasset://app/" : new URL("models/", document.baseURI).href;

export const hasVoiceModel = (): boolean => page.TW_VOICE_MODEL !== false && canLoad();

/** A phone has a recogniser of its own, and is spared the download. */
export const hasHearingModel = (): boolean =>
  !TW.lightDevice && hasVoiceModel() && page.TW_WHISPER !== false;
