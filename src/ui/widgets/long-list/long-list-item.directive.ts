import { Directive, TemplateRef, inject } from '@angular/core';

export interface LongListItemContext {
  /** The id of the item. */
  readonly $implicit: number;
  /** Its place in the list, from 0. */
  readonly index: number;
}

/** What stands for each item of an `app-long-list`. */
@Directive({ selector: '[appLongListItem]' })
export class LongListItemDirective {
  readonly template = inject<TemplateRef<LongListItemContext>>(TemplateRef);

  static ngTemplateContextGuard(_: LongListItemDirective, context: unknown): context is LongListItemContext {
    return !!context;
  }
}
