import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC, PseudoMaintopicsById } from '@/models/pseudo-maintopics';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';

/** One chip for each subject of the library, and one for all. */
@Component({
  selector: 'app-maintopic-filter-carousel',
  imports: [ListLayoutComponent, LocalizedPropertyPipe, MirelColorDirective],
  template: `
    <app-list-layout carousel>
      @for (maintopic of listStudysetMaintopics(); track maintopic.id) {
        @let isSelected = maintopic.id === selectedId();
        <button
          type="button"
          uiMirelColor
          [colorId]="isSelected && maintopic !== allSubjects ? maintopic.colorId : undefined"
          [class.selected]="isSelected"
          [attr.aria-pressed]="isSelected"
          (click)="selectMaintopic(maintopic)"
        >
          <span class="one-liner">{{ maintopic | localizedProperty: 'name' }}</span>
        </button>
      }
    </app-list-layout>
  `,
  styleUrl: './maintopic-filter-carousel.component.css',
})
export class MaintopicFilterCarouselComponent {
  readonly listStudysetMaintopicIds = input<readonly number[]>([]);
  readonly selectedMaintopicId = input<number>();
  readonly maintopicSelected = output<Maintopic>();

  private readonly maintopics = toSignal(inject(MaintopicsStoreFacade).maintopicEntities$);

  /** In the app's own colour, since it stands for no subject. */
  protected readonly allSubjects = ALL_SUBJECTS_MAINTOPIC;
  /** A tap shows before the lists have followed. */
  protected readonly selectedId = linkedSignal(this.selectedMaintopicId);
  protected readonly listStudysetMaintopics = computed(() => {
    const maintopics = this.maintopics();
    if (!maintopics) return [];
    const ids = this.listStudysetMaintopicIds();
    const listed = ids.map((id) => (id > 0 ? maintopics[id] : PseudoMaintopicsById[id]));
    return [ALL_SUBJECTS_MAINTOPIC, ...listed].filter((maintopic) => maintopic !== undefined);
  });

  protected selectMaintopic(maintopic: Maintopic): void {
    this.maintopicSelected.emit(maintopic);
    this.selectedId.set(maintopic.id);
  }
}
