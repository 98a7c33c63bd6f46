/*
 * Starts the service for exercise ratings, and loads its code only if storage holds some that were
 * not sent.
 */
import { Injector, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';

/** Those that were left when the app was closed. */
export async function sendUnsentExerciseRatings(): Promise<void> {
  // Fetched up front, since the injection context does not outlast the import below.
  const injector = inject(Injector);
  if (!inject(BrowserStorageService).getItemLocalStorage(AppStorageKey.UNSENT_EXERCISE_RATINGS)) return;
  const { ExerciseRatingsService } = await import('@/data/api/exercises/exercise-ratings.service');
  injector.get(ExerciseRatingsService);
}
