import { Component, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { EventProperties } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SlidesetUploadService } from '@/data/api/slidesets/slideset-upload.service';
import { Studyset } from '@/models/studyset';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { ALLOWED_INPUT_FILE_TYPES, DocumentUploadService } from './document-upload.service';

/** Brings a new document into a studyset. */
@Component({
  selector: 'app-document-upload-button',
  imports: [CreateButtonComponent, TranslatePipe],
  template: `
    <app-create-button reducedSize (click)="openUploadDialog()">
      <i icon class="app-icon-upload" aria-hidden="true"></i>
      <span text>{{ 'DOCUMENT_OVERVIEW.UPLOAD_OR_SCAN' | translate }}</span>
    </app-create-button>
    <input #fileInput hidden type="file" [accept]="acceptedTypes" (change)="onUploadFile($event)" />
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class DocumentUploadButtonComponent {
  readonly studyset = input.required<Studyset>();
  /** Sent with the event of each upload. */
  readonly trackingProperties = input<EventProperties>();
  /** The user has said what to upload, or has changed their mind. */
  readonly dialogClosed = output();

  private readonly documentUploadService = inject(DocumentUploadService);
  private readonly slidesetUploadService = inject(SlidesetUploadService);
  private readonly fileInput = viewChild.required<ElementRef<HTMLInputElement>>('fileInput');

  protected readonly acceptedTypes = ALLOWED_INPUT_FILE_TYPES;

  async openUploadDialog(): Promise<void> {
    await this.documentUploadService.openUploadDialog(this.studyset(), this.fileInput().nativeElement);
    this.dialogClosed.emit();
  }

  protected onUploadFile(event: Event): void {
    event.preventDefault();
    const input = event.target as HTMLInputElement;
    const file = input.files?.[0];
    // Or the same file could not be chosen again
    input.value = '';
    // The user has been told of a failure
    if (file)
      this.slidesetUploadService
        .uploadSlideset({ studysetId: this.studyset().id, file, trackingProperties: this.trackingProperties() })
        .subscribe({ error: () => undefined });
  }
}
