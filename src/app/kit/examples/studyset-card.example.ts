/*
 * Shows study set cards in several states, built from fixed data instead of a request. Two study
 * sets and one main topic are created when the module loads, and the constructor puts the topic
 * into the store. Clicks on the first two cards raise one shared counter, while a change of the
 * favourite goes out as a message on the bus.
 */
import { Component, inject, signal } from '@angular/core';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudysetCardFavoriteSectionComponent } from '@/features/library/public/studyset-card/studyset-card-favorite-section.component';
import { StudysetCardPresentationComponent } from '@/features/library/public/studyset-card/studyset-card-presentation.component';
import { Maintopic } from '@/models/maintopic';
import { getMaintopicRequestParams } from '@/models/maintopic-request-params';
import { ContributionGroup } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { User } from '@/models/user';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';
import { ExampleComponent } from '../example.component';

/**
 * Used in three places that have to agree: its id is the maintopicId of Cells, the constructor
 * stores it, and the badge in the template takes it directly.
 */
const Biology: Maintopic = {
  id: 2,
  nameLocalized: { en: 'Biology', de: 'Biologie' },
  colorId: 2,
  iconName: 'app-icon-subject-other',
  default: true,
};
/**
 * Stands behind three of the cards and is the base for original, so a change here shows on four of
 * the five.
 */
const Cells = StudysetFactory.create({
  id: 1,
  name: 'Energiebereitstellung: Zellatmung und Gärung',
  colorId: 2,
  maintopicId: Biology.id,
  flashcardCount: 48,
  summaryCount: 3,
  slidesetCount: 2,
});
/**
 * Has no main topic of its own, but a university, a course and 1250 consumers, so it fills parts
 * of the card that Cells leaves empty.
 */
const Statistics = StudysetFactory.create({
  id: 2,
  name: 'Statistik I: Wahrscheinlichkeitsverteilungen',
  colorId: 0,
  universityName: 'Universität Wien',
  courseOfStudiesName: 'Psychologie',
  universityLogo: 'assets/icons/university.svg',
  contributionGroup: ContributionGroup.CONSUMER,
  consumerCount: 1250,
  flashcardCount: 86,
  exerciseCount: 1,
});

/**
 * The favourite section lies inside a clickable card, so the counter also reveals whether a tap on
 * the favourite reaches the card. The #temporary template may stand below the card that uses it,
 * since template references are visible throughout the same template.
 */
@Component({
  selector: 'app-studyset-card-example',
  imports: [
    ExampleComponent,
    IconButtonComponent,
    MaintopicBadgeComponent,
    StudysetCardFavoriteSectionComponent,
    StudysetCardPresentationComponent,
  ],
  template: `
    <app-example
      name="Study set card"
      usage='<app-studyset-card-presentation isClickable [studyset]="studyset()" (cardClick)="open()" />'
    >
      <app-studyset-card-presentation [studyset]="cells" [isClickable]="true" (cardClick)="taps.set(taps() + 1)">
        <button header-details type="button" uiIconButton aria-label="More">
          <i class="app-icon-ellipsis-vertical-fill" aria-hidden="true"></i>
        </button>
      </app-studyset-card-presentation>
      <app-studyset-card-presentation
        data-cy="favorite-card"
        [studyset]="statistics"
        [isClickable]="true"
        (cardClick)="taps.set(taps() + 1)"
      >
        <app-studyset-card-favorite-section
          header-details
          [studyset]="statistics"
          (isFavoriteChange)="changeFavorite($event)"
        />
      </app-studyset-card-presentation>
      <output data-cy="card-taps">{{ taps() }}</output>
      <app-studyset-card-presentation [studyset]="original" [isClickable]="true" [isSelected]="true" />
      <app-studyset-card-presentation
        class="small"
        elapsedDurationInSeconds="2026-01-01"
        [studyset]="cells"
        [showCountsBar]="false"
        [isRecentlyOpenedStudyset]="true"
      />
      <app-studyset-card-presentation
        [studyset]="cells"
        [isDisabled]="true"
        [showSubsetsCount]="true"
        [subsetsCount]="4"
        [maintopicTemplate]="temporary"
      />
      <ng-template #temporary>
        <app-maintopic-badge
          icon="app-icon-hourglass"
          [colorId]="1002"
          [hasColoredText]="false"
          [maintopic]="biology"
        />
      </ng-template>
    </app-example>
  `,
  styles: `
    app-studyset-card-presentation {
      width: 100%;
    }
    .small {
      width: 26rem;
    }
  `,
})
export class StudysetCardExample {
  protected readonly biology = Biology;
  protected readonly cells = Cells;
  protected readonly statistics = Statistics;
  /**
   * The overrides must follow the spread, because later properties win: id 3 replaces 1 and
   * maintopicId becomes undefined, while name and counts stay those of Cells. The id differs from
   * 1 and 2, so the three study sets remain distinct.
   */
  protected readonly original = { ...Cells, id: 3, partner: 'quillora', maintopicId: undefined };
  protected readonly taps = signal(0);
  private readonly studysetMessageService = inject(StudysetMessageService);

  constructor() {
    // Calling inject is allowed here because a constructor runs in an injection context. It also
    // runs before the first rendering, so the topic is handed over before a card is drawn. The
    // cast passes a user without any fields, which works only as long as the request parameters
    // can be built from missing values.
    inject(MaintopicsStoreFacade).setMaintopics([Biology], getMaintopicRequestParams({} as User));
  }

  protected changeFavorite(isFavorite: boolean): void {
    // Sets nothing in this class; the new state only travels as a message. The id must be that of
    // the study set bound to the favourite section, here 2.
    this.studysetMessageService.sendOnFavoriteStateChangedForStudysetWithId({ studysetId: Statistics.id, isFavorite });
  }
}
