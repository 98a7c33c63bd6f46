/*
 * Frames the sketch with a bar for closing and saving, and turns either way out into one value of
 * `close`. show() has to come first, since its options feed both the sketch and the analytics. The
 * sheet does not hide itself: whoever opened it listens to `close` and then calls hide(). A dialog
 * can come in between, on saving an empty sheet or on leaving with unsaved changes.
 */
import { Component, ElementRef, Injector, afterNextRender, inject, output, signal, viewChild } from '@angular/core';
import { Keyboard } from '@capacitor/keyboard';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { EventProperties } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { SketchModalOptions, SketchResult } from '../public/sketch-modal.service';
import { SketchComponent } from './sketch.component';

/** A sheet of paper over the whole screen. It stays below the screen between two drawings. */
@Component({
  selector: 'app-sketch-modal',
  imports: [ButtonComponent, IconButtonComponent, IonButtons, IonHeader, IonToolbar, SketchComponent, TranslatePipe],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <button uiIconButton type="button" [attr.aria-label]="'GLOBAL.CLOSE' | translate" (click)="cancel()">
            <i class="app-icon-close" aria-hidden="true"></i>
          </button>
        </ion-buttons>
        <ion-buttons slot="end">
          <button uiButton type="button" size="sm" [disabled]="!sketch.viewer() || isSaving()" (click)="save()">
            {{ 'GLOBAL.SAVE' | translate }}
          </button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <app-sketch #sketch [show]="isShown()" [xfdfString]="options()?.xfdfString" />
  `,
  styleUrl: './sketch-modal.component.css',
  host: {
    role: 'dialog',
    tabindex: '-1',
    'aria-modal': 'true',
    '[attr.aria-label]': "translationService.get('RICHTEXT.SKETCH')",
    '[class.shown]': 'isShown()',
    '[inert]': '!isShown()',
    '[style.z-index]': 'options()?.zIndex',
  },
})
export class SketchModalComponent {
  /** What was drawn, or nothing. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- no element inside fires an event of that name
  readonly close = output<SketchResult | undefined>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly platformService = inject(PlatformService);
  protected readonly translationService = inject(TranslationService);
  private readonly sketch = viewChild.required(SketchComponent);

  /**
   * Set from show() to hide(); undefined between two drawings, which also takes the strokes away
   * from the sketch.
   */
  protected readonly options = signal<SketchModalOptions | undefined>(undefined);
  readonly isShown = signal(false);
  /**
   * Disables the save button while the picture is made, so a second tap cannot start another one.
   */
  protected readonly isSaving = signal(false);

  constructor() {
    // The state is read before cancel(), which can hide the sheet at once through `close`; asked
    // afterwards, isShown() would give false although the sheet was open.
    goBackWithBackButton(() => {
      const isShown = this.isShown();
      if (isShown) this.cancel();
      return isShown;
    });
  }

  show(options: SketchModalOptions): void {
    // Only on devices, and a failure is ignored: the sheet opens either way.
    if (this.platformService.isDevice) void Keyboard.hide().catch(() => undefined);
    this.options.set(options);
    // The host stays inert until this value is rendered, and an inert element takes no focus, so
    // focusing has to wait for the next render. The injector is passed along because show() runs
    // outside an injection context.
    this.isShown.set(true);
    // Away from the text, whose toolbar would stay in sight
    afterNextRender(() => this.host.focus(), { injector: this.injector });
    // Comes after the options are set, as track() reads the type from them.
    this.track('sketch_open');
  }
  /**
   * Must follow the last track() of a drawing, because the options it reads are cleared here.
   */
  hide(): void {
    this.isShown.set(false);
    this.options.set(undefined);
  }

  async save(): Promise<void> {
    this.isSaving.set(true);
    // An error comes back inside the result instead of being thrown, so the next line is reached
    // and the button is enabled again.
    const result = await this.sketch().getBlobAndAnnotations();
    this.isSaving.set(false);
    // A failed result has no count, and undefined !== 0 holds, so it goes straight to the opener
    // with its error. Only a count of exactly 0 asks first whether the empty sheet is meant.
    if (result.annotationCount !== 0) return this.finish(result);
    await this.customDialogService.showSimpleDialog({
      textTranslationKey: 'SKETCH.EMPTY_CANVAS',
      confirmHandler: () => this.finish(result),
    });
  }

  cancel(): void {
    // Read once, so the event reports what was true at the tap, even if the dialog is confirmed
    // later.
    const hasUnsavedChanges = this.sketch().annotationsDidChange();
    const leave = () => {
      this.track('sketch_cancel', { hasUnsavedChanges });
      this.close.emit(undefined);
    };
    // Without changes there is nothing to lose, and `close` emits before cancel() returns.
    if (!hasUnsavedChanges) return leave();
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'SKETCH.UNSAVED_CHANGES',
      isDestructive: true,
      confirmHandler: leave,
    });
  }

  private finish(result: SketchResult): void {
    // Tracked before `close` emits, since the opener then hides the sheet and the options are
    // gone. Of the strokes only the length is sent.
    this.track('sketch_save', result.error ? { hasErrored: true } : { xfdfLength: result.xfdfString?.length });
    this.close.emit(result);
  }

  private track(action: string, properties?: EventProperties): void {
    const { type, xfdfString } = this.options() ?? {};
    // A failed save is reported with `hasErrored` alone; other events also get the type and
    // whether an existing sketch was opened for editing.
    const isFailed = properties && 'hasErrored' in properties;
    this.analyticsService.trackEvent({
      action,
      properties: isFailed ? properties : { type, edit: !!xfdfString, ...properties },
    });
  }
}
