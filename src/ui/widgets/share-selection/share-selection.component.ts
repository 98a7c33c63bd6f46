/*
 * Draws a button whose icon, text and style class all follow from one shared state, and lets it
 * serve as a form control. The state comes in through the model binding or writeValue, the look is
 * computed from it, and a tap hands the state back through changeSelection to the model and the
 * form. While there is no state, no button is drawn.
 */
import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { SharedState } from '@/models/shared-state';

/**
 * The Record type demands an entry for each state, so a new SharedState does not compile until it
 * has a look here. The texts are translation keys, which the template translates.
 */
const Looks: Readonly<Record<SharedState, { readonly text: string; readonly icon: string; readonly style: string }>> = {
  [SharedState.PRIVATE]: { text: 'SHARE.SHARED_PRIVATE', icon: 'app-icon-lock-fill', style: 'private' },
  [SharedState.STUDYGROUP]: {
    text: 'SHARE.SHARED_WITH_STUDYGROUP',
    icon: 'app-icon-group-fill',
    style: 'studygroup',
  },
  [SharedState.PUBLIC]: { text: 'SHARE.SHARED_PUBLIC', icon: 'app-icon-public-fill', style: 'public' },
};

/** Who sees a document or a note. It never changes by itself: what a tap does is up to the screen. */
@Component({
  selector: 'app-share-selection',
  imports: [TranslatePipe],
  template: `
    @if (look(); as look) {
      <button
        type="button"
        [class]="[look.style, size()]"
        [class.read-only]="readOnly()"
        [attr.id]="sharedState() === SharedState.PRIVATE ? ElementId.SHARE_DOCUMENT : null"
        [disabled]="disabled()"
        (click)="changeSelection(sharedState())"
      >
        <i aria-hidden="true" [class]="look.icon"></i>
        <span class="one-liner">{{ look.text | translate }}</span>
        @if (size() === 'medium') {
          <i class="app-icon-chevron-down" aria-hidden="true"></i>
        }
      </button>
    }
  `,
  styleUrl: './share-selection.component.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: ShareSelectionComponent, multi: true }],
})
export class ShareSelectionComponent implements ControlValueAccessor {
  readonly sharedState = model<SharedState>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Only tells the state, without a ground. */
  readonly readOnly = input(false, { transform: booleanAttribute });
  readonly size = input<'small' | 'medium'>('small');

  /**
   * The template can read only members of the class, so the imported names are repeated as fields.
   */
  protected readonly ElementId = ElementId;
  protected readonly SharedState = SharedState;
  protected readonly look = computed(() => {
    const sharedState = this.sharedState();
    return sharedState === undefined ? undefined : Looks[sharedState];
  });
  /**
   * Unset until a form registers, so without a form changeSelection updates the model alone.
   */
  private reportChange?: (sharedState: SharedState | undefined) => void;

  /**
   * The template passes the state that is already set. The model then finds an equal value and
   * emits nothing, while the form callback is called all the same.
   */
  changeSelection(sharedState: SharedState | undefined): void {
    this.sharedState.set(sharedState);
    this.reportChange?.(sharedState);
  }

  /**
   * Forms write null into an empty or reset control. The last state stays then, so the button does
   * not vanish. A written state is not reported back to the form, which already has it.
   */
  writeValue(sharedState: SharedState | null | undefined): void {
    if (sharedState !== null && sharedState !== undefined) this.sharedState.set(sharedState);
  }
  registerOnChange(reportChange: (sharedState: SharedState | undefined) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(): void {
    // It reports no touch
  }
}
