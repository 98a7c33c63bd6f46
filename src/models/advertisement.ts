/** A partner's offer. */
export interface Advertisement {
  readonly id: number;
}
