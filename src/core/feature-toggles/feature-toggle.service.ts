/*
 * Declares the app's flags with their defaults; the base class does the reading, overriding and
 * storing.
 */
import { Injectable } from '@angular/core';
import { FeatureToggleBaseService } from './feature-toggle-base.service';

export const FeatureToggle = {
  /** The new form that creates a studyset. */
  IS_REDESIGN: 'isRedesign',
} as const;
/**
 * The union of the flags' values, so a new entry above also demands a default in the constructor.
 */
export type FeatureToggle = (typeof FeatureToggle)[keyof typeof FeatureToggle];

@Injectable({ providedIn: 'root' })
export class FeatureToggleService extends FeatureToggleBaseService<FeatureToggle> {
  constructor() {
    super({ [FeatureToggle.IS_REDESIGN]: false });
  }
}
