import { Injectable } from '@angular/core';

/** Partners' offers and what the user does with them. */
export abstract class AdsBaseService {}

@Injectable({ providedIn: 'root' })
export class AdsService extends AdsBaseService {}
