/*
 * Drives the reducer with actions and checks what the selectors make of the state: the neighbours
 * of an exercise, the list built from loaded pages and the page to load next. Each run starts from
 * undefined, which gives the reducer's initial state. The last test needs no store and checks how
 * the images in a question get their sources.
 */
import { FeedbackState } from '@/models/feedback-state';
import { Exercise } from '@/models/exercise';
import { ExercisesActions, exercisesFeature } from './exercises.slice';

const { GOOD, BAD, UNRATED } = FeedbackState;
const exercise = (id: number, state: FeedbackState) =>
  Exercise.fromJson({ id, state, hints: [], solutions: [], textbooks: [], textbook_exercise_images: [] });
const studysetId = 1;

// Exercises 10 and 12 are rated GOOD and so hidden. That leaves 11 with nothing before it and 13
// after it. The hidden 10 still has its place in the order and finds 11, while the unknown 99 has
// no neighbours.
it.each([
  [11, undefined, 13],
  [10, undefined, 11],
  [99, undefined, undefined],
])(
  'beside exercise %i stand %s and %s when those known well are hidden',
  (exerciseId, previousExerciseId, nextExerciseId) => {
    const results = [exercise(10, GOOD), exercise(11, BAD), exercise(12, GOOD), exercise(13, UNRATED)];
    const state = [
      ExercisesActions.setFilterForStudyset({
        studysetId,
        filter: { feedbackStateFilter: { [BAD]: true, [UNRATED]: true, [GOOD]: false } },
      }),
      ExercisesActions.setExercisesForStudyset({ studysetId, exerciseChunk: { results, totalCount: 4, page: 1 } }),
      ExercisesActions.setCurrentExerciseId({ exerciseId }),
    ].reduce(exercisesFeature.reducer, undefined as never);
    expect(exercisesFeature.selectNeighborIds({ studysetId })({ exercises: state })).toEqual(
      nextExerciseId || previousExerciseId ? { previousExerciseId, nextExerciseId } : {},
    );
  },
);

// In the second case page 1 starts the list anew, so the page 3 after it would leave a gap and is
// not taken: 30 exercises stay.
it.each([
  ['comes twice', [1, 2, 2], 60],
  ['belongs to the list before it started anew', [1, 2, 1, 3], 30],
  ['overlaps with the one before', [1, 1.5], 45],
])('no exercise is repeated or left out when a page %s', (_, pages, count) => {
  const state = pages
    .map((page) => {
      // Page n holds the 30 ids from 30n on, so page 1.5 starts at 45, comes in as page 2 and
      // shares 45 to 59 with page 1.
      const results = Array.from({ length: 30 }, (__, i) => exercise(30 * page + i, UNRATED));
      return ExercisesActions.setExercisesForStudyset({
        studysetId,
        exerciseChunk: { results, totalCount: 90, page: Math.ceil(page) },
      });
    })
    .reduce(exercisesFeature.reducer, undefined as never);
  const ids = exercisesFeature
    .selectExercises({ studysetId })({ exercises: state })
    .map(({ id }) => id);
  expect(ids).toEqual(Array.from({ length: count }, (__, i) => 30 + i));
});

// Rated exercises drop out of the server's list and the rest move up. With 7 rated, the server's
// second page starts at 38 instead of 31, so simply asking for page 2 after page 1 would miss 31
// to 37.
it.each([1, 7, 30])(
  'all come one after the other although %i of each page leave the filter by being rated',
  (rated) => {
    const server = new Map(Array.from({ length: 100 }, (_, id) => [id + 1, UNRATED as FeedbackState]));
    const feedbackStateFilter = { [BAD]: true, [GOOD]: false, [UNRATED]: true };
    let state = exercisesFeature.reducer(
      undefined,
      ExercisesActions.setFilterForStudyset({ studysetId, filter: { feedbackStateFilter } }),
    );
    const selectNextPage = exercisesFeature.selectNextPage({ studysetId });
    for (let page; (page = selectNextPage({ exercises: state }));) {
      const listed = [...server].filter(([, rating]) => rating !== GOOD);
      const results = listed.slice(30 * (page - 1), 30 * page).map(([id, rating]) => exercise(id, rating));
      const exerciseChunk = { results, totalCount: listed.length, page };
      state = exercisesFeature.reducer(state, ExercisesActions.setExercisesForStudyset({ studysetId, exerciseChunk }));
      for (const { id } of results.slice(-rated)) {
        server.set(id, GOOD);
        const update = { id, changes: { state: GOOD } };
        state = exercisesFeature.reducer(state, ExercisesActions.updateExercise({ update }));
      }
    }
    const ids = exercisesFeature
      .selectExercises({ studysetId })({ exercises: state })
      .map(({ id }) => id);
    // Exercises that were rated GOOD after loading stay in the list, so the 100 ids are expected
    // in full and in order.
    expect(ids).toEqual([...server.keys()]);
  },
);

it('gives the images of an exercise their addresses, and a placeholder to those that are unknown', () => {
  const { question } = Exercise.fromJson({
    question: '<img localid="7"><img class="x" localid="8"/><img LOCALID="7">',
    hints: [],
    solutions: [{}],
    textbooks: [],
    textbook_exercise_images: [{ id: 1, localID: 7, presigned_url: '/7.png' }],
  });
  // Image 7 has an address and 8 has none. The third tag stays as it was, since its attribute is
  // written in capitals.
  expect(question).toBe(
    '<img localid="7" src="/7.png">' +
      '<img class="x" localid="8" src="assets/icons/image_placeholder.svg" style="width:30%"/><img LOCALID="7">',
  );
});
