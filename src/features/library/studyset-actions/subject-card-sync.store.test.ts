import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, NEVER, of } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import {
  ImagesDownloadProgressEvent,
  SyncDataPendingEvent,
  SyncInProgressEvent,
  SyncQueuedEvent,
} from '@/core/bus/sync-event';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { ServerContactService } from '@/core/http/server-contact.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { SyncDataDeletionService } from '@/data/device/sync-data-deletion.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { StudysetSynchronizationService, SyncRequestOptions } from '@/session/sync/studyset-synchronization.service';
import { SyncState } from '@/ui/kit/sync-button/sync-state';
import { CustomDialogService, SimpleDialogOptions } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SubjectCardSyncStore } from './subject-card-sync.store';

const { SYNCHRONIZED, NOT_SYNCHRONIZED, IN_PROGRESS, ERROR } = SyncState;
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('SubjectCardSyncStore', () => {
  let isOnDevice: boolean;
  let connection$: BehaviorSubject<{ readonly isConnected: boolean }>;
  let hasWifi: boolean;
  let synchronize: (options: Partial<SyncRequestOptions>) => Promise<void>;
  let isRemoved: boolean;
  let store: SubjectCardSyncStore;

  beforeEach(() => {
    isOnDevice = true;
    isRemoved = true;
    hasWifi = true;
    synchronize = async () => undefined;
    connection$ = new BehaviorSubject<{ readonly isConnected: boolean }>({ isConnected: true });
    const answer = (value: object) => ({ useValue: value });
    TestBed.configureTestingModule({
      providers: [
        SubjectCardSyncStore,
        { provide: EnvironmentBase, useValue: environment },
        { provide: AppStoreFacade, ...answer({ connectionInfo$: connection$ }) },
        { provide: NetworkService, ...answer({ hasWifiConnection: () => hasWifi, isConnected: () => true }) },
        { provide: ServerContactService, ...answer({ isLost$: of(false) }) },
        { provide: PlatformService, ...answer({ isDevice: true }) },
        { provide: TranslationService, ...answer({ get: (key: string) => key }) },
        { provide: StudysetsStoreFacade, ...answer({ studysetById: () => NEVER }) },
        { provide: AnalyticsService, ...answer({ trackEvent: () => undefined }) },
        { provide: UtilsService, ...answer({}) },
        { provide: SyncDataDeletionService, ...answer({ removeSynchronizedData: async () => isRemoved }) },
        {
          provide: StudysetSynchronizationService,
          ...answer({ synchronizeStudyset: (_: number, options: Partial<SyncRequestOptions>) => synchronize(options) }),
        },
        {
          provide: CustomDialogService,
          ...answer({ showSimpleDialog: ({ confirmHandler }: SimpleDialogOptions) => confirmHandler?.() }),
        },
        {
          provide: SyncInfoService,
          ...answer({
            getSyncInfoForStudyset: async () => isOnDevice,
            isSyncAllowed: async () => ({ syncAllowed: true, syncAvailable: true }),
            getDownloadViaMobileNetwork: () => false,
          }),
        },
      ],
    });
  });

  async function follow(studysetId = 5) {
    store = TestBed.inject(SubjectCardSyncStore);
    store.setStudysetId(studysetId);
    await settled();
    return (event: Parameters<MessageService['sendSyncEvent']>[0]) =>
      TestBed.inject(MessageService).sendSyncEvent(event);
  }
  const running = (syncInProgress: boolean, syncSuccessful?: boolean) =>
    new SyncInProgressEvent({ studysetId: 5, syncInProgress, syncSuccessful });

  it('stays usable offline while an update of what lies on the device waits for the network', async () => {
    const send = await follow();
    send(new SyncQueuedEvent({ studysetId: 5 }));
    connection$.next({ isConnected: false });
    expect(store.syncViewModel()).toMatchObject({ syncState: IN_PROGRESS, disabled: false });
  });

  it('can’t be opened offline without its data', async () => {
    isOnDevice = false;
    await follow();
    connection$.next({ isConnected: false });
    expect(store.syncViewModel()).toMatchObject({ syncState: NOT_SYNCHRONIZED, disabled: true });
  });

  it('does not claim to be on the device when only changes were sent', async () => {
    isOnDevice = false;
    const send = await follow();
    send(running(true));
    send(running(false, true));
    await settled();
    expect(store.syncViewModel()).toMatchObject({ syncState: NOT_SYNCHRONIZED, isSwitchedOn: false });
  });

  it('tells how a first download goes, and offers to try again when it fails', async () => {
    isOnDevice = false;
    const send = await follow();
    let fail: () => void = () => undefined;
    synchronize = () => new Promise((_, reject) => (fail = () => reject(new Error())));
    store.toggle(true);
    await settled();
    send(running(true));
    send(new ImagesDownloadProgressEvent({ studysetId: 5, imagesDownloadedCount: 3, totalImagesCount: 10 }));
    expect(store.syncViewModel()).toMatchObject({
      syncTextTranslationKey: 'SUBJECT_CARD.INITIAL_SYNC_IN_PROGRESS',
      syncSubText: '3 / 10 SUBJECT_CARD.IMAGES_DOWNLOADED',
      disabled: true,
    });
    fail();
    await settled();
    expect(store.syncViewModel()).toMatchObject({ syncState: ERROR, isSwitchedOn: false, isSwitchDisabled: false });
    synchronize = async () => {
      isOnDevice = true;
      send(running(false, true));
    };
    store.syncViewModel().syncSubAction?.();
    await settled();
    expect(store.syncViewModel()).toMatchObject({ syncState: SYNCHRONIZED, isSwitchedOn: true });
  });

  it('takes the offer to load the rest away with the next news', async () => {
    const send = await follow();
    send(running(false, true));
    send(new SyncDataPendingEvent({ studysetId: 5 }));
    await settled();
    expect(store.syncViewModel()).toMatchObject({
      syncSubText: 'SUBJECT_CARD.SYNCHRONIZED_DATA_PENDING',
      syncSubAction: expect.any(Function),
    });
    send(running(true));
    expect(store.syncViewModel()).toMatchObject({ syncSubAction: undefined, syncSubText: '' });
  });

  it('tries again over the mobile network once the user has allowed it', async () => {
    [isOnDevice, hasWifi] = [false, false];
    await follow();
    const tries: boolean[] = [];
    synchronize = ({ downloadViaMobileNetwork = false }) => {
      tries.push(downloadViaMobileNetwork);
      return Promise.reject(new Error());
    };
    store.toggle(true);
    await settled();
    store.syncViewModel().syncSubAction?.();
    await settled();
    expect(tries).toEqual([true, true]);
  });

  it('says that the data are still there when they could not be removed', async () => {
    isRemoved = false;
    await follow();
    store.toggle(false);
    await vi.waitFor(() =>
      expect(store.syncViewModel()).toMatchObject({ syncState: SYNCHRONIZED, isSwitchedOn: true }),
    );
  });
});
