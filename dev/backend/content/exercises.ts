// Tasks of textbooks with their worked solutions: a few kinds with ever new numbers.

interface Step {
  readonly title: string;
  readonly description: string;
  readonly hints: readonly string[];
}

export interface Exercise {
  readonly kind: string;
  /** HTML, in place of the kind. */
  readonly title?: string;
  readonly question: string;
  readonly hint: string;
  readonly short_answer: string;
  /**
   * Each inner list is one complete way to the answer, with its steps in order; several lists are
   * alternatives, not stages.
   */
  readonly solutions: readonly (readonly Step[])[];
  readonly picture?: string;
}

/**
 * Further arguments become the hints, and without any the list is empty.
 */
const step = (title: string, description: string, ...hints: string[]): Step => ({ title, description, hints });
/** A number with its sign, as it follows another one. */
const plus = (value: number) => (value < 0 ? `- ${-value}` : `+ ${value}`);

/**
 * Each kind starts from a and b and works back to the question, so the answers come out whole. For
 * a = 2 and b = 3 the first asks for the zeros of x^2 - 1x - 6, which are 3 and -2. makeExercise
 * picks by position, so adding or moving a kind changes which task a number gives.
 */
const KINDS: readonly ((a: number, b: number) => Exercise)[] = [
  (a, b) => ({
    kind: 'Nullstellen',
    question: `Bestimme die Nullstellen von \\(f(x) = x^2 ${plus(a - b)}x - ${a * b}\\).`,
    hint: 'Die pq-Formel führt immer zum Ziel.',
    short_answer: `\\(x_1 = ${b}\\) und \\(x_2 = -${a}\\)`,
    solutions: [
      [
        step('Ansatz', `Setze \\(x^2 ${plus(a - b)}x - ${a * b} = 0\\).`),
        step(
          'pq-Formel',
          `\\[x_{1,2} = ${(b - a) / 2} \\pm \\sqrt{${((a - b) / 2) ** 2} + ${a * b}} = ${(b - a) / 2} \\pm ${(a + b) / 2}\\]`,
          `Hier ist \\(p = ${a - b}\\) und \\(q = -${a * b}\\).`,
        ),
        step('Ergebnis', `\\(x_1 = ${b}\\) und \\(x_2 = -${a}\\)`),
      ],
      [
        step(
          'Satz von Vieta',
          `Gesucht sind zwei Zahlen mit dem Produkt \\(-${a * b}\\) und der Summe \\(${b - a}\\).`,
        ),
        step('Ergebnis', `Das sind \\(${b}\\) und \\(-${a}\\).`),
      ],
      [step('Am Graphen ablesen', 'Die Nullstellen liegen dort, wo der Graph die x-Achse schneidet.')],
    ],
    picture: 'parabola',
  }),
  (a, b) => ({
    kind: 'Tangenten',
    question: `Stelle die Gleichung der Tangente an \\(f(x) = ${a}x^2\\) im Punkt \\(P(${b} \\mid ${a * b * b})\\) auf.<span class="creator-comment"> Zahlen prüfen!</span>`,
    hint: 'Die Steigung der Tangente ist der Wert der Ableitung.',
    short_answer: `\\(t(x) = ${2 * a * b}x - ${a * b * b}\\)`,
    solutions: [
      [
        step('Ableiten', `\\(f'(x) = ${2 * a}x\\), also \\(f'(${b}) = ${2 * a * b}\\).`),
        step('Punkt einsetzen', `\\(${a * b * b} = ${2 * a * b} \\cdot ${b} + c\\) gibt \\(c = -${a * b * b}\\).`),
      ],
    ],
  }),
  (a, b) => ({
    kind: 'Integrale',
    title: `Integrale: \\(\\int ${2 * a}x\\,dx\\)`,
    question: `Berechne \\[\\int_0^{${b}} ${2 * a}x\\,dx\\]`,
    hint: `Eine Stammfunktion von \\(${2 * a}x\\) ist \\(${a}x^2\\).`,
    short_answer: `\\(${a * b * b}\\)`,
    solutions: [
      [step('Stammfunktion', `\\[\\left[${a}x^2\\right]_0^{${b}} = ${a} \\cdot ${b}^2 - 0 = ${a * b * b}\\]`)],
    ],
  }),
  (a, b) => ({
    kind: 'Gleichungssysteme',
    question: `Löse das Gleichungssystem \\[\\begin{aligned} x + y &= ${a + b} \\\\ x - y &= ${a - b} \\end{aligned}\\]`,
    hint: 'Addiere die beiden Gleichungen.',
    short_answer: `\\(x = ${a}\\) und \\(y = ${b}\\)`,
    solutions: [
      [
        step('Addieren', `\\(2x = ${2 * a}\\), also \\(x = ${a}\\).`, 'Dabei fällt y weg.'),
        step('Einsetzen', `\\(${a} + y = ${a + b}\\) gibt \\(y = ${b}\\).`),
      ],
    ],
  }),
];

/**
 * Makes one sample of each just to read its name, so kind must not depend on the numbers; what
 * does depend on them belongs in title.
 */
export const EXERCISE_KINDS = KINDS.map((make) => make(2, 3).kind);

/** The task with this number, which counts from 0. */
export const makeExercise = (number: number): Exercise => {
  const make = KINDS[number % KINDS.length] as (typeof KINDS)[number];
  // Keeps a within 2 to 10 and b within 3 to 13. Number 7 takes the last kind with a = 2 + 7 = 9
  // and b = 3 + 35 % 11 = 5, so x + y = 14 and x - y = 4. With four kinds, the tasks repeat after
  // 4 × 9 × 11 = 396 numbers.
  return make(2 + (number % 9), 3 + ((number * 5) % 11));
};
