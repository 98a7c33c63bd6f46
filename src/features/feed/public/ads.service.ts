import { Injectable, forwardRef } from '@angular/core';

/** Partners' offers and what the user does with them. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => AdsService) })
export abstract class AdsBaseService {}

@Injectable({ providedIn: 'root' })
export class AdsService extends AdsBaseService {}
