/*
 * Maps paths to the practice page and, for each mode, to the spaced repetition page, with the ad
 * reward guard before them. The router takes the first match, so the path with :flashcardId stands
 * last: it accepts whatever single segment follows "learn/".
 */
import { Route, Routes } from '@angular/router';
import { adRewardGuard } from '@/features/feed/public/ad-reward.guard';
import { LearnFlashcardsPageComponent } from './practice/learn-flashcards-page/learn-flashcards-page.component';
import { SpacedRepetitionMode } from './public/learning.types';

const practice = (path: string): Route => ({
  path,
  title: 'Practice',
  data: { mode: 'practice' },
  canActivate: [adRewardGuard],
  component: LearnFlashcardsPageComponent,
});

const spacedRepetition = (mode: SpacedRepetitionMode): Route => ({
  path: `${mode}/spaced-repetition`,
  title: 'Spaced repetition',
  data: { mode },
  canActivate: [adRewardGuard],
  // Fetches the page's code on first navigation, whereas the practice page is imported directly.
  loadComponent: () =>
    import('./spaced-repetition/spaced-repetition-page/spaced-repetition-page.component').then(
      (m) => m.SpacedRepetitionPageComponent,
    ),
});

/** What people do with the flashcards of one studyset. */
export const routes: Routes = [
  practice('learn'),
  spacedRepetition(SpacedRepetitionMode.LEARN),
  spacedRepetition(SpacedRepetitionMode.REVIEW),
  practice('learn/:flashcardId'),
];
