import type { Type } from '@angular/core';

/** A part of the kit page, with an address of its own: /kit/ and its name. */
export interface KitSection {
  readonly name: string;
  readonly examples: readonly Type<unknown>[];
}
