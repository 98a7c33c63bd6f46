/*
 * Shows a bottom sheet with a short explanation and three made-up studyset cards, German or
 * English by the user's language. The cards are built once when the module loads and are inert, so
 * they can be looked at but not used. The sheet closes itself through the modal around it;
 * QloAdvertModalService listens for that and then takes away the highlight it has put on the real
 * card.
 */
import { Component, ElementRef, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { StudysetCardFavoriteSectionComponent } from '@/features/library/public/studyset-card/studyset-card-favorite-section.component';
import { StudysetCardPresentationComponent } from '@/features/library/public/studyset-card/studyset-card-presentation.component';
import { Studyset } from '@/models/studyset';
import { StudysetPartner } from '@/models/studyset-predicates';
import { StudysetFactory } from '@/models/studyset.factory';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';

/** Name, subject, and the numbers of flashcards, notes and users. */
function sample(
  name: string,
  maintopicId: number,
  flashcardCount: number,
  summaryCount: number,
  consumerCount: number,
): Studyset {
  // The subject's id serves as the colour's id too, so a sample's look follows from its subject.
  const look = { name, maintopicId, colorId: maintopicId, partner: StudysetPartner.QUILLORA };
  // All samples share the id -1, as none exists on the server. The template therefore tracks them
  // by name, and names must differ within a list.
  return StudysetFactory.create({ id: -1, ...look, flashcardCount, summaryCount, consumerCount });
}

/**
 * Read by position: Kernphysik has subject 9, 482 flashcards, 10 notes and 250 users.
 */
const GermanSamples = [
  sample('Grammatik', 14, 47, 3, 121),
  sample('Kernphysik', 9, 482, 10, 250),
  sample('Landeskunde', 3, 1067, 83, 448),
];
const EnglishSamples = [
  sample('Non-Ionising Imaging', 9, 65, 4, 13),
  sample('Tectonic Plates', 7, 0, 2, 11),
  sample('Leadership', 21, 22, 4, 21),
];

/** Tells what the studysets of the makers' own are. */
@Component({
  selector: 'app-qlo-advert-modal',
  imports: [
    BottomSheetTemplateComponent,
    StudysetCardFavoriteSectionComponent,
    StudysetCardPresentationComponent,
    TranslatePipe,
  ],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="close()">
      <ng-container slot="header-title">{{ 'QLO_ADVERT_MODAL.HEADING' | translate }}</ng-container>
      <div slot="content">
        <p>{{ 'QLO_ADVERT_MODAL.INFO' | translate }}</p>
        <div class="samples" inert>
          @for (studyset of shownStudysetList(); track studyset.name) {
            <app-studyset-card-presentation [studyset]="studyset">
              <app-studyset-card-favorite-section header-details [studyset]="studyset" />
            </app-studyset-card-presentation>
          }
        </div>
      </div>
    </app-bottom-sheet-template>
  `,
  styleUrl: './qlo-advert-modal.component.css',
})
export class QloAdvertModalComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Undefined until the service has emitted a language; the English samples are shown then, as for
   * any language other than German.
   */
  private readonly language = toSignal(inject(TranslationService).language$);
  protected readonly shownStudysetList = computed(() =>
    this.language()?.value === 'de' ? GermanSamples : EnglishSamples,
  );

  /**
   * The component has no reference to its modal, so it looks for the nearest one among its
   * ancestors. Outside a modal nothing happens.
   */
  protected close(): void {
    void this.host.closest('ion-modal')?.dismiss();
  }
}
