/*
 * Flattens a studyset into one record for analytics, under partly different names: `id` becomes
 * `courseSubjectId`, for example.
 */
import { Studyset } from './studyset';

/** What analytics get to know of a studyset. */
export function getStudysetEventProperties(studyset: Studyset | null | undefined): Readonly<Record<string, unknown>> {
  // Without a studyset the record is empty, so callers can spread it unchecked.
  if (!studyset) return {};
  const { flashcardCount, slidesetCount, summaryCount, subtopicCount } = studyset;
  const { contributionGroup, isFavorite, shared, language, creatorId } = studyset;
  // A missing parent id counts as 0, which makes `isSubtopic` false.
  return {
    isSubtopic: (studyset.parentId ?? 0) > 0,
    isPartnerSubject: studyset.isPartnerStudyset,
    flashcardCount,
    slidesetCount,
    summaryCount,
    subjectName: studyset.name,
    courseSubjectId: studyset.id,
    subjectMaintopicId: studyset.maintopicId,
    subtopicCount,
    contributionGroup,
    isFavorite,
    shared,
    language,
    creatorId,
  };
}
