/** Their dot ends no sentence. */
export const TITLES = "Mr|Mrs|Ms|Dr|St|Mt|Sgt|Capt|Lt|Gen|Prof";
