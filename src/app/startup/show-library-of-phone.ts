import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MaintopicsRepository } from '@/data/device/maintopics.repository';
import { StudysetsRepository } from '@/data/device/studysets.repository';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { MaintopicRequestParams } from '@/models/maintopic-request-params';

/** So that the list of the user is asked for all the same. */
const NOBODY: MaintopicRequestParams = {
  countryId: undefined,
  classLevel: undefined,
  exams: undefined,
  schoolType: undefined,
  userGroup: undefined,
};

/** Lets the library show what the phone has until the server has answered, which takes long on a bus. */
export async function showLibraryOfPhone(): Promise<void> {
  const authStore = inject(AuthStore);
  const maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  const studysetsStoreFacade = inject(StudysetsStoreFacade);
  const maintopicsRepository = inject(MaintopicsRepository);
  const studysetsRepository = inject(StudysetsRepository);

  const { userId } = authStore;
  if (userId === undefined) return;
  const [maintopics, studysets] = await Promise.all([
    maintopicsRepository.getMaintopics(),
    studysetsRepository.getStudysets(),
  ]);
  const isLate = authStore.userId !== userId || (await firstValueFrom(studysetsStoreFacade.studysetsLoaded$));
  if (isLate || !studysets.length) return;
  if (!(await firstValueFrom(maintopicsStoreFacade.allMaintopics$)).length)
    maintopicsStoreFacade.setMaintopics(maintopics, NOBODY);
  studysetsStoreFacade.setStudysets(studysets);
}
