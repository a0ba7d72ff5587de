// First: whatever sounds asks it for the chosen speakers.
import "./speakers";
import "./music";
import "./ambience";
import "./cues";
