import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SearchbarComponent } from '../../searchbar/searchbar.component';
import { CourseOfStudiesSelectionSharedComponent } from './course-of-studies-selection-shared.component';

/** The step that asks students in Germany for their course of studies. */
@Component({
  selector: 'app-course-of-studies-selection',
  imports: [CourseOfStudiesSelectionSharedComponent, ReactiveFormsModule, SearchbarComponent, TranslatePipe],
  template: `
    <app-course-of-studies-selection-shared #list>
      <app-searchbar
        [formControl]="list.searchControl"
        [placeholder]="'ONBOARDING.COURSE_OF_STUDIES.SEARCH_PLACEHOLDER' | translate"
      />
    </app-course-of-studies-selection-shared>
  `,
})
export class CourseOfStudiesSelectionComponent {}
