/** A note in a studyset. */
export interface Summary {
  readonly id: number;
}
