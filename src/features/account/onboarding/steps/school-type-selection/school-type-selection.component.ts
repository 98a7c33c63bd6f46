import { Component, inject, signal } from '@angular/core';
import { CountryState } from '@/models/country';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { SelectButtonComponent } from '@/ui/widgets/select-button/select-button.component';
import { SchoolTypeSelectionSharedComponent } from './school-type-selection-shared.component';

/** The step that asks pupils for the kind of their school, and in some countries for its state. */
@Component({
  selector: 'app-school-type-selection',
  imports: [SchoolTypeSelectionSharedComponent, SelectButtonComponent],
  template: `
    <app-school-type-selection-shared #shared [(state)]="state">
      @if (shared.states()?.length) {
        <app-select-button
          [text]="state()?.name ?? ''"
          [img]="state()?.logo"
          (click)="openStateSelectionModal(shared.states() ?? [])"
        />
      }
    </app-school-type-selection-shared>
  `,
})
export class SchoolTypeSelectionComponent {
  protected readonly state = signal<CountryState | undefined>(undefined);

  private readonly selectModalService = inject(SelectModalService);

  protected async openStateSelectionModal(states: readonly CountryState[]): Promise<void> {
    const chosen = await this.selectModalService.showBottomSheetSelection({
      // Their names are no keys, and so are shown as they are
      options: states.map((state) => ({ value: state, translationKey: state.name, img: state.logo })),
      selectedValue: this.state(),
      cssClass: 'select-state-modal',
    });
    if (chosen) this.state.set(chosen.value);
  }
}
