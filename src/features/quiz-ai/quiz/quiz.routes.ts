import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { adRewardGuard } from '@/features/feed/public/ad-reward.guard';
import { FlashcardQuizService } from '../public/flashcard-quiz.service';
import { QuizPageComponent } from './quiz-page/quiz-page.component';

/** A quiz begins with its settings. Whoever opens its address finds them on the studyset's page. */
const quizGuard: CanActivateFn = (route, state) => {
  const id = Number(route.paramMap.get('studysetId'));
  if (inject(FlashcardQuizService).currentQuiz()?.studyset.id !== id) return inject(Router).parseUrl(`/studyset/${id}`);
  // As a guard of its own it would run at the same time
  return adRewardGuard(route, state);
};

export const routes: Routes = [
  { path: '', title: 'AI exam', component: QuizPageComponent, data: { mode: 'quiz' }, canActivate: [quizGuard] },
];
