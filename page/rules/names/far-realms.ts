/*
 * Holds the word lists of four cultures that ERA in bank.ts names only under medieval, next to
 * those of medieval.ts. The flags and optional lists decide how a name is built from them: `jade`
 * and `eastisles` put the family name first, `savanna` has family names without that flag, and
 * `steppe` has epithets and places in `by`. bank.ts spreads the table into its record, and namesIn
 * cuts the strings into names.
 */
import type { Culture } from "./culture";

/**
 * The first entries of some lists are fixed by names.test.ts, which makes every random draw 0: it
 * expects "Bai Bowen" from `jade` and "Arslan of the Khar Us" from `steppe`. A new name is better
 * added further down. In `by`, entries with "_" and hyphenated ones count alike as one: `steppe`
 * has 12 of them for 20 men's and 21 women's names, so stats makes 41 * 12 = 492 full names of it.
 */
export const FAR_REALMS = {
  steppe: {
    label: "Steppe",
    m: `
      Arslan Batu Altan Bayar Berke Chagatai Chuluun Dorji Ganbold Jebe Khasar Mongke Nogai Ogedei
      Orda Subotai Temur Togrul Tolui Yesun`,
    f: `
      Anu Alaqa Altani Bayarma Bolormaa Borte Chabi Checheg Dolgor Enkhtuya Erdene Hoelun Khulan
      Mandukhai Naran Odval Oghul Sarnai Sorkhan Tsetseg Yesui`,
    by: `
      of_the_Khar_Us of_the_Black_Sand of_the_Blue_Lake of_the_Long_Grass of_the_Nine_Tents
      of_the_Salt_Wells of_the_Wolf_Hills Eagle-Hand Far-Rider Grey-Mare Swift-Arrow Two-Horses`,
  },
  jade: {
    label: "Jade realm",
    famFirst: true,
    m: `
      Bowen Guang Bao Cheng Dewei Gao Haoran Hong Jian Jinhai Junjie Liang Ming Peng Qiang Renshu
      Shan Tao Weimin Wenyan Xiang Yong Yuan Zhihao Zhuang Zixin`,
    f: `
      Lan Ailin Biyu Chunhua Daiyu Fang Huiling Jiao Jingyi Lian Lihua Meifeng Meilin Ning
      Qiaolian Ruolan Shuang Suyin Xiulan Xue Yanmei Yue Yulan Yuling Zhenzhen`,
    sur: `
      Bai Cao Deng Fan Feng Guo Han Hou Huang Jiang Kong Liao Lin Liu Luo Meng Pan Qian Qiu Shen
      Song Tang Wei Xie Yang Zhao Zhou`,
  },
  eastisles: {
    label: "Eastern isles",
    famFirst: true,
    m: `
      Akihiro Daisuke Eiji Fumio Goro Haruki Hideo Isamu Jiro Katsuro Kenta Makoto Masaru Noboru
      Osamu Ryota Saburo Shigeru Takeshi Toru Yasuo`,
    f: `
      Akane Asuka Ayame Chiyo Emiko Fumiko Hanako Haruka Hisako Izumi Kaede Kazuko Kiku Michiko
      Midori Natsuki Reiko Sakura Shiori Tomoe Yoko Yukari`,
    sur: `
      Aoki Arakawa Fujita Hayashi Hirano Inoue Ishida Kagawa Kimura Kuroda Matsuda Miyake Morita
      Murakami Nishida Ogawa Okada Sakai Shimizu Tachibana Takeda Ueda Yamane Yoshida`,
  },
  savanna: {
    label: "Savanna kingdoms",
    m: `
      Adebayo Chidi Abebe Ayo Bakari Chike Daudi Dawit Diallo Ekon Emeka Femi Folarin Ikenna
      Jabari Jelani Kamau Kofi Kwame Lekan Mamadou Musa Nnamdi Obi Olumide Oumar Sefu Sekou Tendai
      Themba Tunde Zuberi`,
    f: `
      Abeni Adaeze Adanna Aissatou Akosua Amara Asha Ayana Binta Chiamaka Dalila Efua Eshe Fatou
      Folasade Halima Ife Imani Kamaria Makena Mariama Ngozi Nia Nkechi Oluchi Rehema Sade Subira
      Temwa Yewande Zalika Zuri`,
    sur: `
      Abara Abiola Achebe Adeyemi Afolabi Amadi Asante Balewa Banda Boateng Conteh Diop Ekwueme
      Eze Idowu Kamara Keita Kimani Kone Mbele Mensah Mwangi Ndiaye Nwosu Odhiambo Okoro Oyelaran
      Sesay Traore`,
  },
} satisfies Record<string, Culture>;
