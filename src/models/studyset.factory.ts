/*
 * Builds complete `Studyset` objects from whatever fields the caller has, filling the rest with
 * neutral defaults: empty texts and lists, counts of zero, full permissions and the role of
 * creator. The time of the last use is the one default that is computed, by `localNow` at each
 * call.
 */
import { ContributionGroup, Studyset } from './studyset';

export const StudysetFactory = {
  /** A new studyset of the user's own. */
  create(studyset: Partial<Studyset> = { id: -1 }): Studyset {
    // The argument is spread last, so its fields win over the defaults. Called without an
    // argument, the result has the id -1; an argument that leaves the id out gets undefined, which
    // the cast hides from the type checker.
    return {
      id: undefined as unknown as number,
      name: '',
      colorId: 0,
      shared: false,
      lastUsed: localNow(),
      isFavorite: false,
      breadcrumbs: [],
      archived: false,
      language: 'en',
      flashcardCount: 0,
      flashcardGoodCount: 0,
      flashcardMediumCount: 0,
      flashcardBadCount: 0,
      flashcardUnseenCount: 0,
      flashcardTrashCount: 0,
      flashcardRatingsCounter: 0,
      slidesetCount: 0,
      slidesetOrder: [],
      summaryCount: 0,
      summaryOrder: [],
      exerciseCount: 0,
      subtopicCount: 0,
      creatorId: 0,
      studygroupId: 0,
      isPartnerStudyset: false,
      partner: '',
      partnerLogo: '',
      partnerLogoWhite: '',
      permissions: { modify: true, shareFlashcards: true, shareStudyset: true },
      contributionGroup: ContributionGroup.CREATOR,
      universityName: '',
      universityLogo: '',
      courseOfStudiesName: '',
      stateName: '',
      icon: '',
      consumerCount: 0,
      archivedAt: '',
      created: '',
      level: 0,
      countries: [],
      isSpacedRepetitionStarted: false,
      repetitionCount: 0,
      unlearnedCount: 0,
      learnedCount: 0,
      relearningCount: 0,
      masteredCount: 0,
      maintopicSuggestions: {},
      suggestedMaintopicId: 0,
      creatorCountryId: 0,
      targetGroups: [],
      ...studyset,
    };
  },
};

/** The digits of the local time with the mark of UTC, as the backend keeps the time of the last use. */
function localNow(): string {
  // `toISOString` prints UTC, so the time is shifted first. At 14:00 in UTC+2 the offset is -120,
  // 120 minutes are added, and the text reads 14:00 with a Z.
  const now = new Date();
  now.setMinutes(now.getMinutes() - now.getTimezoneOffset());
  return now.toISOString();
}
