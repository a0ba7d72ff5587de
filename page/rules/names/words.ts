/** The names that language models give to everybody: never offered, and named to the model. */
export const AVOID = {
  fantasy:
    "Elara, Lyra, Kael, Kaelen, Thorne, Seraphina, Aria, Aldric, Elowen, Mira, Mara, Lirael, Zephyr, Rowan, Finn, Garrick, Bram, Brom, Tessa, Elias, Eldric, Corin, Darius, Vex, Nyx, Silas, Sylas, Isolde, Cedric, Gareth, Gideon, Thalia, Lysander, Orin, Varian, Elric, Talia, Kira, Sable, Raven, Willow, Barnaby, Bertram, Greta, Hilda, Tobias, Jasper, Eamon, Kestrel, Wren, Ember, Aelar, Vesper, Corvin, Lucian, Aurelia, Cassian, Evander, Alaric, Ronan, Marcus, Mabel, Old Tom, Blackwood, Ironwood, Stormwind, Blackthorn",
  modern:
    "Sarah, Marcus, Elena, Maya, Jake, Kai, Leo, Nora, Alex, Mike, Jenna, Eli, Ethan, Lily, Riley, Jordan, Sam, Chen, Rodriguez, Reyes, Vance, Voss, Webb, Hale, Kane, Cross, Thorne, Blackwood, Ashford, Sterling, Rivera, Okafor, Nakamura, Carter",
};

const TITLES = new Set(
  `the of and old young sir lady lord dame master mistress mister miss mrs mr ms dr doctor captain
  capt sergeant sgt brother sister mother father aunt uncle grandma grandpa granny gran elder king
  queen prince princess duke baron count chief ser van von der de del da di la le du ten al ibn bin
  your you`.split(/\s+/),
);

/** The words by which two names are one person's or one family's: no titles, no particles. */
export function tokens(name: string): string[] {
  return name
    .split(/[\s,.]+/)
    .map((piece) => piece.replace(/^[^a-z]+|[^a-z'-]+$/gi, "").toLowerCase())
    .filter((word) => word.length >= 3 && !TITLES.has(word) && !/\d/.test(word));
}
