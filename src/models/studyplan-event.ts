/** A dated entry of the study plan. */
export interface StudyplanEvent {
  readonly id: number;
}
