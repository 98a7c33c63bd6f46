import { Injectable } from '@angular/core';

/** Offers reminders to those who have just learned. */
@Injectable({ providedIn: 'root' })
export class StudyRemindersService {
  init(): void {
    // Nothing is offered yet
  }
}
