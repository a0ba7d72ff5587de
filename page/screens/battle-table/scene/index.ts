/** All that needs the drawing library: fetched when a fight is looked at. */
export { look, placeOf, show } from "./table";
