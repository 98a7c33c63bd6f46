/*
 * Shows a heart and switches a textbook's favorite state on the server. A tap leads to
 * changeFavorite(), in the favorites list only after a confirmation. The heart is not changed by
 * the tap itself: it follows the notifications of the service, which reach the other buttons of
 * the same textbook as well.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { TextbooksService } from '@/data/api/textbooks/textbooks.service';
import { Textbook } from '@/models/textbook';
import { FavoriteIconComponent } from '@/ui/kit/favorite-icon/favorite-icon.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { TextbookCardLocation } from '../../public/textbook-card-location';

@Component({
  selector: 'app-textbook-favorite-button',
  imports: [FavoriteIconComponent],
  template: `
    <ui-favorite-icon
      tabindex="0"
      data-cy="textbook-favorite-button-icon"
      [isFavorite]="isFavorite()"
      (click)="toggleFavorite()"
      (keydown.space)="toggleFavorite(); $event.preventDefault()"
    />
  `,
  styleUrl: './textbook-favorite-button.component.css',
})
export class TextbookFavoriteButtonComponent {
  readonly textbook = input.required<Textbook>();
  readonly location = input<TextbookCardLocation>();

  /**
   * Starts from the given textbook and can be overwritten by a notification. Another textbook
   * object with a different state sets it anew.
   */
  protected readonly isFavorite = linkedSignal(() => this.textbook().isFavorite);

  private readonly textbooksService = inject(TextbooksService);
  private readonly customDialogService = inject(CustomDialogService);

  constructor() {
    // All hearts of a textbook beat together, whichever was tapped
    this.textbooksService.textbookFavoriteChangeNotifications$.pipe(takeUntilDestroyed()).subscribe((change) => {
      // The textbook is read when a change arrives and not in the constructor, where a required
      // input has no value yet and would throw.
      if (change.textbookId === this.textbook().id) this.isFavorite.set(change.isFavorite);
    });
  }

  protected toggleFavorite(): void {
    // In the list, a textbook that is no longer a favorite loses its card, so the user is asked
    // first. In other places, or when adding, the change is made directly.
    const takesCardAway = this.location() === TextbookCardLocation.LIST && this.textbook().isFavorite;
    if (!takesCardAway) return void this.changeFavorite();
    void this.customDialogService.showSimpleDialog({
      headingTranslationKey: 'TEXTBOOKS.REMOVE_FAVORITE.CONFIRM_HEADING',
      textTranslationKey: 'TEXTBOOKS.REMOVE_FAVORITE.CONFIRM_TEXT',
      confirmHandler: () => this.changeFavorite(),
    });
  }

  /** Does not end with the button: what a heart has shown must be saved, or taken back. */
  private async changeFavorite(): Promise<void> {
    try {
      // The opposite of what the heart shows now is sent: true on the heart asks for false.
      await firstValueOrNull(this.textbooksService.markTextbookAsFavorite(this.textbook().id, !this.isFavorite()));
    } catch {
      void this.customDialogService.showAlertMessage('ERROR.ERROR_TEXTBOOK_FAVORITE');
    }
  }
}
