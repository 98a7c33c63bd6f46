// Countries, states, school types, exams and universities. Some ids are known to the client.
import { drawFlag } from './pictures.ts';

/**
 * Country names are stored under these codes, so their order does not matter here.
 */
const LANGUAGES = ['en', 'de', 'fr', 'es', 'it', 'pt', 'tr'];

/** Id, region code, spoken languages and the flag's colours: from top to bottom, or from left to right after "|". */
const COUNTRIES = [
  [227, 'DE', 'de', '#000 #d00 #fc0'],
  [238, 'FR', 'fr', '| #25a #fff #e33'],
  [265, 'CA', 'en fr', '| #d22 #fff #d22'],
  [318, 'AT', 'de', '#e23 #fff #e23'],
  [330, 'IT', 'it', '| #094 #fff #c23'],
  [340, 'CH', 'de fr it', '#d22 #fff #d22'],
  [350, 'ES', 'es', '#a12 #fb0 #fb0 #a12'],
  [355, 'PT', 'pt', '| #063 #d00 #d00'],
  [360, 'IE', 'en', '| #196 #fff #f83'],
  [370, 'TR', 'tr', '#d12 #fff #d12'],
  [381, 'GB', 'en', '#126 #fff #c12 #fff #126'],
  [382, 'US', 'en', '#b23 #fff #b23 #fff #b23 #fff #b23'],
] as const;

/**
 * The names come from the runtime's own region data: "DE" gives "Germany" for "en" and
 * "Deutschland" for "de". This is worked out once, when the module loads.
 */
export const countries = COUNTRIES.map(([id, code, languages, colours]) => ({
  id,
  name_localized: Object.fromEntries(
    LANGUAGES.map((language) => [language, new Intl.DisplayNames(language, { type: 'region' }).of(code)]),
  ),
  logo: drawFlag(colours),
  languages: languages.split(' '),
}));

/**
 * The keys are ids from COUNTRIES. A list may run over several lines, since the names are split at
 * a comma with whatever white space follows.
 */
const STATES: Record<number, string> = {
  227: `Baden-Württemberg, Bayern, Berlin, Brandenburg, Bremen, Hamburg, Hessen, Mecklenburg-Vorpommern, Niedersachsen,
    Nordrhein-Westfalen, Rheinland-Pfalz, Saarland, Sachsen, Sachsen-Anhalt, Schleswig-Holstein, Thüringen`,
  318: 'Burgenland, Kärnten, Niederösterreich, Oberösterreich, Salzburg, Steiermark, Tirol, Vorarlberg, Wien',
  340: 'Aargau, Basel-Stadt, Bern, Freiburg, Genf, Graubünden, Luzern, St. Gallen, Tessin, Waadt, Wallis, Zürich',
};
/**
 * An id is the country's id times 100 plus the position: Berlin, third in 227, gets 22702. A name
 * inserted in the middle changes the ids after it, and more than 100 names would reach into the
 * range of the next country id.
 */
export const states = Object.entries(STATES).flatMap(([country, names]) =>
  names.split(/,\s+/).map((name, i) => ({ id: Number(country) * 100 + i, name, logo: '', country: Number(country) })),
);

/** Id, country, name, first and last class level, icon. */
const SCHOOL_TYPES = [
  [1, 227, 'Gymnasium', 5, 13, 'university'],
  [2, 227, 'Realschule', 5, 10, 'school-secondary'],
  [3, 227, 'Gesamtschule', 5, 13, 'school-secondary'],
  [4, 227, 'Berufliches Gymnasium', 11, 13, 'degree'],
  [5, 318, 'AHS', 5, 12, 'university'],
  [6, 318, 'BHS', 9, 13, 'school-secondary'],
  [7, 381, 'Secondary School', 7, 11, 'school-secondary'],
  [8, 381, 'Sixth Form', 12, 13, 'university'],
  [9, 382, 'Middle School', 6, 8, 'elementary'],
  [10, 382, 'High School', 9, 12, 'school-secondary'],
  [11, 340, 'Gymnasium', 7, 12, 'university'],
  [12, 340, 'Sekundarschule', 7, 9, 'school-secondary'],
  [13, 238, 'Collège', 6, 9, 'elementary'],
  [14, 238, 'Lycée', 10, 12, 'university'],
] as const;
/**
 * Both class levels are included, hence the + 1: 5 to 13 makes nine levels. The remainder keeps
 * colours between 0 and 7, so the type with id 8 gets colour 0.
 */
export const schoolTypes = SCHOOL_TYPES.map(([id, country, name, first, last, icon]) => ({
  id,
  name,
  country,
  class_levels: Array.from({ length: last - first + 1 }, (_, i) => first + i).map((value) => ({
    id: value,
    label: `${value}.`,
    value,
  })),
  colorId: id % 8,
  icon_name: `app-icon-${icon}`,
}));

/**
 * The ids are repeated by examSubjects in subjects.ts, which works them out from its own ids: 201
 * to 204 lead to exam 1, and 210, 211 and 212 to exams 2, 3 and 4. A change here has to be made
 * there too.
 */
export const exams = [
  { id: 1, name: 'AP', icon_name: 'app-icon-degree', country: 382, colorId: 1 },
  { id: 2, name: 'SAT', icon_name: 'app-icon-exam', country: 382, colorId: 5 },
  { id: 3, name: 'A-Levels', icon_name: 'app-icon-degree', country: 381, colorId: 3 },
  { id: 4, name: 'GCSE', icon_name: 'app-icon-exam', country: 381, colorId: 2 },
];

/**
 * Keyed by country id like STATES, and split in the same way.
 */
const UNIVERSITIES: Record<number, string> = {
  227: `Freie Universität Berlin, Goethe-Universität Frankfurt, Humboldt-Universität zu Berlin,
    Ludwig-Maximilians-Universität München, RWTH Aachen, Technische Universität Dresden, Universität Bremen,
    Universität Freiburg, Universität Hamburg, Universität Heidelberg, Universität Leipzig, Universität zu Köln`,
  381: `Cardiff University, King's College London, Newcastle University, Queen's University Belfast,
    University of Birmingham, University of Bristol, University of Edinburgh, University of Glasgow,
    University of Leeds, University of Manchester, University of Sheffield, University of York`,
  382: `Boston University, Ohio State University, Stanford University, University of California, University of Texas`,
};
/** Germany has more than one page of them, with the universities of applied sciences. */
const TOWNS = `Augsburg, Bielefeld, Bochum, Coburg, Darmstadt, Dortmund, Düsseldorf, Emden, Erfurt, Esslingen, Flensburg,
  Fulda, Gießen, Görlitz, Hannover, Heilbronn, Hof, Ingolstadt, Jena, Kaiserslautern, Karlsruhe, Kempten, Kiel, Koblenz,
  Landshut, Lübeck, Magdeburg, Mainz, Mannheim, Merseburg, Mittweida, Münster, Neubrandenburg, Nürnberg, Offenburg,
  Osnabrück, Pforzheim, Regensburg, Reutlingen, Rosenheim, Stralsund, Stuttgart, Trier, Ulm, Wismar, Worms, Würzburg`;
/**
 * Ids leave room for 1,000 universities in a country: the first of 227 gets 227000.
 */
export const universities = Object.entries(UNIVERSITIES).flatMap(([country, names]) => {
  const all = names.split(/,\s+/);
  // Object.entries gives keys as strings, so the comparison is with '227' and not the number. The
  // towns are added after the 12 names above, which keep their ids, so Augsburg gets 227012 and
  // the country has 59 in total.
  if (country === '227') all.push(...TOWNS.split(/,\s+/).map((town) => `Technische Hochschule ${town}`));
  // Every fourth entry, beginning with the one at index 3, has no courses, so both cases occur in
  // each country listed. The alternative name keeps just the capitals: "Technische Universität
  // Dresden" becomes "TUD".
  return all.map((name, i) => ({
    id: Number(country) * 1000 + i,
    country: Number(country),
    name,
    logo: null,
    courses_exist: i % 4 !== 3,
    alternative_names: [name.replace(/[^A-ZÄÖÜ]/g, '')],
  }));
});
