/*
 * Edits the tags of a card in a modal sheet, by typing a name or tapping a proposed tag. Both ways
 * end in apply, and removal joins them in setTags, which changes the local list and hands the
 * whole new list to the delegate. A typed name is looked up on the card, then among the known
 * tags, and only then created through the proxy service. The proposals are derived from the known
 * tags, the current ones and the typed text after a pause, so they need no updating by hand.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounce, of, timer } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { sortPredicateFirst } from '@/core/util/lists';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { Tag, TagContentType } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { FlashcardTag, FlashcardTagsService } from '../public/flashcard-tags/flashcard-tags.service';
import { TagInputModalDelegate } from '../public/flashcard-tags/tag-input-modal.service';
import { TagListComponent } from '../public/flashcard-tags/tag-list.component';

/** In milliseconds. */
const TYPING_PAUSE = 500;
/** Of tags. */
const COLOR_COUNT = 6;

/** The tags of one card, and those that it could get. */
@Component({
  selector: 'app-tag-input-modal',
  imports: [
    BottomSheetTemplateComponent,
    ButtonComponent,
    FormFieldComponent,
    InputDirective,
    TagListComponent,
    TranslatePipe,
  ],
  templateUrl: './tag-input-modal.component.html',
  styleUrl: './tag-input-modal.component.css',
})
export class TagInputModalComponent {
  readonly studyset = input.required<Studyset>();
  readonly tags = input<readonly FlashcardTag[]>([]);
  readonly allParentTags = input<readonly Tag[]>([]);
  readonly delegate = input<TagInputModalDelegate>();
  readonly mode = input<CreateEditMode>(CreateEditMode.EDIT);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly flashcardTagsService = inject(FlashcardTagsService);
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);
  private readonly tagsProxyService = inject(TagsProxyService);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly field = viewChild.required<unknown, ElementRef<HTMLInputElement>>(InputDirective, {
    read: ElementRef,
  });

  /**
   * Starts from the input and is then changed locally; a new value of `tags` replaces those
   * changes.
   */
  protected readonly currentTags = linkedSignal<readonly FlashcardTag[]>(() =>
    sortPredicateFirst([...this.tags()], ({ isSelfApplied }) => isSelfApplied),
  );
  private readonly knownTags = linkedSignal(() => this.allParentTags());
  /** While a tag is being created. */
  protected readonly disableInput = signal(false);
  protected readonly text = signal('');
  /**
   * Typing is searched for after 500 ms without a change, but an emptied field counts without that
   * pause, so the full proposals return promptly after a tag is added.
   */
  private readonly searchText = toSignal(
    toObservable(this.text).pipe(debounce((text) => (text ? timer(TYPING_PAUSE) : of(undefined)))),
    { initialValue: '' },
  );
  /**
   * Tags on the card are left out by id, and the rest match anywhere in the name regardless of
   * case: 'zym' finds Enzymes. Indexes given to onProposedTagClicked refer to this filtered and
   * sorted list.
   */
  protected readonly proposedTags = computed(() => {
    const ids = this.currentTags().map(({ id }) => id);
    const searchText = this.searchText().trim().toLowerCase();
    return this.flashcardTagsService.sortOwnFirst(
      this.knownTags().filter(({ id, name }) => !ids.includes(id) && name.toLowerCase().includes(searchText)),
    );
  });
  private readonly isKeyboardVisible = toSignal(inject(AppStoreFacade).isKeyboardVisible$);
  private addition: Promise<void> | undefined;

  // Called by Ionic
  ionViewDidEnter(): void {
    this.field().nativeElement.focus();
  }
  ionViewWillLeave(): void {
    this.field().nativeElement.blur();
  }

  /** Adds what is typed. While one is being added, a second call waits for that. */
  addTag(): Promise<void> {
    if (!this.addition) {
      // The callback of finally runs after this assignment even when addTypedTag returns at once,
      // so the finished promise is cleared and the next call starts anew.
      this.addition = this.addTypedTag().finally(() => (this.addition = undefined));
      this.delegate()?.onAddition?.(this.addition);
    }
    return this.addition;
  }

  onRemoveTag(index: number): void {
    const tagToRemove = this.currentTags()[index];
    // An index beyond the list, as from a tap after it has shrunk, does nothing.
    if (!tagToRemove) return;
    this.track('tags_remove_tag', { tagToRemove: tagToRemove.name });
    this.setTags(this.currentTags().filter((tag) => tag !== tagToRemove));
    this.focusAgain();
  }

  onProposedTagClicked(index: number): void {
    // Read before apply, which takes the tag out of proposedTags and lets the index point at
    // another one.
    const tag = this.proposedTags()[index];
    if (!tag) return;
    this.apply(tag);
    this.track('tags_add_proposed_tag', { clickedProposedTag: tag.name });
  }

  async done(): Promise<void> {
    // Text still in the field counts as a tag to add, and the sheet stays open until that has
    // ended.
    await this.addTag();
    this.close();
  }
  close(): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }

  private async addTypedTag(): Promise<void> {
    const name = this.text();
    const hasSameName = (tag: Tag) => tag.name.toLowerCase() === name.toLowerCase();
    if (!name || this.currentTags().some(hasSameName)) return;
    const existing = this.knownTags().find(hasSameName);
    if (existing) return this.apply(existing);
    // Kept in a variable so that the tag is stored under the set it was created for, even if the
    // input changes during the wait.
    const studyset = this.studyset();
    // Gives a number from 0 to 5 that starts again after six tags: 4 on the card and 3 proposed
    // make 7, and 7 % 6 is 1.
    const colorId = (this.currentTags().length + this.proposedTags().length) % COLOR_COUNT;
    this.disableInput.set(true);
    try {
      const tag = await this.tagsProxyService.createTag(studyset, name, colorId);
      // Taken off again it must be found, not made twice
      this.knownTags.update((tags) => [...tags, tag]);
      this.apply(tag);
      this.tagsStoreFacade.setTag(studyset.id, tag, TagContentType.FLASHCARDS);
      this.track('tags_add_tag', { createdTag: tag.name });
    } catch (error) {
      // When the request fails, the text is still in the field, since only apply clears it.
      this.loggerService.error(error);
      void this.customDialogService.showAlertMessage('ERROR.ERROR_CREATE_TAG');
    } finally {
      this.disableInput.set(false);
    }
  }

  /**
   * Expects a tag that is not on the card: addTypedTag has checked the name and proposedTags the
   * id. The mark is put on a copy, so the known tag stays as it was.
   */
  private apply(tag: Tag): void {
    this.setTags([{ ...tag, isSelfApplied: true }, ...this.currentTags()]);
    this.text.set('');
    this.field().nativeElement.value = '';
    this.focusAgain();
  }
  private setTags(tags: readonly FlashcardTag[]): void {
    this.currentTags.set(tags);
    this.delegate()?.setTagsFromModal(tags);
  }

  /** A tap on a tag must not close the keyboard; nor open it. */
  private focusAgain(): void {
    if (this.platformService.isDevice && this.isKeyboardVisible()) this.field().nativeElement.focus();
  }

  private track(action: string, properties: object): void {
    this.analyticsService.trackEvent({
      action,
      properties: { mode: this.mode(), ...properties, ...getStudysetEventProperties(this.studyset()) },
    });
  }
}
