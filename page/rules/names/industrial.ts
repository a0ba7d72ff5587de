/*
 * Holds the one culture that belongs to the industrial era alone. ERA in bank.ts names `victorian`
 * twice in a list of five, beside `isles`, `marches` and `sunward` from medieval.ts, so it fills
 * two places out of five. With `sur` and no flag, its names are a given name followed by a family
 * name.
 */
import type { Culture } from "./culture";

/**
 * Given names may recur in other cultures, as Winifred does in `vale`: stats counts them in both.
 * What may not stand here is a word from the worn-out lists in AVOID, since names.test.ts looks
 * for these in every list of the bank.
 */
export const INDUSTRIAL = {
  victorian: {
    label: "Industrial city",
    m: `
      Albert Archibald Alfred Ambrose Arthur Augustus Bartholomew Cecil Clarence Cornelius Edgar
      Ernest Eustace Ferdinand Frederick Harold Herbert Horace Hubert Leopold Lionel Mortimer
      Neville Octavius Oswald Percival Reginald Rupert Septimus Sidney Thaddeus Theodore Wilfrid`,
    f: `
      Adelaide Ada Agatha Alberta Amelia Augusta Beatrix Charlotte Clementine Cordelia Dorothea
      Edwina Effie Ernestine Eugenia Euphemia Evangeline Flora Florence Georgiana Harriet
      Henrietta Honora Imogen Lavinia Louisa Minerva Octavia Philippa Rosamund Victoria Winifred`,
    sur: `
      Ashcombe Atherton Barrowclough Bellweather Birtwhistle Blenkinsop Bottomley Braithwaite
      Carmichael Cavendish Clutterbuck Crabtree Crompton Dalrymple Dunwoody Entwistle Featherstone
      Finchley Fothergill Gaskell Grimshaw Harcourt Haversham Higginbotham Hollingworth Kingsley
      Lockhart Marchbanks Merriweather Nightingale Oglethorpe Partridge Pettigrew Pinfold
      Postlethwaite Quarles Rathbone Satterthwaite Snodgrass Stanhope Turnbull Wetherby
      Winterbottom`,
  },
} satisfies Record<string, Culture>;
