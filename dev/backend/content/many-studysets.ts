// The library of somebody who has learned for years, made on the spot.
import { drillCards } from './cards.ts';
import type { StudysetSource } from './studysets.ts';

const TOPICS = [
  [1, 'Mathe', 'Brüche, Gleichungen, Dreiecke, Potenzen, Funktionen, Wahrscheinlichkeit, Kreise, Terme'],
  [2, 'Bio', 'Zelle, Blutkreislauf, Fotosynthese, Vererbung, Wald, Nerven, Evolution, Ernährung'],
  [3, 'Chemie', 'Atombau, Säuren, Salze, Metalle, Redox, Kohlenwasserstoffe, Bindungen, Gase'],
  [4, 'Physik', 'Optik, Strom, Kräfte, Energie, Wärme, Schwingungen, Magnetismus, Druck'],
  [5, 'Englisch', 'Travel, Food, School Life, Media, Environment, Work, Australia, Shakespeare'],
  [6, 'Deutsch', 'Kommas, Lyrik, Erörterung, Epochen, Kurzgeschichten, Drama, Wortarten, Medien'],
  [10, 'Geschichte', 'Ägypten, Rom, Mittelalter, Reformation, Revolution 1848, Kaiserreich, Weimar, Kalter Krieg'],
  [11, 'Erdkunde', 'Klima, Vulkane, Europa, Afrika, Städte, Wüsten, Flüsse, Bevölkerung'],
] as const;
/**
 * Names multiply out to 8 grades × 4 kinds × 64 topics = 2,048, more than the 1,999 that are used,
 * so shortening one of these lists can leave the library smaller than 2,000.
 */
const KINDS = ['Vokabeln und Begriffe', 'Klassenarbeit', 'Hausaufgaben', 'Wiederholung'];
const GRADES = [5, 6, 7, 8, 9, 10, 11, 12];

const CARDS_EACH = 4;
const LARGE_ID = 100_000;

/** 2,000 of them: the one used last has 5,000 cards, the others a few. */
export function manyStudysets(): StudysetSource[] {
  // Topics vary fastest and grades slowest: the first name is "Mathe 5: Brüche, Vokabeln und
  // Begriffe". The cut to 1,999 therefore drops 49 names from the end, which belong to grade 12
  // and "Wiederholung".
  const names = GRADES.flatMap((grade) =>
    KINDS.flatMap((kind) =>
      TOPICS.flatMap(([subject, short, topics]) =>
        topics.split(', ').map((topic) => ({ subject, name: `${short} ${grade}: ${topic}, ${kind}` })),
      ),
    ),
  );
  const common = { owner: 'theo', language: 'de' } as const;
  // One call makes the cards for the whole library, and set i takes the slice from 4i to 4i + 3,
  // so no two sets share a position.
  const cards = drillCards(names.length * CARDS_EACH);
  const large = { id: LARGE_ID, name: 'Mathe: alles bis zum Abitur', cards: 5000, subject: 1, colorId: 1 };
  // The small sets get ids 1000, 1010 and so on up to 20980, which stays below LARGE_ID and above
  // the ids in STUDYSETS. Their last use begins two days ago, so the large one remains the most
  // recent.
  return [
    { ...common, ...large, daysSinceUse: 0, ratings: '2-10-2-' },
    ...names.slice(0, 1999).map(({ name, subject }, i) => ({
      ...common,
      id: 1000 + i * 10,
      name,
      subject,
      colorId: subject % 8,
      cards: cards.slice(i * CARDS_EACH, (i + 1) * CARDS_EACH),
      daysSinceUse: 2 + i,
      ratings: '21-0',
    })),
  ];
}
