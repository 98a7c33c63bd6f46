/*
 * Opens the modal that points to the web app in its three themes: flashcards, documents and notes.
 * The template calls the service directly and subscribes to what it returns, but ignores the
 * result.
 */
import { Component, inject } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { TryWebModalService } from '@/ui/widgets/try-web-modal/try-web-modal.service';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-try-web-modal-example',
  imports: [ButtonComponent, ExampleComponent],
  template: `
    <app-example name="Try the web app" usage="tryWebModalService.openNoteThemedModal().subscribe()">
      <button uiButton secondaryAccent type="button" (click)="service.openFlashcardThemedModal().subscribe()">
        Flashcards
      </button>
      <button uiButton secondaryAccent type="button" (click)="service.openDocumentThemedModal().subscribe()">
        Documents
      </button>
      <button uiButton secondaryAccent type="button" (click)="service.openNoteThemedModal().subscribe()">Notes</button>
    </app-example>
  `,
})
export class TryWebModalExample {
  /**
   * Protected rather than private, because the template calls it and Angular's template check
   * rejects private members.
   */
  protected readonly service = inject(TryWebModalService);
}
