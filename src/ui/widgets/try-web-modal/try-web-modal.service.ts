/*
 * Opens one and the same sheet in three themes, which differ in picture, title and description.
 * The public methods only pick the theme; open adds the sheet options and an accessible name and
 * leaves the presenting to presentModalAsObservable.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable } from 'rxjs';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentModalAsObservable } from '@/ui/overlays/overlay-presentation';
import { TryWebModalComponent } from './try-web-modal.component';

/**
 * Passed whole as componentProps, so the names have to match the inputs of TryWebModalComponent;
 * rename them together.
 */
interface Theme {
  readonly image: string;
  readonly titleTranslationKey: string;
  readonly descriptionTranslationKey: string;
}

/** Invites the user to the web app for what a large screen does better. Each stream ends when the sheet closes. */
@Injectable({ providedIn: 'root' })
export class TryWebModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);
  private readonly environment = inject(EnvironmentBase);

  openFlashcardThemedModal(): Observable<void> {
    return this.open({
      image: 'assets/illustrations/svgs/magic-marker-on-web.svg',
      titleTranslationKey: 'TRY_WEBAPP.MAGIC_MARKER.TITLE',
      descriptionTranslationKey: 'TRY_WEBAPP.MAGIC_MARKER.DESCRIPTION',
    });
  }
  openDocumentThemedModal(): Observable<void> {
    return this.open({
      image: 'assets/illustrations/svgs/studying-on-web.svg',
      titleTranslationKey: 'TRY_WEBAPP.DOCUMENTS.TITLE',
      descriptionTranslationKey: 'TRY_WEBAPP.DOCUMENTS.DESCRIPTION',
    });
  }
  openNoteThemedModal(): Observable<void> {
    return this.open({
      image: 'assets/illustrations/svgs/creating-notes-on-web.svg',
      titleTranslationKey: 'TRY_WEBAPP.EDITING.TITLE',
      descriptionTranslationKey: 'TRY_WEBAPP.EDITING.DESCRIPTION',
    });
  }

  /**
   * In the E2E environment the stream completes at once without a value. A caller may therefore
   * rely on the completion to go on, but not on a value.
   */
  private open(componentProps: Theme): Observable<void> {
    // Journeys of other things would find the sheet in their way
    if (this.environment.name === 'E2E') return EMPTY;
    // Creation is handed over as a function, so the modal is not built on this line but when
    // presentModalAsObservable calls it. The shared options are spread first, so that the entries
    // after them win; htmlAttributes replaces any of the same name there and is not merged with
    // it. The label is translated at creation and does not follow a later change of language.
    return presentModalAsObservable(() =>
      this.modalController.create({
        ...AutoHeightSheetOptions,
        component: TryWebModalComponent,
        componentProps,
        htmlAttributes: { 'aria-label': this.translationService.get(componentProps.titleTranslationKey) },
      }),
    );
  }
}
