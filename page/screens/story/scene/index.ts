import { TW } from "../../../tw";
import { scenePicture } from "./drawing";
import { sceneArt, sceneOf } from "./scene";

declare module "../../../tw" {
  interface Modules {
    sceneOf: typeof sceneOf;
    /** As `sceneArt`, and a drawing of the place and hour where no painting fits. */
    scenePicture: typeof scenePicture;
  }
}

TW.sceneOf = sceneOf;
TW.sceneArt = sceneArt;
TW.scenePicture = scenePicture;
