/*
 * Shows the chosen subjects as a button and connects them to an Angular form. Values from the form
 * and from the selection modal take the same path: setIds looks the ids up in the store, and show
 * updates the signals and reports to the form. The label, icon and colour are all derived from
 * `currentMaintopics`, which starts with "all subjects". The form deals in ids while the view
 * needs whole subjects, so nothing is displayed or reported before the lookup has answered.
 */
import { Component, DestroyRef, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import equal from 'fast-deep-equal';
import { Subscription, combineLatest, map, take } from 'rxjs';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { orElse } from '@/core/util/stream-operators';
import { MaintopicsServiceToken } from '@/data/api/maintopics/maintopics-proxy.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC, MaintopicSelectionMode } from '@/models/pseudo-maintopics';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { MaintopicSelectionModalMode } from '../public/maintopic-selection';
import { MaintopicSelectionModalService } from '../public/maintopic-selection-modal.service';

/** A field of a form that holds the id of a subject, or with `allowMultiSelect` a list of ids. */
@Component({
  selector: 'app-maintopic-dropdown',
  imports: [ColoredIconLabelComponent],
  template: `
    <button class="value-field" type="button" [disabled]="isDisabled()" [title]="maintopicLabel()" (click)="click()">
      <ui-colored-icon-label
        size="small"
        [colorId]="hasSelectionCustomMaintopic() ? 'gray' : colorId()"
        [icon]="iconName()"
        [label]="maintopicLabel()"
      />
      <i class="app-icon-chevron-down" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './maintopic-field.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: MaintopicDropdownComponent, multi: true }],
})
export class MaintopicDropdownComponent implements ControlValueAccessor {
  readonly allowMultiSelect = input(false, { transform: booleanAttribute });
  /**
   * Decides whether the modal offers "all subjects" and "my subjects". A value written by the form
   * is not checked against it.
   */
  readonly showCustomMaintopics = input(true, { transform: booleanAttribute });

  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly maintopicSelectionModalService = inject(MaintopicSelectionModalService);
  private readonly translationService = inject(TranslationService);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Holds what is displayed and also what show compares against to tell whether the form needs to
   * hear of a change.
   */
  private readonly currentMaintopics = signal<readonly Maintopic[]>([ALL_SUBJECTS_MAINTOPIC]);
  protected readonly hasSelectionCustomMaintopic = signal(true);
  protected readonly isDisabled = signal(false);
  protected readonly maintopicLabel = computed(() =>
    this.currentMaintopics()
      .map((maintopic) => this.translationService.getLocalizedProperty(maintopic, LocalizedPropertyName.NAME))
      .join(', '),
  );
  /**
   * One subject shows its own icon. With two or more, or none, the icon of "all subjects" stands
   * in.
   */
  protected readonly iconName = computed(() => {
    const [first, ...others] = this.currentMaintopics();
    return (first && !others.length ? first : ALL_SUBJECTS_MAINTOPIC).iconName;
  });
  /**
   * With several subjects the first one gives the colour. The template uses gray instead while
   * "all subjects" or "my subjects" is among them.
   */
  protected readonly colorId = computed(() => this.currentMaintopics()[0]?.colorId ?? ALL_SUBJECTS_MAINTOPIC.colorId);

  /**
   * The latest lookup, kept so that a newer value can cancel it.
   */
  private lookup?: Subscription;
  /**
   * Both callbacks are optional because Angular writes the first value before it registers them.
   */
  private reportChange?: (value: number | readonly number[] | undefined) => void;
  private reportTouch?: () => void;

  constructor() {
    // The constructor is an injection context, so takeUntilDestroyed finds the DestroyRef by
    // itself. The calls in click and setIds run later and have to pass it.
    inject(MaintopicsServiceToken)
      .fetchMaintopicsIfNecessary()
      .pipe(orElse<void>(undefined), takeUntilDestroyed())
      .subscribe();
  }

  /**
   * Brings a single id and a list into one form: 7 becomes [7]. Null becomes an empty list, which
   * setIds ignores, so clearing the control leaves the displayed subjects as they are.
   */
  writeValue(value: number | readonly number[] | null): void {
    this.setIds(typeof value === 'number' ? [value] : (value ?? []));
  }
  registerOnChange(reportChange: typeof this.reportChange): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(reportTouch: () => void): void {
    this.reportTouch = reportTouch;
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  protected click(): void {
    const { MULTIPLE, SINGLE } = MaintopicSelectionModalMode;
    const { ALL_AND_MINE_SELECTABLE, NONE } = MaintopicSelectionMode;
    this.maintopicSelectionModalService
      .show({
        initialSelection: this.currentMaintopics(),
        maintopicSelectionMode: this.showCustomMaintopics() ? ALL_AND_MINE_SELECTABLE : NONE,
        mode: this.allowMultiSelect() ? MULTIPLE : SINGLE,
        requiresConfirmation: this.allowMultiSelect(),
        showHeader: true,
        canEdit: true,
      })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((result) => this.setIds(result?.selectedMaintopics?.map(({ id }) => id) ?? []));
  }

  /** Without ids nothing changes. */
  private setIds(ids: readonly number[]): void {
    if (!ids.length) return;
    // Cancels a slower earlier lookup, which could otherwise overwrite the newer value.
    this.lookup?.unsubscribe();
    // Each lookup takes one value, so later changes in the store do not reach the field. The
    // result comes when all ids have been answered, in the order of the ids, and those answered
    // with undefined are dropped: [3, 99] with 99 unknown shows 3.
    this.lookup = combineLatest(ids.map((id) => this.maintopicsStoreFacade.maintopicById(id).pipe(take(1))))
      .pipe(
        map((maintopics) => maintopics.filter((maintopic) => maintopic !== undefined)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((maintopics) => this.show(maintopics));
  }

  private show(maintopics: readonly Maintopic[]): void {
    const ids = maintopics.map(({ id }) => id);
    this.hasSelectionCustomMaintopic.set(
      ids.includes(ALL_SUBJECTS_MAINTOPIC.id) || ids.includes(MY_SUBJECTS_MAINTOPIC.id),
    );
    const shownIds = this.currentMaintopics().map(({ id }) => id);
    // The comparison minds the order, so [1, 2] after [2, 1] counts as a change. Equal ids are not
    // reported, which keeps a value the form has just written from echoing back when it is already
    // displayed.
    if (!equal(ids, shownIds)) {
      this.currentMaintopics.set(maintopics);
      // The shape follows `allowMultiSelect`: for the ids [4, 7] the form gets the whole list, or
      // 4 in single mode.
      this.reportChange?.(this.allowMultiSelect() ? ids : ids[0]);
    }
    // Runs for unchanged selections too, and also after a value written by the form.
    this.reportTouch?.();
  }
}
