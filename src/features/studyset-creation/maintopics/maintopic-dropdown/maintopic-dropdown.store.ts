/*
 * Keeps the selection of one open list and publishes every change through `selectedMaintopics$`.
 * It starts with "all subjects" and returns to it when the last subject is removed.
 */
import { Injectable } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC } from '@/models/pseudo-maintopics';

interface MaintopicDropdownState {
  readonly selectedMaintopics: readonly Maintopic[];
}

/** What is selected in an open list of subjects: never nothing. */
@Injectable()
export class MaintopicDropdownStore extends ComponentStore<MaintopicDropdownState> {
  readonly selectedMaintopics$ = this.select(({ selectedMaintopics }) => selectedMaintopics);

  constructor() {
    super({ selectedMaintopics: [ALL_SUBJECTS_MAINTOPIC] });
  }

  /**
   * Stores the list as it is, without a fallback, so callers must pass at least one subject.
   */
  setSelectedMaintopics(selectedMaintopics: readonly Maintopic[]): void {
    this.setState({ selectedMaintopics });
  }
  /** Subjects take the place of "all subjects" and "only my subjects". */
  appendSelectedMaintopics(maintopics: readonly Maintopic[]): void {
    // Negative ids are dropped first: [-1, 4] plus 7 gives [4, 7]. Duplicates are not filtered, so
    // the caller checks for them.
    this.setState(({ selectedMaintopics }) => ({
      selectedMaintopics: [...selectedMaintopics.filter(({ id }) => id >= 0), ...maintopics],
    }));
  }
  removeMaintopic({ id }: Maintopic): void {
    this.setState(({ selectedMaintopics }) => {
      // Removing 4 from [4, 7] leaves [7]; removing 7 as well brings back "all subjects".
      const left = selectedMaintopics.filter((maintopic) => maintopic.id !== id);
      return { selectedMaintopics: left.length ? left : [ALL_SUBJECTS_MAINTOPIC] };
    });
  }
}
