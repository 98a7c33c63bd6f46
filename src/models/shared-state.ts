/** Who else sees a flashcard. */
export const SharedState = {
  PRIVATE: 0,
  /** The members of the studyset's study group. */
  STUDYGROUP: 1,
  PUBLIC: 2,
} as const;
export type SharedState = (typeof SharedState)[keyof typeof SharedState];

/** What analytics call them. */
export const SharedStateTrackingNames: Readonly<Record<SharedState, string>> = {
  [SharedState.PRIVATE]: 'private',
  [SharedState.STUDYGROUP]: 'collaborators',
  [SharedState.PUBLIC]: 'public',
};
