/*
 * Frames a dialog's content and turns the end of its own CSS animations into the signals that
 * DialogRef waits for. The service creates it, sets its inputs, renders it once and then calls
 * attach. Closing sets the animation state to EXIT, which adds the exit class; when that animation
 * ends, `opened` emits false and DialogRef removes the overlay. The corner button sets the state
 * itself, past DialogRef.doClose, so such a dialog closes without a result.
 */
import {
  Component,
  Injector,
  TemplateRef,
  type Type,
  ViewContainerRef,
  booleanAttribute,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '../button/icon-button.component';
import { DialogDataToken } from './dialog-config';
import { DialogAnimationState, DialogRef } from './dialog-ref';

export interface DialogTemplateContext {
  /** What the dialog was opened with. */
  readonly $implicit: unknown;
  /**
   * The same object that components in the template can inject.
   */
  readonly dialogRef: DialogRef;
}

/** The card that carries what a dialog shows. Made by DialogService. */
@Component({
  selector: 'ui-dialog-container',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    @if (showCloseButton()) {
      <button
        uiIconButton
        class="close-button"
        type="button"
        tabindex="0"
        data-testid="dialog-close-button"
        [attr.aria-label]="'GLOBAL.CLOSE' | translate"
        (click)="animationState.set(DialogAnimationState.EXIT)"
      >
        <i class="app-icon-close" aria-hidden="true"></i>
      </button>
    }
    <div class="dialog-content"><ng-container #content /></div>
  `,
  styleUrl: './dialog-container.component.css',
  host: {
    role: 'dialog',
    tabindex: '-1',
    'aria-modal': 'true',
    'data-cy': 'dialog-container',
    '[attr.aria-labelledby]': 'labelledBy()',
    '[class.with-spacing]': 'hasContainerSpacing()',
    '[class.show-close-button]': 'showCloseButton()',
    '[class.exit]': 'animationState() === DialogAnimationState.EXIT',
    '(animationend)': 'reportOpened($event)',
  },
})
export class DialogContainerComponent {
  readonly showCloseButton = input(true, { transform: booleanAttribute });
  readonly hasContainerSpacing = input(true, { transform: booleanAttribute });
  /** Ids of the elements that name the dialog. */
  readonly labelledBy = input<string>();
  /** True when the dialog has appeared, false when it has disappeared. */
  readonly opened = output<boolean>();

  /**
   * Shared with DialogRef, which sets EXIT from doClose and reads it to ignore later calls.
   */
  readonly animationState = signal<DialogAnimationState>(DialogAnimationState.ENTER);

  /**
   * Templates see only members of the class, so the constant is repeated here.
   */
  protected readonly DialogAnimationState = DialogAnimationState;
  /**
   * Undefined when the dialog was opened without data.
   */
  private readonly data = inject(DialogDataToken);
  private readonly injector = inject(Injector);
  /**
   * Exists only after the first change detection; reading it earlier throws.
   */
  private readonly place = viewChild.required('content', { read: ViewContainerRef });

  /** Shows the dialog's content; a component is returned. */
  attach<Content>(
    content: Type<Content> | TemplateRef<DialogTemplateContext>,
    dialogRef: DialogRef<unknown, Content>,
  ): Content | undefined {
    // A child of the container's injector, so the content finds DialogRef and can still inject the
    // dialog's data.
    const injector = Injector.create({
      parent: this.injector,
      providers: [{ provide: DialogRef, useValue: dialogRef }],
    });
    if (content instanceof TemplateRef) {
      this.place().createEmbeddedView(content, { $implicit: this.data, dialogRef }, { injector });
      return undefined;
    }
    const component = this.place().createComponent(content, { injector });
    // Undefined, texts and numbers are no objects and set nothing; content can still inject them
    // by the token.
    if (this.data instanceof Object) {
      // With { mainText: 'Hi' } this sets the input mainText to "Hi". A key that is present but
      // undefined replaces the input's default. The constructor has already run, so it can't read
      // these values.
      for (const [name, value] of Object.entries(this.data)) component.setInput(name, value);
    }
    return component.instance;
  }

  protected reportOpened({ target, currentTarget }: Event): void {
    // Animations of the content end here too
    if (target === currentTarget) this.opened.emit(this.animationState() === DialogAnimationState.ENTER);
  }
}
