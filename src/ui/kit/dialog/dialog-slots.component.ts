import { Component, Directive, ViewEncapsulation, inject, input } from '@angular/core';
import { DialogRef } from './dialog-ref';

/** The container of the dialog refers to these ids. */
function idInDialog(slot: string): string | undefined {
  const dialogRef = inject(DialogRef, { optional: true });
  return dialogRef ? `${dialogRef.config.id}-${slot}` : undefined;
}

@Component({
  selector: '[ui-dialog-image]',
  template: '<ng-content />',
  styles: `
    :host {
      max-height: 90px;
      margin-bottom: var(--spacer-xl);
    }
  `,
})
export class DialogImageComponent {}

/** Also names the dialog for screen readers. */
@Component({
  selector: '[ui-dialog-title]',
  template: '<ng-content />',
  styles: `
    :host {
      margin-bottom: var(--spacer-sm);
      color: var(--clr-text-default);
      font-size: var(--font-size-xl);
      font-weight: var(--font-weight-bold);
      text-align: center;
      overflow-wrap: anywhere;
    }
  `,
  host: { '[attr.id]': 'id' },
})
export class DialogTitleComponent {
  protected readonly id = idInDialog('title');
}

/** Also describes the dialog for screen readers. */
@Component({
  selector: '[ui-dialog-subtitle]',
  template: '<ng-content />',
  styles: `
    :host {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
      font-weight: var(--font-weight-normal);
      text-align: center;
      text-wrap: pretty;
    }
  `,
  host: { '[attr.id]': 'id' },
})
export class DialogSubtitleComponent {
  protected readonly id = idInDialog('subtitle');
}

/** Its children share the row in equal parts; one whose longest word does not fit gets a row of its own. */
@Component({
  selector: '[ui-dialog-actions]',
  template: '<ng-content />',
  styles: `
    [ui-dialog-actions] {
      /* All buttons of dialogs are equally high */
      --control-height-lg: var(--control-height-md);
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--spacer-sm);
      margin-top: var(--spacer-xl);
    }
    [ui-dialog-actions] > * {
      flex: 1 1 0;
      min-height: var(--control-height-md);
      min-width: min-content;
      padding-inline: var(--spacer-md);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DialogActionsComponent {}

/** A tap closes the dialog around it, with the directive's value as result. */
@Directive({ selector: '[uiDialogClose]', host: { '(click)': 'dialogRef?.doClose(uiDialogClose())' } })
export class DialogCloseDirective {
  readonly uiDialogClose = input<unknown>();

  protected readonly dialogRef = inject(DialogRef, { optional: true });
}
