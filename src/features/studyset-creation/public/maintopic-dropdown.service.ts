import { Injectable } from '@angular/core';

/** Opens the subject picker beside the element that asked for it. */
@Injectable({ providedIn: 'root' })
export class MaintopicDropdownService {}
