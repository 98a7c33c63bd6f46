/*
 * Turns the flat list of offered subjects into what the selection list shows: the matches of a
 * search, divided into entries that are no subject, the user's own and the others. It keeps no
 * state; the caller passes the list from step to step, filter first, then groups, then sorting.
 * Names are taken in localized form, for searching and for ordering alike. Groups and chosen
 * subjects are matched by object, so the lists must hold the same objects.
 */
import { Injectable, inject } from '@angular/core';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { pluck } from '@/core/util/functions';
import { Maintopic } from '@/models/maintopic';
import { isPseudoMaintopic } from '@/models/pseudo-maintopics';
import { AnalyticsService } from '@/session/analytics.service';
import { MaintopicSelectionLocation } from '../public/studyset-creation.types';

type Maintopics = readonly Maintopic[];

/** Exams of which each has many subjects; these come last, in this order. */
const EXAM_PREFIXES = ['act', 'ap'];

/** Divides a list of subjects into sections, filters and orders them. */
@Injectable({ providedIn: 'root' })
export class MaintopicSelectionUtilService {
  private readonly translationService = inject(TranslationService);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * The order is that of the list, and ids it does not hold drop out: 2, 7 and 99 give subjects 2
   * and 7.
   */
  getUserMaintopics(userMaintopicIds: readonly number[], maintopics: Maintopics): Maintopic[] {
    return maintopics.filter(({ id }) => userMaintopicIds.includes(id));
  }

  /** "Other" is no subject, yet can be one of the user's: then it stands in both groups. */
  getGroupedLists(userMaintopicIds: readonly number[], maintopics: Maintopics) {
    const custom = maintopics.filter(isPseudoMaintopic);
    const user = this.getUserMaintopics(userMaintopicIds, maintopics);
    const other = maintopics.filter((maintopic) => !custom.includes(maintopic) && !user.includes(maintopic));
    return { custom, user, other };
  }

  sortLists(
    userMaintopics: Maintopics,
    otherMaintopics: Maintopics,
    selectedMaintopics: Maintopics,
    { groupSelected = true }: { readonly groupSelected?: boolean } = {},
  ) {
    // Chosen subjects rank before the rest, but only among the others; the user's own are sorted
    // by name alone.
    const rankOf = (maintopic: Maintopic) => (groupSelected && selectedMaintopics.includes(maintopic) ? -1 : 0);
    return {
      user: this.translationService.sortListByLocalizedProperty(userMaintopics, LocalizedPropertyName.NAME),
      other: [...otherMaintopics].sort((a, b) => rankOf(a) - rankOf(b) || this.compareExamsLast(a, b)),
    };
  }

  getFilteredList(searchText: string, maintopics: Maintopics): Maintopic[] {
    const wanted = searchText.trim().toLocaleLowerCase();
    // Matches anywhere in the name, so bio also finds Microbiology. A blank search keeps the whole
    // list.
    return maintopics.filter((maintopic) => this.nameOf(maintopic).toLocaleLowerCase().includes(wanted));
  }

  trackUserMaintopicChange(userMaintopics: Maintopics, location: MaintopicSelectionLocation | undefined): void {
    this.analyticsService.trackEvent({
      action: 'search_filter_my_subjects_change',
      properties: { newSubjectIds: userMaintopics.map(pluck('id')), location },
    });
  }

  private compareExamsLast(a: Maintopic, b: Maintopic): number {
    const [nameA, nameB] = [this.nameOf(a), this.nameOf(b)];
    // Equal ranks give 0, and then the name decides.
    return examRank(nameA) - examRank(nameB) || nameA.localeCompare(nameB);
  }

  private nameOf(maintopic: Maintopic): string {
    return this.translationService.getLocalizedProperty(maintopic, LocalizedPropertyName.NAME);
  }
}

/** -1 for a subject of no such exam. */
function examRank(name: string): number {
  return EXAM_PREFIXES.findIndex((prefix) => name.toLocaleLowerCase().startsWith(prefix));
}
