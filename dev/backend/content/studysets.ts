import type { Json } from '../api.ts';
import type { NoteSource } from './notes.ts';
import type { PersonName } from './people.ts';

export interface StudysetSource {
  /** Its subtopics get the ids that follow. */
  readonly id: number;
  readonly name: string;
  /** The text file with its cards, lines as they stand there, or so many made on the spot; without any it is empty. */
  readonly cards?: string | readonly string[] | number;
  /** Cards of other studysets that are linked here. */
  readonly links?: readonly number[];
  readonly owner?: PersonName;
  readonly contributor?: PersonName;
  readonly favoriteOf?: PersonName;
  readonly subject: number | null;
  readonly colorId: number;
  readonly language: string;
  readonly daysToExam?: number;
  readonly daysSinceUse: number;
  /** How the cards are rated, over and over: 0 bad, 1 medium, 2 good, 3 hidden, "-" not yet. */
  readonly ratings?: string;
  readonly archived?: boolean;
  /**
   * Switched on: cards rated bad or medium are due, good ones are learned and rest, the others are still to be learned.
   * `record: { spaced_repetition: false }` pauses it.
   */
  readonly spacedRepetition?: boolean;
  /** Who else is in its study group. */
  readonly members?: readonly PersonName[];
  readonly consumers?: number;
  /** Files in notes/, or notes as they are. */
  readonly notes?: readonly (string | NoteSource)[];
  /** Keys of documents.ts. */
  readonly documents?: readonly string[];
  /** How many tasks of textbooks it has. */
  readonly exercises?: number;
  /** What else the server's record says. */
  readonly record?: Json;
}

/** The makers' own studysets: name, text file, subject, language, and who has it among the favourites. */
const ORIGINALS = [
  ['Wirtschaft: Grundwissen', 'wirtschaft', 20, 'de', 'mia'],
  ['Academic Writing', 'writing', 108, 'en', 'oliver'],
  ['Mathe kompakt', 'mathe', 1, 'de'],
  ['Biologie kompakt', 'biologie', 2, 'de'],
  ['Chemie: die Elemente', 'elements', 3, 'de'],
  ['Physik kompakt', 'physik', 4, 'de'],
  ['Englisch: Aufbauwortschatz', 'englisch', 5, 'de'],
  ['Deutschland ab 1918', 'geschichte', 10, 'de'],
  ['Algebra and Functions', 'algebra', 1, 'en'],
  ['Cells, Genes and Evolution', 'cells', 2, 'en'],
  ['Essay Writing', 'writing', 5, 'en'],
  ['U.S. History', 'ushistory', 10, 'en'],
  ['AP Biology', 'cells', 201, 'en'],
  ['AP Calculus', 'algebra', 202, 'en'],
  ['Introduction to Psychology', 'cognition', 101, 'en'],
] as const;

export const STUDYSETS: readonly StudysetSource[] = [
  {
    id: 10,
    name: 'Mathe-Abitur',
    cards: 'mathe',
    owner: 'mia',
    subject: 1,
    colorId: 1,
    language: 'de',
    daysToExam: 24,
    daysSinceUse: 0,
    ratings: '2212-01221--',
    consumers: 3,
    notes: [
      'kurvendiskussion',
      'ableitungsregeln',
      {
        name: 'Was oft drankommt',
        elements: ['<p>Extrempunkte, Wendetangenten und <a href="https://example.org/abitur">alte Prüfungen</a>.</p>'],
        author: 'lea',
      },
    ],
  },
  {
    id: 20,
    name: 'Biologie: Zelle, Genetik, Ökologie',
    // Of all kinds: a co-author's, linked, hidden, tagged by others, with two right answers, with three hints
    cards: 'biologie',
    links: [190_005],
    owner: 'mia',
    subject: 2,
    colorId: 2,
    language: 'de',
    daysToExam: 31,
    daysSinceUse: 1,
    ratings: '2102-1-2102-1-2102-1-3',
    members: ['lea', 'jonas'],
    consumers: 4,
    notes: ['fotosynthese'],
    documents: ['biologie'],
  },
  {
    id: 30,
    name: 'Englisch: Wortschatz für Essays',
    cards: 'englisch',
    owner: 'mia',
    subject: 5,
    colorId: 0,
    language: 'en',
    daysSinceUse: 2,
    ratings: '22122-',
    spacedRepetition: true,
    notes: [
      'essay',
      {
        name: 'Vokabelliste',
        elements: [
          '<table><tbody><tr><th>Englisch</th><th>Deutsch</th></tr><tr><td>issue</td><td>Problem, Streitfrage</td></tr><tr><td>to address</td><td>ansprechen, angehen</td></tr></tbody></table>',
        ],
        template: 'vocabulary_chart',
      },
    ],
  },
  {
    id: 40,
    name: 'Geschichte nach 1918',
    cards: 'geschichte',
    owner: 'mia',
    subject: 10,
    colorId: 5,
    language: 'de',
    daysSinceUse: 9,
    ratings: '1-0-2---',
    documents: ['geschichte'],
  },
  {
    id: 50,
    name: 'Chemie: Periodensystem der Elemente',
    cards: 'elements',
    owner: 'mia',
    subject: 3,
    colorId: 4,
    language: 'de',
    daysSinceUse: 15,
  },
  { id: 60, name: 'Kunst: Epochen', owner: 'mia', subject: 13, colorId: 3, language: 'de', daysSinceUse: 20 },
  {
    id: 70,
    name: 'Latein 10. Klasse',
    cards: 'latein',
    owner: 'mia',
    subject: 9,
    colorId: 7,
    language: 'de',
    daysSinceUse: 190,
    ratings: '2221',
    archived: true,
  },
  {
    id: 80,
    name: 'Faust I',
    cards: 'faust',
    owner: 'lea',
    contributor: 'mia',
    subject: 6,
    colorId: 6,
    language: 'de',
    daysSinceUse: 4,
    ratings: '21--',
    members: ['mia'],
    consumers: 6,
    documents: ['faust'],
  },
  {
    id: 90,
    name: 'Physik Oberstufe',
    cards: 'physik',
    owner: 'jonas',
    favoriteOf: 'mia',
    subject: 4,
    colorId: 3,
    language: 'de',
    daysSinceUse: 6,
    ratings: '2-10--',
    consumers: 182,
  },
  {
    id: 160,
    name: 'Vocabulaire : Paris et la Provence',
    cards: 'franzoesisch',
    owner: 'mia',
    subject: null,
    colorId: 7,
    language: 'fr',
    daysSinceUse: 3,
    ratings: '2',
    // All of it is learned and rests
    spacedRepetition: true,
    consumers: 5,
    // Others think that it is French, and one takes it for Latin
    record: { subject_suggestions: { 900000: 7, 900001: 7, 900004: 9 } },
  },
  {
    id: 170,
    name: 'Führerschein: Theorie',
    cards: 'fuehrerschein',
    owner: 'mia',
    subject: null,
    colorId: 5,
    language: 'de',
    daysSinceUse: 8,
    ratings: '21-',
  },
  {
    id: 180,
    name: 'Referat: Sicher im Netz',
    links: [200_001, 200_003, 200_004],
    owner: 'mia',
    subject: 18,
    colorId: 1,
    language: 'de',
    daysSinceUse: 11,
  },
  {
    id: 190,
    name: 'Erste Hilfe',
    cards: 'erstehilfe',
    owner: 'lea',
    favoriteOf: 'mia',
    subject: null,
    colorId: 0,
    language: 'de',
    daysSinceUse: 7,
    consumers: 38,
    // Whoever is a pupil in Germany may suggest a subject
    record: { target_groups: [2], creator_country_id: 227 },
  },
  {
    id: 200,
    name: 'Informatik: Angriff und Abwehr',
    // One card tries to run code in the app
    cards: 'netz',
    owner: 'jonas',
    subject: 18,
    colorId: 1,
    language: 'de',
    daysSinceUse: 30,
    consumers: 21,
  },
  { id: 210, name: 'Jazz seit 1950', owner: 'jonas', subject: 15, colorId: 7, language: 'de', daysSinceUse: 40 },
  {
    id: 220,
    name: 'Aufgaben zu Funktionen',
    owner: 'quillora',
    subject: 1,
    colorId: 1,
    language: 'de',
    daysSinceUse: 12,
    consumers: 3100,
    notes: ['nullstellen', 'tangenten'],
    exercises: 65,
  },
  {
    id: 110,
    name: 'Statistics for Psychology',
    cards: 'statistics',
    owner: 'oliver',
    subject: 109,
    colorId: 1,
    language: 'en',
    daysToExam: 17,
    daysSinceUse: 0,
    ratings: '221-012-',
    consumers: 8,
    notes: ['choosing-a-test'],
    documents: ['methods'],
  },
  {
    id: 120,
    name: 'Cognitive Psychology',
    cards: 'cognition',
    owner: 'oliver',
    subject: 101,
    colorId: 3,
    language: 'en',
    daysToExam: 26,
    daysSinceUse: 1,
    ratings: '2212-',
    spacedRepetition: true,
    members: ['jonas'],
    consumers: 5,
    documents: ['cognition'],
  },
  {
    id: 130,
    name: 'Brain and Behaviour',
    cards: 'neuroscience',
    owner: 'oliver',
    subject: 101,
    colorId: 2,
    language: 'en',
    daysSinceUse: 3,
    ratings: '1-20--',
  },
  {
    id: 140,
    name: 'Research Methods, year 1',
    cards: 'methods',
    owner: 'oliver',
    subject: 101,
    colorId: 7,
    language: 'en',
    daysSinceUse: 220,
    ratings: '222',
    archived: true,
  },
  {
    id: 150,
    name: 'Microeconomics',
    cards: 'economics',
    owner: 'jonas',
    favoriteOf: 'oliver',
    subject: 104,
    colorId: 5,
    language: 'en',
    daysSinceUse: 5,
    ratings: '2-1-',
    consumers: 96,
  },
  ...ORIGINALS.map(([name, cards, subject, language, favoriteOf], i) => ({
    id: 500 + i * 10,
    name,
    cards,
    owner: 'quillora' as const,
    favoriteOf,
    subject,
    colorId: i % 8,
    language,
    daysSinceUse: 12,
    consumers: 9400 - i * 610,
  })),
];
