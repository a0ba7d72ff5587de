/*
 * Holds the only culture of the modern era. Its key `modern` is both the culture's name in the
 * merged record and the era's name in ERA, two separate uses that bank.ts ties together. With
 * nothing else to draw on, a whole batch of names for a modern campaign has to come from these
 * three lists.
 */
import type { Culture } from "./culture";

/**
 * The lists have to be long enough for a batch without repeats: names.test.ts asks for eight names
 * that share no word, which takes sixteen different words when each has a first and a family name.
 * Names already used in a campaign narrow the choice further. Adding or removing an entry also
 * shifts the totals of given and family names that the test states.
 */
export const MODERN = {
  modern: {
    label: "Modern",
    m: `
      Andre Ben Aaron Adrian Ahmed Anton Arjun Blake Bruno Calvin Carlos Damon Dante Darnell
      Dennis Derek Desmond Dmitri Dominic Dylan Emilio Felix Frank Gabriel Greg Hassan Hector Hugo
      Ian Isaac Ivan Jamal Javier Jerome Joel Julian Keith Kenji Kurt Lamar Lars Luis Malik Manuel
      Martin Mateo Nate Neil Omar Oscar Owen Patrick Quentin Rafael Ramon Russell Sean Terrence
      Theo Tyrone Victor Wade Wesley`,
    f: `
      Ava Abby Adriana Aisha Alicia Andrea Angela Anita Bianca Brenda Brooke Camila Carla Carmen
      Cassie Claire Colleen Dana Danielle Denise Diana Elise Erica Faye Gina Gloria Grace Hannah
      Heather Holly Imani Ingrid Irene Jasmine Joanna Kavita Keisha Krista Latoya Leah Lucia
      Marisol Megan Naomi Natasha Nicole Olivia Paige Priya Renee Rosa Sabrina Simone Stella
      Tamika Tina Valerie Yasmin Yolanda`,
    sur: `
      Abbott Acosta Adams Ahmad Alvarez Archer Bailey Baker Barnes Bauer Beck Bennett Bishop
      Booker Boyd Briggs Brooks Burke Byrne Calderon Castillo Chandra Chavez Clark Coleman Collins
      Conway Dalton Davis Delgado Dixon Doyle Dunn Ellis Estrada Ferris Fischer Flores Foster
      Franco Garner Gibbs Gomez Graham Griffin Gupta Hansen Harper Hayes Hoffman Hughes Hussain
      Ibrahim Ivanov Jensen Kapoor Keller Knox Kowalski Larsen Lopez Mancini Mendoza Meyer Moreno
      Murphy Nash Nguyen Ortiz Osei Patel Pearson Quinn Ramos Rhodes Rossi Russo Santos Schultz
      Shah Silva Sullivan Tanaka Torres Tran Vargas Walsh Watts Yates`,
  },
} satisfies Record<string, Culture>;
