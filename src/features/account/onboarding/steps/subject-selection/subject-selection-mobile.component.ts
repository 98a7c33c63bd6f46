import { Component, booleanAttribute, input, output, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Maintopic } from '@/models/maintopic';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { SearchbarComponent } from '../../searchbar/searchbar.component';
import { SubjectSelectionSharedComponent } from './subject-selection-shared.component';

/** A list of subjects with a field to search it. With `multiple` a button ends the choice, otherwise the first tap. */
@Component({
  selector: 'app-subject-selection-mobile',
  imports: [
    LoadingButtonComponent,
    ReactiveFormsModule,
    SearchbarComponent,
    SubjectSelectionSharedComponent,
    TranslatePipe,
  ],
  templateUrl: './subject-selection-mobile.component.html',
})
export class SubjectSelectionMobileComponent {
  readonly headingTranslationKey = input.required<string>();
  readonly placeholderTranslationKey = input.required<string>();
  /** Lists the subjects of this exam in place of the ordinary ones. */
  readonly examId = input<number>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly maintopicsSelected = output<Maintopic[]>();

  protected readonly subjectsFormControl = new FormControl<Maintopic[]>([], { nonNullable: true });
  protected readonly filterFormControl = new FormControl({ value: '', disabled: true }, { nonNullable: true });
  protected readonly isBusy = signal(false);
  protected readonly selectedSubjects = toSignal(this.subjectsFormControl.valueChanges, { initialValue: [] });
  protected readonly list = viewChild.required(SubjectSelectionSharedComponent);
}
