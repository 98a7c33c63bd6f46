import { Injectable, signal } from '@angular/core';
import { Studyset } from '@/models/studyset';

/** Knows the studyset whose subject is being chosen in the library. The list of subjects tells analytics about it. */
@Injectable({ providedIn: 'root' })
export class TaggedStudysetService {
  readonly currentStudyset = signal<Studyset | undefined>(undefined);
}
