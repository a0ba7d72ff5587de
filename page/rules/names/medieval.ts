/*
 * Holds the word lists of the seven cultures that open the medieval era in bank.ts. Some serve
 * later eras as well: `isles` and `sunward` are also named under sail and industrial, `river`
 * under sail and `marches` under industrial. A change to those lists therefore shows in campaigns
 * of several eras. Six cultures have family names in `sur`; `north` has none and builds the second
 * part from its own men's names. The strings are cut up only when namesIn reads them.
 */
import type { Culture } from "./culture";

/**
 * In `north` the men's list does double duty, because `pat` makes a father's name the second part.
 * Bersi thus gives "Arnbjorn Bersisson", and Arnbjorn gives "Asa Arnbjornsdottir". Each man added
 * there lengthens the choice of fathers too. names.test.ts counts on Arnbjorn and Bersi as the
 * first two men and on Asa as the first woman, so their order matters. In `sands`, `al_Khayyat`
 * and `ibn_Hamid` need their "_" to stay one family name each, while O'Fallon in `isles` is a
 * single word already.
 */
export const MEDIEVAL = {
  vale: {
    label: "Vale",
    m: `
      Tobin Edric Alard Ansel Baldwin Bartlet Berwin Colbert Crispin Cuthbert Diggory Drogo
      Dunstan Edmund Edwin Egbert Elstan Everard Fulk Geoffrey Gervase Gilbert Godwin Gregory Hamo
      Harding Hob Hugh Humphrey Ivo Jocelin Jory Kenrick Lambert Leofric Miles Nigel Odo Osbert
      Osric Piers Ralph Randal Reynard Roland Simon Thurstan Ulric Walter Warin Wilfred Wymond`,
    f: `
      Agnes Aldith Alice Amabel Amice Annora Avice Beatrice Blanche Cecily Christian Clemence
      Constance Denise Dulcie Edith Edony Eleanor Ella Emeline Emma Estrild Felice Frideswide
      Gunnora Gytha Hawise Helewise Idonea Isabel Ismay Joan Juliana Katherine Lettice Lora Mabily
      Margery Matilda Maud Millicent Muriel Petronel Richenda Sabina Sibyl Thomasin Winifred`,
    sur: `
      Ashby Atwater Barlow Beckett Birtles Bracken Bramwell Bridger Brookes Burley Chandler
      Clayborn Coldwell Cooper Cotterell Crowther Dalby Darrow Dunmore Eastley Fairfax Farrow
      Fenwick Fletcher Ford Fuller Garland Gladwin Goodacre Greenhill Hargrave Harrow Hawthorn
      Hayward Heath Holloway Hurst Kettle Langley Larkin Ledger Lister Lockwood Marsh Mercer
      Millward Netherby Norwood Oakes Orchard Pasmore Pickering Pottinger Quill Radley Redfern
      Ridley Sallow Sedgwick Shepherd Skinner Sowerby Stanton Tanner Thatcher Tiller Underhill
      Wainwright Wakeman Weaver Westcott Whitlock Woodrow Yarrow`,
  },
  north: {
    label: "Northern",
    pat: true,
    m: `
      Arnbjorn Bersi Asgeir Askel Audun Bard Bjarni Bjorn Bodvar Brand Egil Einar Eirik Erling
      Eystein Finnbogi Floki Gisli Grim Gudmund Gunnar Hakon Halfdan Hallvard Harald Hauk Hogni
      Ingvar Ivar Kari Ketil Kolbein Leif Njal Olaf Orm Ottar Ragnar Sigurd Skuli Snorri Thorstein
      Ulf Vagn`,
    f: `
      Asa Aslaug Asta Bera Bergljot Dagny Drifa Eydis Freydis Gerd Gjaflaug Groa Gudrid Gudrun
      Gunnhild Gunnvor Halla Hallgerd Hallveig Helga Herdis Hildigunn Ingibjorg Ingrid Jorunn
      Ragnhild Rannveig Sigrid Sigrun Solveig Svanhild Thora Thordis Thorgunna Tove Unn Vigdis
      Yrsa`,
  },
  isles: {
    label: "Isles",
    m: `
      Aonghas Bran Aodhan Artair Brendan Cathal Ciaran Colm Conall Cormac Declan Diarmid Donal
      Dougal Duncan Eoghan Fearghal Fergus Fintan Iain Kenneth Lachlan Lorcan Malcolm Murdo Niall
      Oisin Padraig Rory Ruari Tadhg Torquil`,
    f: `
      Aoife Ailsa Aine Brigid Bridie Caitriona Ceit Clodagh Deirdre Eilidh Eimear Eithne Fionnuala
      Fiona Grainne Iseabail Isla Kenna Maeve Mairead Mairi Morag Muirne Niamh Oonagh Orla Rhona
      Roisin Saoirse Senga Sorcha Una`,
    sur: `
      Breck Ardagh Balfour Brannigan Buchan Cairns Callan Carrick Colquhoun Corrigan Craig Cullen
      Dalziel Devlin Doherty Drummond Dunbar Farquhar Finnegan Galbraith Gallagher Geddes Gilroy
      Innes Keane Kerr Kinnaird Lennox Lorne MacAskill MacBride MacLeod Maguire Munro O'Fallon
      O'Rourke Ogilvie Rafferty Sinclair Strachan Tierney Urquhart`,
  },
  marches: {
    label: "Eastern marches",
    m: `
      Bogdan Borislav Bronislav Casimir Dalibor Dobromir Dragan Gavril Grigor Igor Jaromir
      Jaroslav Kazimir Lubomir Ludek Matej Milan Milos Miroslav Mstislav Oleg Ostap Pavel Radim
      Radovan Ratibor Slavomir Stanislav Svatopluk Taras Vaclav Vadim Vojtek Yaroslav Zdenek`,
    f: `
      Bozena Bogna Branka Danica Darya Dobrava Dragana Galina Halina Irena Jadwiga Jarmila Kasia
      Kinga Lubica Ludmila Malina Milena Milica Nadezda Olga Radka Raisa Ruza Slavka Stanka Svetla
      Tamara Vesna Vlasta Yelena Zdenka Zora`,
    sur: `
      Borowik Baranek Bialy Bielak Bohun Chmiel Czarnik Dabrov Dolinski Dragov Drozd Gorski Grabar
      Hrabak Hradek Jablonsky Jelinek Kaminski Kolar Kovac Koval Krajnik Kruk Lesniak Malinov
      Morozov Novak Orlov Ostrov Petrov Pokorny Radek Rybak Sokol Stepanek Svoboda Tkach Vasilko
      Volkov Vrba Wolski Zabor Zeleny`,
  },
  sunward: {
    label: "Sunward coast",
    m: `
      Alessio Benedetto Adriano Ambrogio Battista Bernardo Carlo Cosimo Damiano Domenico Donato
      Enzo Fabrizio Federico Filippo Gaspare Giacomo Giuliano Guido Jacopo Lapo Lorenzo Luca
      Matteo Michele Niccolo Orlando Ottavio Pasquale Pietro Raffaele Rinaldo Salvatore Tommaso
      Vittorio`,
    f: `
      Alessandra Antonia Bianca Camilla Caterina Chiara Claudia Cosima Delfina Donatella Emilia
      Fiammetta Fiorella Flavia Francesca Gemma Ginevra Giovanna Giulia Imelda Isabella Laura
      Livia Lucrezia Maddalena Marietta Nicoletta Ottavia Paola Perla Renata Rosalba Silvia Simona
      Viola`,
    sur: `
      Albani Amadori Baldini Barbieri Bellini Benassi Bertolli Bonaventi Brusati Calvani Campana
      Cappello Casati Cavalli Colonna Corsini Dandoli Doria Fabbri Falcone Ferrara Fontana
      Galliano Gamba Grimaldi Lanza Lombardi Malaspina Manfredi Marini Mazzoni Montefiore Morosini
      Orsini Pagani Pellegri Pisani Querini Ricci Rossetti Salviati Sforzi Spinelli Tiepoli
      Torriani Valori Venier Zanetti`,
  },
  river: {
    label: "Riverlands",
    m: `
      Aubert Bertrand Alain Amaury Anselme Armand Arnaud Aymeric Barthelemy Baudouin Clement Denis
      Etienne Eudes Fabien Florent Gaston Gauthier Gerard Guillaume Guy Henri Hugues Jehan
      Josselin Laurent Marcel Mathurin Olivier Perrin Philippe Raoul Remy Thibault Yves`,
    f: `
      Aude Adele Agathe Alienor Aliette Amelie Bertille Blanchette Catherine Cecile Colette
      Corinne Delphine Eglantine Elodie Ermengarde Estelle Flore Genevieve Heloise Hermine
      Jacquette Jeanne Laurence Lisette Margot Marguerite Melisende Nicolette Odile Perrine
      Sidonie Yolande`,
    sur: `
      Aubrac Archambault Barbeau Beaumont Belleme Bonnet Boucher Brassac Cassel Chabot Charron
      Chastain Corbeil Courtois Delorme Desmarais Duval Fauchet Fontaine Gaillard Garnier Giraud
      Lacroix Lafarge Lambertin Langlois Laval Lemaire Marchand Mercier Montclar Morel Pelletier
      Renaud Rochefort Roussel Savary Tessier Thibodeau Vasseur`,
  },
  sands: {
    label: "Southern sands",
    m: `
      Amir Bahram Abbas Anwar Arash Aziz Behzad Cyrus Dara Daud Faisal Farhad Farid Ghassan Habib
      Hamid Harun Hassan Idris Ismail Jalal Jamshid Kamal Karim Khalid Mansur Mehran Nadir Nasir
      Omid Qasim Rashid Rustam Salim Tariq Yusuf`,
    f: `
      Azadeh Adila Amina Anahita Ayesha Bahar Banu Dalia Farah Farida Fatima Golnar Habiba Hafsa
      Jamila Laleh Latifa Layla Mahin Maryam Nadira Nasrin Parisa Parvin Rabia Roxana Safiya
      Samira Shahnaz Shirin Soraya Tahira Yasmin Zahra Zaynab Zubaida Zuleika`,
    sur: `
      Azari Abadani Asfahani Baghdadi Bakhtiar Balkhi Darvish Dehqan Farahani Farsi Ghazali Haddad
      Hamadani Hashemi Javadi Kashani Kermani Khorasani Mahdavi Naqqash Nishapuri Rahimi Rostami
      Samarqandi Sarraf Shirazi Tabrizi Yazdi Zamani Zand al_Khayyat al_Najjar ibn_Hamid
      ibn_Rashid`,
  },
} satisfies Record<string, Culture>;
