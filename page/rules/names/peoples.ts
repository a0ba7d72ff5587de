/*
 * Holds the names from which new people of invented folk are drawn, one entry for each folk, with
 * men's names, women's names and, except for the tieflings, surnames. Each list is a single text
 * with spaces or line breaks between the names, so a name can't contain a space. In pick.ts, one()
 * reads entries of this shape: it draws a given name from m or f and a second name from the
 * surnames, and gives the label back as the culture. The entries hold data only; the record of
 * which names are taken is kept elsewhere.
 */
import type { Culture } from "./culture";

/**
 * Names are compared through tokens() in words.ts, which sets the rules for adding one. A name
 * under three letters, or one that is also a title such as "King", yields no word, so it could
 * never be blocked and might be given twice. A hyphenated name is one word: "Half-Ear" blocks
 * "half-ear", not "half". A name that AVOID lists would never be offered by pick(). "Patience"
 * stands here and in the colonial list, and drawing it from one blocks it in the other. Through
 * satisfies, entries are checked against Culture while the keys keep their literal types.
 */
export const PEOPLES = {
  dwarf: {
    label: "Dwarf",
    m: `
      Baldrek Dagnal Balgrim Bofrin Brokkar Dolgrin Dorgrim Durmak Fargrim Galdrin Gorim Grundar
      Haldrek Harbek Hrodin Kildrak Korgan Morgran Norgrim Orsik Rurik Storrin Thargrim Thorvek
      Tordrek Ulfgar Vondal Wulfrek Yorgrin`,
    f: `
      Ardis Audhild Bardryn Brenna Dagnis Dorna Eldeth Fridda Gunnloda Gurdis Haldra Helgret
      Hlinna Kathra Korra Kristryd Marda Mardred Nalda Riswynn Sannla Tordryd Ulfhild Vistra
      Werydd`,
    sur: `
      Blackvein Anvilbrow Bronzehelm Coalhand Copperkettle Deepdelver Fireale Flintbrow
      Frosthammer Goldseam Granitefist Greyhold Hammerfall Hearthkeep Ironbraid Ironkettle
      Longshaft Marblejaw Oathkeeper Orebreaker Redpick Saltstone Silverlode Stonebridge Stouthelm
      Tinderforge Undermount`,
  },
  elf: {
    label: "Elf",
    m: `
      Caelith Ithrandar Aerendir Alathar Berethil Caladhir Daerion Elathir Erevandil Faelorn
      Galvethir Haldreth Ilvaris Laerindel Lorathil Maelinor Naerith Orethil Pelleas Quenthir
      Soveth Taeral Thalanor Uvaril Yvandir`,
    f: `
      Aelinde Ailuvia Anethil Arvenna Caelwen Daelira Elyndra Enthira Faenya Galithiel Ilthariel
      Isilwen Jhaelis Keltharis Lethariel Liravel Maelwyn Naivelle Oriveth Quelinde Saelwyn
      Thaleria Valenis Ysildra Yvaine`,
    sur: `
      Aelthorin Amberleaf Brightbough Caladrel Dawnmantle Duskwater Evenmere Fernwhisper
      Glimmerbrook Highgrove Ithilmere Larkenvale Leafsong Moonbrook Nightbloom Oakenshade
      Rainwalker Silverbirch Starhollow Summerglen Sunfallow Windrider Winterbourne`,
  },
  halfling: {
    label: "Halfling",
    m: `
      Bartholo Dobbin Anso Bodkin Cade Cobb Corby Dunkin Fenby Garrit Hodge Jolly Lindo Lyle
      Merrin Milo Nob Osborn Perkin Robbin Tolly Wendel`,
    f: `
      Bree Amaryl Bluebell Callie Cora Daisy Dilly Fern Hazel Jillian Kitty Lavinie Marigold Merla
      Nedda Pansy Petunia Poppy Primrose Rosie Sally Tansy Trilly Verna`,
    sur: `
      Applebuck Barleymow Bramblefoot Butterfield Cherrybank Cloverhill Crumbwell Dillwater
      Fairbarrow Gamwick Goodkettle Greenbasket Hayfoot Honeypot Littlewell Mugwort Nettlesby
      Oatcake Plumtree Puddifoot Quickfoot Rushbottom Saltbutter Thistledown Turnipseed Warmhearth`,
  },
  gnome: {
    label: "Gnome",
    m: `
      Bimble Dabbin Alvo Boddle Cogwin Dibbet Fizwick Gimlo Glim Jebbo Nabbick Namfo Orbo Pilwick
      Quibben Tiddock Wizzle Zoppo`,
    f: `
      Dimsy Bixie Carlin Donella Duvie Ellywin Fizzie Lilli Loopsy Minkie Nixie Pippa Quilla
      Roonie Tilly Tinka Zanna`,
    sur: `
      Brasscog Bellwhistle Clockspinner Cobblegear Dazzlewick Fiddlepin Gearwhistle Glitterstone
      Inkwell Lampwright Mirrorglint Nutbolt Pocketwatch Quickspring Ratchetwell Tinkertop
      Whirligig Wobblecrank`,
  },
  orc: {
    label: "Orc",
    m: `
      Brakka Durzol Argrul Drogath Gharn Grashk Grommat Hurzak Karguk Krugan Mogdur Narzug Rozgar
      Shurak Thokkar Urgat Vorgash`,
    f: `
      Bagra Dursha Ghorza Grenka Kansha Murook Neshka Orvaga Sharna Ulgra Volka Yazga`,
    sur: `
      Ashtusk Bonegnaw Boulderback Broketooth Cinderhide Dustmane Flintclaw Gravelthroat Half-Ear
      Ironjaw Longspear Mudfist Redmaw Scarback Skullsplit Stormhide Thunderhoof Wolfbane`,
  },
  tiefling: {
    label: "Tiefling",
    solo: true,
    m: `
      Azrakel Malcarion Amnarion Arkadis Barzael Cassimir Damakor Ekarion Erebos Ferozar Iadrel
      Kairozel Leucaris Mordekai Nethuziel Orazeth Pelaion Raziel Skarion Therazel Uzziel Valdaras
      Xarion Zoriel Diligence Fortitude Patience Valor Zeal`,
    f: `
      Azeria Aktaria Belizara Brysara Criselda Damiara Ezmera Kasdara Lerisza Makaria Nemezia
      Orizia Phelaia Rizeta Selvaria Tanithra Velzaria Xanthe Zerafine Hope Temperance Charity
      Clemency Constancy Mercy Reverence`,
  },
  dragonborn: {
    label: "Dragonborn",
    m: `
      Drazhan Khorvash Arvakhan Balashur Bharzan Dhorgar Ghravesh Heskar Jhorvak Karzhul Kriverash
      Medrakh Nadarzh Orzhan Rhogash Shavash Surzhan Tazhar Torzhul Urvash Vhazan Yrzhan Zedrakh`,
    f: `
      Dahvra Akrasha Bivarra Dhamirra Farzha Harzhann Ivarra Jhessira Kavarra Korinnash Mizhara
      Nalzha Perzhira Raizhann Sorzha Surashi Tharvira Uzhara Vezhira Vyrasha Yazhira Yrsazha
      Zhendra Zofrasha`,
    sur: `
      Kaeshandrak Belkhandur Dhavrenash Ezhkaldor Ghalvenash Harvashendra Irzhandur Jhakrendal
      Lorzhavak Morvashkar Nhavrekash Okhelvash Rhavendrak Surkhamash Tarvendrekh Thuzhakar
      Ulzhakor Vorkandrash Zharakendar`,
  },
} satisfies Record<string, Culture>;
