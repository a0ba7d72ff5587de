/** A line to be said. Whoever cancels with a higher token no longer wants it. */
export interface SpeechRequest {
  text: string;
  voice: string;
  speed: number;
  token: number;
}

/** The samples of a line; none for one that was skipped. */
export interface Speech {
  pcm?: Float32Array<ArrayBuffer>;
  sr?: number;
  device?: string;
  skipped?: true;
  generationMs?: number;
}

export interface LoadRequest {
  /** The address of the models' folder, with a slash at its end. */
  vendor: string;
  threads: number;
  gpu: boolean;
  lite: boolean;
}
