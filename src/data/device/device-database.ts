import { AbstractType } from '@angular/core';
import { AnswersWithPromises, injectLazily } from '@/core/util/inject-lazily';

/** Where a repository comes from: the device's database, which loads with the first call to one of them. */
export function fromDeviceDatabase<Repository extends AnswersWithPromises<Repository>>(
  repository: AbstractType<Repository>,
): Repository {
  return injectLazily<Repository>(async () => {
    const { inMemoryRepositories } = await import('./in-memory-repositories');
    return inMemoryRepositories.find(({ provide }) => provide === repository)?.useExisting;
  });
}
