import { FeedbackState } from '@/models/feedback-state';
import { Exercise } from '@/models/exercise';
import { ExercisesActions, exercisesFeature } from './exercises.slice';

const { GOOD, BAD, UNRATED } = FeedbackState;
const exercise = (id: number, state: FeedbackState) =>
  Exercise.fromJson({ id, state, hints: [], solutions: [], textbooks: [], textbook_exercise_images: [] });
const studysetId = 1;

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

it.each([
  ['comes twice', [1, 2, 2], 60],
  ['belongs to the list before it started anew', [1, 2, 1, 3], 30],
  ['overlaps with the one before', [1, 1.5], 45],
])('no exercise is repeated or left out when a page %s', (_, pages, count) => {
  const state = pages
    .map((page) => {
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

it('gives the images of an exercise their addresses, and a placeholder to those that are unknown', () => {
  const { question } = Exercise.fromJson({
    question: '<img localid="7"><img class="x" localid="8"/><img LOCALID="7">',
    hints: [],
    solutions: [{}],
    textbooks: [],
    textbook_exercise_images: [{ id: 1, localID: 7, presigned_url: '/7.png' }],
  });
  expect(question).toBe(
    '<img localid="7" src="/7.png">' +
      '<img class="x" localid="8" src="assets/icons/image_placeholder.svg" style="width:30%"/><img LOCALID="7">',
  );
});
