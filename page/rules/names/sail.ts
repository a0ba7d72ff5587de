/*
 * Holds the names for cultures of an age of seafaring, as plain data in the same shape as the
 * invented peoples: a label, men's and women's given names, and surnames. The key identifies the
 * culture in code, while the label is what one() in pick.ts returns with a name, so "lusitania" is
 * told as "Seafarer".
 */
import type { Culture } from "./culture";

/**
 * Underscores hold a surname of several words together, because spaces separate the entries. Once
 * its words stand apart, tokens() drops the particles, and "Van der Berg" counts only as "berg".
 * Accents are left off, and that matters for blocking: tokens() strips other characters from the
 * end of a word, so "Tomé" would become "tom", which "Old Tom" in AVOID already blocks, whereas
 * "Tome" stays "tome". Only equal words block each other, so "Celestin" and "Celestine" can both
 * be given.
 */
export const SAIL = {
  colonial: {
    label: "Colonial",
    m: `
      Abel Caleb Amos Asa Benjamin Ebenezer Elijah Enoch Ezekiel Ezra Hezekiah Hiram Isaac Jabez
      Jedediah Jeremiah Josiah Levi Micah Nathaniel Obadiah Phineas Samuel Seth Zachariah`,
    f: `
      Abigail Charity Comfort Deborah Dorcas Esther Faith Hannah Hester Keziah Lydia Martha
      Mehitabel Mercy Naomi Patience Phebe Prudence Rachel Rebecca Ruth Susannah Tabitha Thankful`,
    sur: `
      Abernathy Alden Bradshaw Brewster Coffin Cutter Danforth Endicott Fairbanks Folger Gorham
      Hathaway Holbrook Hopkins Ingersoll Kittredge Lathrop Macy Mayhew Nickerson Pemberton
      Pickett Prescott Quincy Rudd Stoddard Tilden Treadwell Wadsworth Winslow Wyeth`,
  },
  lusitania: {
    label: "Seafarer",
    m: `
      Joao Afonso Alvaro Amaro Bento Bras Diogo Duarte Estevao Fernao Gaspar Goncalo Henrique
      Inacio Lourenco Manoel Nuno Rodrigo Tome Vasco`,
    f: `
      Ines Aldonca Beatriz Branca Brites Catarina Constanca Filipa Graca Guiomar Isabel Joana
      Leonor Luzia Margarida Mecia Teresa Violante`,
    sur: `
      Almeida Azevedo Barbosa Cabral Cardoso Carvalho Coelho Correia Esteves Faria Figueira
      Magalhaes Moreira Noronha Pacheco Pinheiro Queiros Sequeira Teixeira de_Aranda`,
  },
  lowland: {
    label: "Lowland traders",
    m: `
      Adriaen Cornelis Barent Claes Dirck Evert Floris Frans Gerrit Govert Hendrick Jacob Joost
      Joris Lieven Maarten Pieter Reinier Willem Wouter`,
    f: `
      Aeltje Annetje Baertje Dieuwer Elsje Femke Geertruy Griet Hendrickje Jannetje Katrijn
      Lijsbeth Maaike Machteld Neeltje Saskia Sijtje Trijntje Volckje Wendela`,
    sur: `
      Van_der_Berg Backer Bleeker Brouwer Coster De_Graaf De_Vries Dekker Hooft Kuyper Molenaar
      Schipper Ten_Broeck Van_Loon Van_Wijck Verhoeven Visscher Zeeman`,
  },
  creole: {
    label: "Island creole",
    m: `
      Baptiste Celestin Achille Alcide Anatole Aristide Auguste Cyprien Desir Dieudonne Evariste
      Fabrice Felicien Hyacinthe Isidore Lazare Narcisse Polydor Toussaint Ulysse`,
    f: `
      Celestine Adelphine Amandine Anais Aurore Calypso Clarisse Desiree Eugenie Euphrasie
      Felicite Fleurette Honorine Josephine Marcelline Noemie Philomene Rosemonde Solange Zelie`,
    sur: `
      Beauvais Belizaire Bonheur Charlemagne Delacour Desrosiers Destin Dumont Fontenot Guillory
      Jolicoeur Labasque Lafleur Laguerre Metoyer Saint-Cyr Sylvain Valcourt`,
  },
} satisfies Record<string, Culture>;
