import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Tag } from '@/models/tag';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';
import { TagColorPipe } from '@/ui/widgets/tag-color.pipe';
import { FlashcardTag } from './flashcard-tags.service';

/** A row of tags in their colours. Those of other people have a mark. */
@Component({
  selector: 'app-tag-list',
  imports: [ColoredChipComponent, TagColorPipe, TranslatePipe],
  templateUrl: './tag-list.component.html',
  styleUrl: './tag-list.component.css',
  host: {
    '[class.one-line]': 'oneLineOnly()',
    '[class.removable]': 'removable()',
    '[class.filled]': 'tags().length',
  },
})
export class TagListComponent {
  readonly tags = input<readonly (FlashcardTag | Tag)[]>([]);
  /** Cuts off what has no room. */
  readonly oneLineOnly = input(false, { transform: booleanAttribute });
  /** Lets the user take off their own tags. */
  readonly removable = input(false, { transform: booleanAttribute });
  /** Offers to add a tag where there is none. */
  readonly addTagCta = input(false, { transform: booleanAttribute });
  readonly showFlashcardCount = input(false, { transform: booleanAttribute });
  /** Marks what others have put on the card, not what others have made. */
  readonly isFlashcardTagList = input(false, { transform: booleanAttribute });
  /** Index of the tag. */
  readonly remove = output<number>();
  /** Index of the tag. */
  readonly tagClick = output<number>();
  readonly addTagClicked = output();

  private readonly authStore = inject(AuthStore);

  protected addTag(event: Event): void {
    // Around the list a tap would open the card
    event.stopPropagation();
    this.addTagClicked.emit();
  }
  protected isSelfApplied(tag: FlashcardTag | Tag): boolean {
    return 'isSelfApplied' in tag && tag.isSelfApplied;
  }
  protected isFromOthers(tag: FlashcardTag | Tag): boolean {
    return this.isFlashcardTagList() ? !this.isSelfApplied(tag) : tag.creator !== this.authStore.userId;
  }
  protected choose(index: number): void {
    if (!this.removable()) this.tagClick.emit(index);
  }
}
