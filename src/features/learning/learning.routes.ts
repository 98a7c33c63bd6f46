import { Route, Routes } from '@angular/router';
import { StubPageComponent } from '@/ui/widgets/stub-page/stub-page.component';
import { LearnFlashcardsPageComponent } from './practice/learn-flashcards-page/learn-flashcards-page.component';
import { SpacedRepetitionMode } from './public/learning.types';

const spacedRepetition = (mode: SpacedRepetitionMode): Route => ({
  path: `${mode}/spaced-repetition`,
  title: 'Spaced repetition',
  data: { mode },
  loadComponent: () =>
    import('./spaced-repetition/spaced-repetition-page/spaced-repetition-page.component').then(
      (m) => m.SpacedRepetitionPageComponent,
    ),
});

/** What people do with the flashcards of one studyset. */
export const routes: Routes = [
  { path: 'learn', title: 'Practice', component: LearnFlashcardsPageComponent },
  spacedRepetition(SpacedRepetitionMode.LEARN),
  spacedRepetition(SpacedRepetitionMode.REVIEW),
  { path: 'learn/:flashcardId', title: 'Practice', component: LearnFlashcardsPageComponent },
  { path: '**', title: 'Flashcards', component: StubPageComponent },
];
