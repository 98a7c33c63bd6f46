import { Routes } from '@angular/router';
import { StubPageComponent } from '@/ui/widgets/stub-page/stub-page.component';
import { LearnFlashcardsPageComponent } from './practice/learn-flashcards-page/learn-flashcards-page.component';

/** What people do with the flashcards of one studyset. */
export const routes: Routes = [
  { path: 'learn', title: 'Practice', component: LearnFlashcardsPageComponent },
  { path: 'learn/spaced-repetition', title: 'Spaced repetition', component: StubPageComponent },
  { path: 'learn/:flashcardId', title: 'Practice', component: LearnFlashcardsPageComponent },
  { path: '**', title: 'Flashcards', component: StubPageComponent },
];
