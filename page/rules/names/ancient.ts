/*
 * Holds the word lists for the peoples of the prehistoric and ancient eras. bank.ts spreads this
 * table into the one record of cultures, and its ERA names the keys: `stone` alone for
 * prehistoric, the other four for ancient. The lists stay plain strings until namesIn splits them
 * at blanks, so line breaks and indentation don't matter. Four of the cultures take the second
 * part of a name from `by`, while `rome` has family names in `sur`.
 */
import type { Culture } from "./culture";

/**
 * `satisfies` checks each entry against Culture but keeps the exact keys, from which bank.ts
 * derives CultureName; a plain annotation would widen them to string. An epithet of several words
 * needs "_" between them: `of_the_Red_Cliff` is one entry and reads "of the Red Cliff", while with
 * blanks it would become four. Hyphens stay as they are. Each entry multiplies in stats: `akkad`
 * has 15 men's and 15 women's names and 11 places, which makes 30 * 11 = 330 full names.
 */
export const ANCIENT = {
  stone: {
    label: "Clan",
    m: `
      Arak Bodo Agu Brug Dakan Doru Eko Garu Gorro Hakku Horg Jorak Karo Kell Lugo Maku Mogo Nahu
      Obo Orru Pako Rak Rudo Sako Tamu Taro Teku Uluk Urto Vako Yaro Zugo`,
    f: `
      Ama Adi Anka Bena Dara Dunna Eba Enna Esha Gala Hani Ilka Issa Kaya Kena Luma Maka Miru Naya
      Noli Oka Orra Pala Rani Runa Sanna Suli Tala Tika Uma Vela Yana`,
    by: `
      Two-Spears Bear-Friend Bone-Carver Broken-Tusk Deer-Runner Fire-Keeper Grey-Fur High-Caller
      Long-Stride Loud-Laugh Mammoth-Bane Night-Walker One-Eye Owl-Eyes Quick-Foot Red-Hand
      River-Child Sky-Watcher Still-Water Wolf-Singer of_the_Red_Cliff of_the_Deep_Cave
      of_the_Salt_Shore of_the_Tall_Reeds`,
  },
  hellas: {
    label: "Hellenic",
    m: `
      Agathon Demetrios Alkaios Andronikos Aristides Chares Diokles Eudoros Euphranor Glaukos
      Hermias Iason Kallias Kleon Lykos Menandros Nikias Pelagon Philemon Phokion Theron Timon
      Xenokles`,
    f: `
      Agathe Aglaia Anthousa Berenike Chloris Damaris Eirene Eudokia Euphrosyne Galene Ianthe
      Kallisto Kleio Korinna Lais Melitta Myrrine Nikaia Phaidra Phoibe Rhodope Theano Timandra
      Xanthippe`,
    by: `
      of_Korinth of_Argos of_Delos of_Ephesos of_Kos of_Megara of_Miletos of_Naxos of_Paros
      of_Rhodos of_Samos of_Thebai`,
  },
  rome: {
    label: "Roman",
    m: `
      Aulus Decimus Appius Caeso Gaius Gnaeus Hostus Lucius Manius Numerius Postumus Publius
      Quintus Servius Sextus Spurius Tiberius Titus Vibius`,
    f: `
      Caecilia Aelia Antonia Claudia Cornelia Domitia Fabia Flavia Fulvia Hortensia Junia Livia
      Lucilla Marcia Octavia Pompeia Porcia Sabina Tullia Valeria`,
    sur: `
      Aemilius Atilius Aurelius Calvinus Cassius Cornelius Crispinus Domitius Fabricius Flaccus
      Galerius Horatius Licinius Longinus Metellus Naevius Paetus Rufus Scaevola Sempronius
      Tullius Varro Vitellius`,
  },
  kemet: {
    label: "River kingdom",
    m: `
      Amenhet Djehuty Ankhaf Bakenre Hapuseneb Harkhuf Hori Intef Kagemni Khaemwas Khnumu Menna
      Merire Nebamun Neferhor Pentu Rekhmire Senmut Sobekhat Userhat`,
    f: `
      Ahhotep Baketre Henuttawy Hetepheres Isetnofret Khenut Kiya Meresankh Meritre Mutnofret
      Nebet Neferure Nofret Satiah Sitre Tadukhet Tiaa Tuya`,
    by: `
      of_Waset of_Abdju of_Djedu of_Iunu of_Khmunu of_Mennefer of_Nekheb of_Per-Bast of_Swenet
      of_Zawty`,
  },
  akkad: {
    label: "Two rivers",
    m: `
      Iddin-Sin Nabu-zer Apil-Adad Ashur-dan Balasi Bel-ibni Enlil-bani Gimillu Ibbi-Ilum Kudurru
      Naram-Ea Rimush Shamash-eriba Sin-kashid Ubar-Tutu`,
    f: `
      Belessunu Ahassunu Amat-Mamu Beltani Damqat Enanatum Eristi-Aya Gula-rishat Iltani Kubau
      Ninshata Rimtu Shiptu Tabni-Ishtar Taram-Uram`,
    by: `
      of_Uruk of_Akshak of_Borsippa of_Eridu of_Eshnunna of_Kish of_Lagash of_Larsa of_Mari
      of_Nippur of_Sippar`,
  },
} satisfies Record<string, Culture>;
