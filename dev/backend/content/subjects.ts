// School subjects and fields of study: id, colour, icon, then the name in en, de, fr, es, it, pt and tr.

const SCHOOL = `
1  1 mathematics        Mathematics|Mathematik|Mathématiques|Matemáticas|Matematica|Matemática|Matematik
2  2 biology            Biology|Biologie|Biologie|Biología|Biologia|Biologia|Biyoloji
3  5 chemistry          Chemistry|Chemie|Chimie|Química|Chimica|Química|Kimya
4  3 physics            Physics|Physik|Physique|Física|Fisica|Física|Fizik
5  0 english            English|Englisch|Anglais|Inglés|Inglese|Inglês|İngilizce
6  4 german             German|Deutsch|Allemand|Alemán|Tedesco|Alemão|Almanca
7  7 french             French|Französisch|Français|Francés|Francese|Francês|Fransızca
8  5 spanish            Spanish|Spanisch|Espagnol|Español|Spagnolo|Espanhol|İspanyolca
9  6 latin              Latin|Latein|Latin|Latín|Latino|Latim|Latince
10 0 history            History|Geschichte|Histoire|Historia|Storia|História|Tarih
11 6 geography          Geography|Geografie|Géographie|Geografía|Geografia|Geografia|Coğrafya
12 1 politics           Politics|Politik|Politique|Política|Politica|Política|Siyaset
13 3 art                Art|Kunst|Arts plastiques|Arte|Arte|Artes|Görsel sanatlar
15 7 music              Music|Musik|Musique|Música|Musica|Música|Müzik
16 4 philosophy         Philosophy|Philosophie|Philosophie|Filosofía|Filosofia|Filosofia|Felsefe
17 2 religion           Religious studies|Religion|Religion|Religión|Religione|Religião|Din bilgisi
18 1 computer-science   Computer science|Informatik|Informatique|Informática|Informatica|Informática|Bilgisayar bilimi
19 5 sports             Physical education|Sport|Sport|Deporte|Educazione fisica|Educação física|Beden eğitimi
20 0 economics          Economics|Wirtschaft|Économie|Economía|Economia|Economia|Ekonomi`;

/**
 * Ids begin at 101, clear of the school subjects, even where a name such as "Economics" occurs in
 * both tables. The icon is chosen separately from the name: statistics uses that of mathematics.
 */
const UNIVERSITY = `
101 3 psychology        Psychology|Psychologie|Psychologie|Psicología|Psicologia|Psicologia|Psikoloji
102 0 medicine          Medicine|Medizin|Médecine|Medicina|Medicina|Medicina|Tıp
103 4 law               Law|Rechtswissenschaft|Droit|Derecho|Giurisprudenza|Direito|Hukuk
104 5 economics         Economics|Volkswirtschaft|Économie|Economía|Economia|Economia|İktisat
105 1 engineering       Engineering|Ingenieurwesen|Ingénierie|Ingeniería|Ingegneria|Engenharia|Mühendislik
106 2 biology           Life sciences|Biowissenschaften|Sciences de la vie|Ciencias de la vida|Scienze della vita|Ciências da vida|Yaşam bilimleri
107 6 computer-science  Computer science|Informatik|Informatique|Informática|Informatica|Informática|Bilgisayar mühendisliği
108 7 literature        Literature|Literaturwissenschaft|Littérature|Literatura|Letteratura|Literatura|Edebiyat
109 1 mathematics       Statistics|Statistik|Statistique|Estadística|Statistica|Estatística|İstatistik`;

/**
 * These rows have a single name, which parse uses for all seven languages. The ids matter: those
 * below 210 belong to the first exam, and from 210 on each id stands for an exam of its own.
 */
const EXAM = `
201 2 biology           AP Biology
202 1 mathematics       AP Calculus
203 0 history           AP U.S. History
204 3 psychology        AP Psychology
210 5 exam              SAT preparation
211 3 degree            A-Level preparation
212 2 exam              GCSE preparation`;

/**
 * The order has to be that of the names in the tables, because parse pairs them by position.
 */
const LANGUAGES = ['en', 'de', 'fr', 'es', 'it', 'pt', 'tr'];

/**
 * Turns a table into records, one for each line. What differs between the tables comes from extra,
 * which receives the id as a number and whose fields are spread in last.
 */
function parse(table: string, extra: (id: number) => { exam: number | null; default: boolean; category: number }) {
  // The tables begin with a line break, and without the trim that empty first line would become a
  // record with the id NaN.
  return table
    .trim()
    .split('\n')
    .map((line) => {
      // The colour is one digit with exactly one space after it, while the other columns may be
      // padded freely. A line that does not fit raises no error but yields the id NaN and empty
      // names. A language without a name of its own gets the whole text, bars included, so a row
      // needs either one name or all seven.
      const [, id, colorId, icon, names = ''] = /^(\d+)\s+(\d) (\S+)\s+(.+)$/.exec(line) ?? [];
      const byLanguage = names.split('|');
      return {
        id: Number(id),
        name_localized: Object.fromEntries(LANGUAGES.map((language, i) => [language, byLanguage[i] ?? names])),
        colorId: Number(colorId),
        icon_name: icon === 'exam' || icon === 'degree' ? `app-icon-${icon}` : `app-icon-subject-${icon}`,
        ...extra(Number(id)),
      };
    });
}

/**
 * Ids 1 to 5, mathematics to English, are the defaults. School subjects have category 1 and belong
 * to no exam.
 */
export const schoolSubjects = parse(SCHOOL, (id) => ({ exam: null, default: id <= 5, category: 1 }));
/**
 * No field of study is a default, so the id is not looked at here.
 */
export const studyFields = parse(UNIVERSITY, () => ({ exam: null, default: false, category: 2 }));
/** The first exam has several subjects, each other exam one. */
export const examSubjects = parse(EXAM, (id) => ({ exam: id < 210 ? 1 : id - 208, default: false, category: 3 }));
