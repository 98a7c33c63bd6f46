/*
 * Lists actions as buttons and answers with the key of the chosen one by dismissing the modal
 * around it. A tap goes to choose(), which closes at once or asks through CustomDialogService
 * first. The key travels as the data of the dismissal, which ContextMenuService returns to its
 * caller.
 */
import { Component, ElementRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { CustomDialogService } from '../custom-dialog/custom-dialog.service';

/**
 * Keys have to differ within one menu, because the list is tracked by them.
 */
export interface ContextMenuOption<Key = unknown> {
  /** The menu's answer when this action is chosen. */
  readonly key: Key;
  readonly translationKey: string;
  readonly iconClass: string;
  readonly isDestructive?: boolean;
  /** A question that has to be confirmed first. */
  readonly confirmTranslationKey?: string;
  /** The label of the action unless set. */
  readonly confirmButtonTranslationKey?: string;
}

/** The content of a sheet with actions. Open it with ContextMenuService. */
@Component({
  selector: 'app-context-menu',
  imports: [TranslatePipe],
  template: `
    <div class="auto-height-modal-content">
      @for (option of options(); track option.key) {
        <button
          class="list-row"
          type="button"
          [class.text-danger]="option.isDestructive"
          [attr.data-cy]="'context-menu-option-' + option.key"
          (click)="choose(option)"
        >
          <i aria-hidden="true" [class]="option.iconClass"></i>
          {{ option.translationKey | translate }}
        </button>
      }
    </div>
  `,
  host: { class: 'ion-content-scroll-host' },
})
export class ContextMenuComponent {
  readonly options = input<readonly ContextMenuOption[]>([]);

  private readonly customDialogService = inject(CustomDialogService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * An option with a question but no confirm label gets its own translationKey on the confirm
   * button, so the button repeats the action.
   */
  protected async choose(option: ContextMenuOption): Promise<void> {
    const { confirmTranslationKey, confirmButtonTranslationKey, translationKey, isDestructive } = option;
    if (!confirmTranslationKey) return this.close(option);
    return this.customDialogService.showSimpleDialog({
      textTranslationKey: confirmTranslationKey,
      confirmButtonTranslationKey: confirmButtonTranslationKey ?? translationKey,
      isDestructive,
      // The sheet is closed from here only after a yes, so it stays open beneath the question
      // until then.
      confirmHandler: () => this.close(option),
    });
  }

  /**
   * Outside an ion-modal there is nothing to dismiss, and the choice has no effect.
   */
  private async close({ key }: ContextMenuOption): Promise<void> {
    await this.host.nativeElement.closest('ion-modal')?.dismiss(key);
  }
}
