/*
 * Maps a single path segment, the exercise's id, to its page.
 */
import { Routes } from '@angular/router';
import { ExercisePageComponent } from './exercises/exercise-page/exercise-page.component';

export const routes: Routes = [{ path: ':exerciseId', title: 'Exercise', component: ExercisePageComponent }];
