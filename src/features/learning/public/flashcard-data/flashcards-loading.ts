export interface FlashcardsLoading {
  readonly loading: boolean;
  readonly loaded: boolean;
  readonly error?: unknown;
  /** From a reset until the cards are being loaded again. */
  readonly reset?: boolean;
}

/** What is known of it inside. */
export interface LoadingState {
  /** The first page as the server chooses it, which is there before the skeletons are. */
  readonly firstBatch?: 'loading' | 'shown' | 'not needed' | 'failed';
  readonly areSkeletonsLoading?: boolean;
  readonly skeletonsLoadedForStudysetId?: number;
  readonly skeletonsError?: unknown;
  readonly hasPage?: boolean;
  readonly pageError?: unknown;
  readonly isReset?: boolean;
}

export function toLoading({
  firstBatch,
  hasPage = false,
  skeletonsError,
  pageError,
  isReset,
}: LoadingState): FlashcardsLoading {
  const error = skeletonsError ?? pageError;
  if (error) return { loading: false, loaded: false, error };
  const loaded = firstBatch === 'shown' || hasPage;
  return { loading: !loaded, loaded, reset: isReset };
}
