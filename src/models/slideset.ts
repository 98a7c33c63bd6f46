/** A document in a studyset. */
export interface Slideset {
  readonly id: number;
  /** Every studyset that holds it. */
  readonly studysetIds: readonly number[];
}
