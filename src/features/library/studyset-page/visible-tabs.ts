/*
 * Works out which tabs a studyset page offers and provides them to the route. The resolver takes
 * one studyset from the store and completes, so its result reflects the moment of navigation and
 * does not follow later changes.
 */
import { inject } from '@angular/core';
import { ResolveFn } from '@angular/router';
import { first, map } from 'rxjs';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Studyset } from '@/models/studyset';
import { StudysetDetailTab, getSummaryDetailTab } from '@/models/studyset-detail-tab';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { studysetIdOf } from './studyset-detail.guard';

/** In the order in which the page falls back to them, which is not that of the tab bar. */
export function getVisibleStudysetDetailTabs(studyset: Studyset): readonly StudysetDetailTab[] {
  // Order matters to the callers. Someone else's studyset with 5 flashcards and 1 slideset gives
  // documents, flashcards, then the overview.
  const isOwn = isOwnStudyset(studyset);
  const { exerciseCount, slidesetCount, flashcardCount, summaryCount } = studyset;
  const tabs: StudysetDetailTab[] = exerciseCount > 0 ? [StudysetDetailTab.EXERCISE_OVERVIEW] : [];
  // An owner gets these three without regard to counts, since empty ones are where content gets
  // added.
  if (isOwn)
    tabs.push(
      StudysetDetailTab.FLASHCARD_OVERVIEW,
      StudysetDetailTab.DOCUMENT_OVERVIEW,
      StudysetDetailTab.NOTES_OVERVIEW,
    );
  else {
    if (slidesetCount > 0) tabs.push(StudysetDetailTab.DOCUMENT_OVERVIEW);
    if (flashcardCount > 0) tabs.push(StudysetDetailTab.FLASHCARD_OVERVIEW);
    if (summaryCount > 0) tabs.push(getSummaryDetailTab(studyset));
  }
  // With a single tab the overview would only repeat it, and with none there is nothing to sum up.
  return tabs.length > 1 ? [...tabs, StudysetDetailTab.ALL_CONTENT_OVERVIEW] : tabs;
}

/** The guard has put the studyset into the store. */
export const visibleTabsResolver: ResolveFn<readonly StudysetDetailTab[]> = (route) =>
  inject(StudysetsStoreFacade).studysetById(studysetIdOf(route)).pipe(first(), map(getVisibleStudysetDetailTabs));
