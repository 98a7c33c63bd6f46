/*
 * Opens each kind of kit dialog from a button and logs what it was closed with. Ready-made
 * questions and messages come from their own services, while a template of this component goes
 * through the general dialog service. Whichever way a dialog is opened, its reference ends up in
 * one private method that waits for the close and adds the result to the log signal.
 */
import { Component, TemplateRef, inject, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { DialogConfirmService } from '@/ui/kit/dialog/dialog-confirm.service';
import type { DialogTemplateContext } from '@/ui/kit/dialog/dialog-container.component';
import type { DialogRef } from '@/ui/kit/dialog/dialog-ref';
import { DialogSimpleService } from '@/ui/kit/dialog/dialog-simple.service';
import {
  DialogActionsComponent,
  DialogCloseDirective,
  DialogSubtitleComponent,
  DialogTitleComponent,
} from '@/ui/kit/dialog/dialog-slots.component';
import { DialogService } from '@/ui/kit/dialog/dialog.service';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { ExampleComponent } from '../example.component';

/**
 * The template's let-name has no value assigned and therefore binds to the $implicit property of
 * the dialog's context. The variable own refers to the template itself, which is how the click
 * handler can pass it on.
 */
@Component({
  selector: 'app-kit-dialog-example',
  imports: [
    ButtonComponent,
    DialogActionsComponent,
    DialogCloseDirective,
    DialogSubtitleComponent,
    DialogTitleComponent,
    ExampleComponent,
  ],
  template: `
    <app-example
      name="Kit dialog"
      usage="dialogConfirmService.open({ mainText, confirmButtonText }).afterClosed.subscribe((isConfirmed) => …)"
    >
      <button uiButton secondaryAccent type="button" (click)="confirm()">Confirm</button>
      <button uiButton secondaryAccent type="button" (click)="remove()">Confirm a danger</button>
      <button uiButton secondaryAccent type="button" (click)="tell()">Message</button>
      <button uiButton secondaryAccent type="button" (click)="open(own)">Own content</button>
      <button uiButton secondaryAccent type="button" (click)="openOverSheet()">Over a sheet</button>
      <output data-cy="kit-dialog-log">{{ log().join(', ') }}</output>
    </app-example>
    <ng-template #own let-name>
      <h2 ui-dialog-title>{{ name }}</h2>
      <p ui-dialog-subtitle>Any component or template stands in a dialog.</p>
      <div ui-dialog-actions>
        <button uiButton secondary type="button" (click)="confirm()">Ask more</button>
        <button uiButton type="button" uiDialogClose="done">Done</button>
      </div>
    </ng-template>
  `,
})
export class KitDialogExample {
  private readonly dialogService = inject(DialogService);
  private readonly dialogConfirmService = inject(DialogConfirmService);
  private readonly dialogSimpleService = inject(DialogSimpleService);
  private readonly modalController = inject(ModalController);
  /** Results of the closed dialogs. */
  protected readonly log = signal<readonly string[]>([]);

  /**
   * Also called from inside the own-content dialog and after the sheet is presented, so it has to
   * work with something else already open. No button texts are given, unlike in the dangerous
   * case.
   */
  protected confirm(): void {
    this.noteResult(
      this.dialogConfirmService.open({ mainText: 'Leave the quiz?', helpText: 'Your answers are kept.' }),
    );
  }

  /**
   * Long German texts replace the button labels here, which shows how the dialog copes with wide
   * words. It asks for a close button together with disableClose.
   */
  protected remove(): void {
    this.noteResult(
      this.dialogConfirmService.open({
        imageSrc: 'assets/illustrations/svgs/alert.svg',
        mainText: 'Wahrscheinlichkeitsverteilungen und Hypothesentests löschen?',
        helpText: 'Das lässt sich nicht rückgängig machen.',
        cancelButtonText: 'Abbrechen',
        confirmButtonText: 'Unwiderruflich löschen',
        isDanger: true,
        showCloseButton: true,
        disableClose: true,
      }),
    );
  }

  protected tell(): void {
    this.noteResult(this.dialogSimpleService.open({ mainText: 'No connection', helpText: 'Try again later.' }));
  }

  /**
   * Without a close button, the template has to bring its own way out: the "Done" button with
   * uiDialogClose.
   */
  protected open(content: TemplateRef<DialogTemplateContext>): void {
    this.noteResult(this.dialogService.open(content, { data: 'Own content', showCloseButton: false }));
  }

  protected async openOverSheet(): Promise<void> {
    const sheet = await this.modalController.create({ component: ButtonComponent, cssClass: 'auto-height-modal' });
    // Awaited so that the sheet is there before the dialog opens; otherwise the dialog might come
    // first and not lie over it. The sheet stays open afterwards, and just the dialog's result is
    // logged.
    await sheet.present();
    this.confirm();
  }

  /**
   * Results appear in the order of closing, not of opening: a question raised by "Ask more" and
   * answered first comes before the dialog below it. JSON keeps types apart, so true is logged as
   * true but the string done with its quotes. An undefined result stays undefined, and join prints
   * nothing for it.
   */
  private noteResult(dialog: DialogRef<unknown, unknown>): void {
    dialog.afterClosed.subscribe((result) => this.log.update((results) => [...results, JSON.stringify(result)]));
  }
}
