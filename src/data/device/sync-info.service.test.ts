/*
 * Lets the first read of the kept studysets fail and the second succeed. A subscriber hears false
 * before any read has ended, nothing from the failure, and true once a change announced on the bus
 * leads to the second read.
 */
import { TestBed } from '@angular/core/testing';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { CrossTableQueryService } from './cross-table-query.service';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { SyncInfoService } from './sync-info.service';

it('goes on telling whether the device keeps studysets after a read has failed', async () => {
  const getOfflineStudysetIds = vi.fn().mockRejectedValueOnce(new Error('disk full')).mockResolvedValue([4]);
  TestBed.configureTestingModule({
    providers: [
      new FakePhone().providers,
      { provide: CrossTableQueryService, useValue: {} },
      { provide: OfflineStudysetsRepository, useValue: { getOfflineStudysetIds } },
    ],
  });
  const answers: boolean[] = [];
  TestBed.inject(SyncInfoService).hasSynchronizedStudysets$.subscribe((answer) => answers.push(answer));
  // The failing read has to have begun before the change is announced, or the test would not show
  // that the stream outlives it.
  await vi.waitFor(() => expect(getOfflineStudysetIds).toHaveBeenCalled());
  TestBed.inject(StudysetMessageService).sendOnStudysetListChanged();
  await vi.waitFor(() => expect(answers).toEqual([false, true]));
});
