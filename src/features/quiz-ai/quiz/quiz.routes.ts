import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { FlashcardQuizService } from '../public/flashcard-quiz.service';
import { QuizPageComponent } from './quiz-page/quiz-page.component';

/** A quiz begins with its settings. Whoever opens its address finds them on the studyset's page. */
const quizGuard: CanActivateFn = (route) => {
  const id = Number(route.paramMap.get('studysetId'));
  return inject(FlashcardQuizService).currentQuiz()?.studyset.id === id || inject(Router).parseUrl(`/studyset/${id}`);
};

export const routes: Routes = [{ path: '', title: 'AI exam', component: QuizPageComponent, canActivate: [quizGuard] }];
