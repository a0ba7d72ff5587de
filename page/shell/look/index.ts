import "./skin";
import "./page-width";
import "./pick-image";
