import { NgTemplateOutlet } from '@angular/common';
import { Component, TemplateRef, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Studyset } from '@/models/studyset';
import { isOriginalStudyset } from '@/models/studyset-predicates';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { ElapsedDurationPipe } from '@/ui/widgets/elapsed-duration.pipe';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';
import { QloBadgeComponent } from '@/ui/widgets/studyset-badges/qlo-badge.component';
import { StudysetCountsBarComponent } from '../studyset-counts-bar.component';
import { ActivatedDirective } from './activated.directive';
import { getStudysetSubtitle } from './studyset-subtitle';

/**
 * A studyset in a list, a carousel or among search results. What a tap does is up to the screen, which puts its own
 * icons at the end of the first row: `<app-studyset-card-favorite-section header-details />`
 */
@Component({
  selector: 'app-studyset-card-presentation',
  hostDirectives: [ActivatedDirective],
  imports: [
    ButtonComponent,
    ElapsedDurationPipe,
    MaintopicBadgeComponent,
    MirelColorDirective,
    NgTemplateOutlet,
    PreventParentActivatedDirective,
    QloBadgeComponent,
    StudysetCountsBarComponent,
    TranslatePipe,
  ],
  templateUrl: './studyset-card-presentation.component.html',
  styleUrl: './studyset-card-presentation.component.css',
  host: {
    // Tutorials find the heart of a card by it
    '[attr.data-original-studyset]': 'isOriginal() || null',
    '[class.disabled]': 'isDisabled()',
    '[class.clickable]': 'isClickable()',
    // A tap anywhere counts. For keys and screen readers the name is a button: around it all, the icons would be
    // buttons in a button
    '(click)': 'onClick($event)',
  },
})
export class StudysetCardPresentationComponent {
  readonly studyset = input<Studyset>();
  /** Smaller, for the row of those that were opened last. */
  readonly isRecentlyOpenedStudyset = input(false);
  readonly isSubtopicCard = input(false);
  readonly showMaintopic = input(true);
  readonly showCountsBar = input(true);
  readonly isDisabled = input(false);
  readonly isSelected = input(false);
  readonly isClickable = input(false);
  /** In place of the subject. */
  readonly maintopicTemplate = input<TemplateRef<unknown> | null>();
  readonly showSubsetsCount = input(false);
  readonly canAddSubset = input(false);
  readonly subsetsCount = input(0);
  /** When it was last used; shown as the time since then. */
  readonly elapsedDurationInSeconds = input<string | Date>();

  readonly cardClick = output<Event>();
  readonly subsetsButtonCountClick = output<Event>();
  readonly addSubsetButtonClick = output<Event>();

  protected readonly maintopic = inject(MaintopicsStoreFacade).followMaintopic(
    computed(() => this.studyset()?.maintopicId),
  );
  protected readonly isOriginal = computed(() => isOriginalStudyset(this.studyset()));
  protected readonly isMaintopicVisible = computed(
    () => this.showMaintopic() && !!this.maintopic() && !this.maintopicTemplate(),
  );
  protected readonly isNameInHeader = computed(
    () =>
      this.isRecentlyOpenedStudyset() || !(this.isOriginal() || this.isMaintopicVisible() || this.maintopicTemplate()),
  );
  protected readonly icon = computed(() =>
    this.isSubtopicCard() || this.isOriginal() ? undefined : this.studyset()?.icon,
  );
  protected readonly subtitle = computed(() => {
    const studyset = this.studyset();
    return studyset && getStudysetSubtitle(studyset);
  });
  protected readonly logo = computed(() => {
    const studyset = this.studyset();
    if (studyset?.partnerLogo && !this.isOriginal()) return { source: studyset.partnerLogo, name: 'partner-logo' };
    return studyset?.universityLogo ? { source: studyset.universityLogo, name: 'university-logo' } : undefined;
  });

  protected onClick(event: Event): void {
    if (!this.isDisabled()) this.cardClick.emit(event);
  }
}
