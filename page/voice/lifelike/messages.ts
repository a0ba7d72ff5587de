/** What the worker that makes the voices needs to know. */
export interface LoadRequest {
  /** The address of the models' folder, with a slash at its end. */
  vendor: string;
  threads: number;
  gpu: boolean;
  lite: boolean;
}
