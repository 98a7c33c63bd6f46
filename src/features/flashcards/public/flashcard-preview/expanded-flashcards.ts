import { Injectable } from '@angular/core';

/** Which cards of a long list are opened up, by id. Provided by the list, since its cards come and go with scrolling. */
@Injectable()
export class ExpandedFlashcards extends Set<number> {
  constructor() {
    super();
  }
}
