/*
 * Turns the JSON of a synchronisation answer into models. `readStudysetAnswer` reads the
 * studyset's own node and then each subtopic's through `readContent`, and gathers images and
 * warnings of them all in shared lists. An error in the studyset's own node ends the reading,
 * while one in a subtopic is noted and the others go on.
 */
import { Json, isList, readList } from '@/core/util/key-mapping';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImage } from '@/models/flashcard-image';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import type { StudysetContent } from '@/data/device/studyset-content.service';

/** What the server sends back of a studyset: the studyset alone when it was only told of changes. */
export interface StudysetAnswer {
  readonly studyset: Studyset;
  readonly isDataPending: boolean;
  /** Of the studyset itself, then of its subtopics. */
  readonly contents: readonly StudysetContent[];
  readonly images: readonly FlashcardImage[];
  readonly deletedSubtopicIds: readonly number[];
  /** Of subtopics that could not be read. The others are there. */
  readonly errors: readonly unknown[];
  /** For the makers: what the server should not send. */
  readonly warnings: readonly string[];
}

export function readStudysetAnswer(json: Json, { hasContent }: { readonly hasContent: boolean }): StudysetAnswer {
  const studyset = Studyset.fromJson(json['studyset_data'] as Json);
  const images: FlashcardImage[] = [];
  const errors: unknown[] = [];
  const warnings: string[] = [];
  // Holds the very arrays that are filled below, so the copies made by spreading carry the
  // finished lists.
  const answer = { studyset, isDataPending: !!json['data_pending'], images, errors, warnings };
  // Nothing below is touched in this case, so the answer may come without `created`, `updated` and
  // `deleted`.
  if (!hasContent) return { ...answer, contents: [], deletedSubtopicIds: [] };

  const readNode = (node: Json): StudysetContent => {
    // Throws before anything is pushed, so a subtopic that cannot be read leaves no images or
    // warnings behind.
    const { content, images: own, warnings: found } = readContent(node);
    images.push(...own);
    warnings.push(...found);
    return content;
  };
  // Outside the `try`, and first in the list: `StudysetExchangeService` skips the first entry to
  // get at the subtopics.
  const contents = [readNode(json)];
  for (const node of listsOf(json, 'subtopics')) {
    try {
      contents.push(readNode(node));
    } catch (error) {
      errors.push(error);
    }
  }
  return { ...answer, contents, deletedSubtopicIds: (json['deleted'] as Json)['subtopic_ids'] as number[] };
}

function readContent(node: Json) {
  const created = node['created'] as Json;
  const updated = node['updated'] as Json;
  const studyset = Studyset.fromJson(node['studyset_data'] as Json);
  const tags = Tag.listFromJson(created['tags']);
  // The updated one comes last, so `at(-1)` prefers it when there are both.
  const studygroups = [created['studygroup'], updated['studygroup']].filter((group) => !!group);
  // With a `previous_studyset_id` of -4 and a studyset 90, `previousId` is -4; when it is null or
  // absent, it is 90.
  const content: StudysetContent = {
    studyset,
    previousId: (node['previous_studyset_id'] as number | null | undefined) ?? studyset.id,
    flashcards: listsOf(node, 'flashcards').map(Flashcard.fromJson),
    flashcardSkeletons: listsOf(node, 'flashcard_skeletons').map(FlashcardSkeleton.fromJson),
    deletedFlashcardIds: (node['deleted'] as Json)['flashcard_ids'] as number[],
  };
  const images = readList(created['flashcard_images'], FlashcardImage.fromJson);
  const warnings =
    studygroups.length > 1 ? ['WARNING: there was a new studygroup and an updated one in the sync response'] : [];
  // Tags and a studygroup are kept only for a studyset without a parent. In a subtopic they are
  // dropped and lead to a warning.
  if (!studyset.parentId) {
    const studygroup = studygroups.at(-1) as Json | undefined;
    const own = { tags, studygroup: studygroup && Studygroup.fromJson(studygroup) };
    return { content: { ...content, ...own }, images, warnings };
  }
  if (tags.length) warnings.push(`WARNING: there were tags inside a subtopic (subtopicId ${studyset.id})`);
  if (studygroups.length)
    warnings.push(`WARNING: there was a studygroup inside a subtopic (subtopicId: ${studyset.id})`);
  return { content, images, warnings };
}

/** What is new to the device, then what has changed. */
function listsOf(node: Json, name: string): readonly Json[] {
  // New `[a]` and changed `[b, c]` give `[a, b, c]`. A missing list throws instead of counting as
  // empty, so a gap is not mistaken for no changes.
  return ['created', 'updated'].flatMap((kind) => {
    const list = (node[kind] as Json)[name];
    if (!isList(list)) throw new Error(`The answer lacks "${name}" under "${kind}"`);
    return list as readonly Json[];
  });
}
