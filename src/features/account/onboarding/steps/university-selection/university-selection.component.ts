import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SearchbarComponent } from '../../searchbar/searchbar.component';
import { UniversitySelectionSharedComponent } from './university-selection-shared.component';

/** The step that asks students for their university. */
@Component({
  selector: 'app-university-selection',
  imports: [ReactiveFormsModule, SearchbarComponent, TranslatePipe, UniversitySelectionSharedComponent],
  template: `
    <app-university-selection-shared #list>
      <app-searchbar
        [formControl]="list.searchControl"
        [placeholder]="'ONBOARDING.UNIVERSITY.SEARCH_PLACEHOLDER' | translate"
      />
    </app-university-selection-shared>
  `,
})
export class UniversitySelectionComponent {}
