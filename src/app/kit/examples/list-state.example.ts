/*
 * Shows what can stand in place of a list: a loading state, an error, and an empty state with
 * picture, text and button.
 */
import { Component } from '@angular/core';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ExampleComponent } from '../example.component';

/**
 * Texts are given as keys rather than as wording. Inputs are fixed, so the three states stand side
 * by side and need no class members.
 */
@Component({
  selector: 'app-list-state-example',
  imports: [ExampleComponent, ListStateComponent],
  template: `
    <app-example
      name="In place of a list"
      usage='<app-list-state [errorKey]="hasFailed() ? ‘ERROR.…’ : undefined" [isLoading]="isLoading()" (retried)="load()" />'
    >
      <app-list-state isLoading />
      <app-list-state errorKey="ERROR.ERROR_SUBJECTS_GET" />
      <app-list-state
        buttonKey="SUBJECTS.CREATE_SUBJECT"
        image="assets/illustrations/svgs/my-library_empty-state.svg"
        textKey="SUBJECTS.NO_SUBJECTS"
      />
    </app-example>
  `,
  styles: `
    app-list-state {
      width: 100%;
    }
  `,
})
export class ListStateExample {}
