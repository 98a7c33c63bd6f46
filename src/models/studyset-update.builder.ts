/*
 * Collects changes of a studyset through chained setters that write to a request body, a local
 * instance or both. Name, colour, flags and orders go to both, counts and the contribution group
 * to the instance only, and language, level and countries to the body only. Fields that can be
 * cleared are written in two steps, because the body and the instance express "none" differently.
 */
import { ModelUpdateBuilder } from '@/core/util/model-update-builder';
import { ContributionGroup, Studyset, StudysetKeyMapping } from './studyset';
import { toStudysetCountries } from './studyset-countries';

/** Changes of one studyset. Counts only change on this side: the backend keeps its own. */
export class StudysetUpdateBuilder extends ModelUpdateBuilder<Studyset> {
  constructor(studyset: Studyset) {
    super(StudysetKeyMapping, studyset, ({ id }) => id);
  }

  get studyset(): Studyset {
    return this.instance as Studyset;
  }
  get studysetId(): number {
    return this.studyset.id;
  }
  /**
   * A type assertion without a run-time check, so callers must know that there is an update.
   */
  get partialUpdate() {
    return this.update as NonNullable<typeof this.update>;
  }

  name(name: string): this {
    return this.setKeyInBodyAndInstance('name', name);
  }
  colorId(colorId: number): this {
    return this.setKeyInBodyAndInstance('colorId', colorId);
  }
  shared(shared: boolean): this {
    return this.setKeyInBodyAndInstance('shared', shared);
  }
  /** Without a date the studyset has no exam any more. */
  examDate(examDate: string | undefined): this {
    // The body gets null because JSON leaves out undefined keys, and the removal would then not be
    // sent at all.
    return this.setInBody('examDate', examDate || null).setInInstance('examDate', examDate);
  }
  /** Null takes the subject away, as in the next two. */
  maintopicId(maintopicId: number | null): this {
    // `??` replaces only null, so an id of 0 would reach the instance unchanged.
    return this.setInBody('maintopicId', maintopicId).setInInstance('maintopicId', maintopicId ?? undefined);
  }
  /**
   * An id of 12 is 12 on both sides, but null is sent as null and stored as 0 in the instance.
   */
  suggestedMaintopic(maintopicId: number | null): this {
    return this.setInBody('suggestedMaintopicId', maintopicId).setInInstance('suggestedMaintopicId', maintopicId ?? 0);
  }
  /**
   * Null is sent as null, while the instance gets an empty object, so that its readers can look up
   * keys without a null check.
   */
  maintopicSuggestions(suggestions: Studyset['maintopicSuggestions'] | null): this {
    return this.setInBody('maintopicSuggestions', suggestions).setInInstance('maintopicSuggestions', suggestions ?? {});
  }
  archived(archived: boolean): this {
    return this.setKeyInBodyAndInstance('archived', archived);
  }
  isFavorite(isFavorite: boolean): this {
    return this.setKeyInBodyAndInstance('isFavorite', isFavorite);
  }
  /**
   * `showReviewBadge` reads this flag: while it is false, no badge appears, however many
   * repetitions are due.
   */
  spacedRepetition(isStarted: boolean): this {
    return this.setKeyInBodyAndInstance('isSpacedRepetitionStarted', isStarted);
  }
  /**
   * Expects the complete list in its new order, not just the ids that moved.
   */
  slidesetOrder(slidesetIds: readonly number[]): this {
    return this.setKeyInBodyAndInstance('slidesetOrder', slidesetIds);
  }
  summaryOrder(summaryIds: readonly number[]): this {
    return this.setKeyInBodyAndInstance('summaryOrder', summaryIds);
  }

  /**
   * This and the following counts take the new total, not a difference. None is derived from
   * another: when a card joins 12 others, the caller passes 13 to `flashcardCount` and adjusts the
   * rating counts itself.
   */
  flashcardRatingsCounter(count: number): this {
    return this.setInInstance('flashcardRatingsCounter', count);
  }
  subtopicCount(count: number): this {
    return this.setInInstance('subtopicCount', count);
  }
  flashcardCount(count: number): this {
    return this.setInInstance('flashcardCount', count);
  }
  unlearnedCount(count: number): this {
    return this.setInInstance('unlearnedCount', count);
  }
  flashcardGoodCount(count: number): this {
    return this.setInInstance('flashcardGoodCount', count);
  }
  flashcardMediumCount(count: number): this {
    return this.setInInstance('flashcardMediumCount', count);
  }
  flashcardBadCount(count: number): this {
    return this.setInInstance('flashcardBadCount', count);
  }
  flashcardTrashCount(count: number): this {
    return this.setInInstance('flashcardTrashCount', count);
  }
  flashcardUnseenCount(count: number): this {
    return this.setInInstance('flashcardUnseenCount', count);
  }
  slidesetCount(count: number): this {
    return this.setInInstance('slidesetCount', count);
  }
  summaryCount(count: number): this {
    return this.setInInstance('summaryCount', count);
  }
  /**
   * Decides what tests such as `isOwnStudyset` and `isFavoriteStudyset` answer for the changed
   * instance.
   */
  contributionGroup(contributionGroup: ContributionGroup): this {
    return this.setInInstance('contributionGroup', contributionGroup);
  }

  // What follows comes back with the backend's answer.

  language(language: string): this {
    return this.setInBody('language', language);
  }
  level(level: number): this {
    return this.setInBody('level', level);
  }
  /**
   * School type and class levels are attached only to ids among the German-speaking countries; for
   * other countries these arguments have no effect. An empty list of ids gives an empty list,
   * whatever else is passed.
   */
  countries(countryIds: readonly number[], schoolTypeId?: number, classLevels?: readonly number[]): this {
    return this.setInBody('countries', toStudysetCountries(countryIds, schoolTypeId, classLevels));
  }
}
