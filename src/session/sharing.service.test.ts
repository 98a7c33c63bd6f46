/*
 * Runs the sharing service on real stores, with a fake server, phone and dialogs. beforeEach
 * rebuilds all of it, and a test may still change onServer, the phone or updateStudyset before it
 * shares something. The dialog stub confirms a question at once. What was shared is read from the
 * calls of navigator.share, which the Capacitor plugin uses in a browser.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom, of, throwError } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FakePhone } from '@/core/platform/phone.testing';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetFactory } from '@/models/studyset.factory';
import { User } from '@/models/user';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { CustomDialogService, SimpleDialogOptions } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { AnalyticsService } from './analytics.service';
import { SharingService } from './sharing.service';
import { TargetMarketService } from './target-market.service';

/**
 * The three form one tree, with two subtopics that point to the root. None sets shared, and the
 * tests rely on them being private by default.
 */
const root = StudysetFactory.create({ id: 1, name: 'Optics', subtopicCount: 2 });
const lenses = StudysetFactory.create({ id: 2, name: 'Lenses', parentId: 1 });
const waves = StudysetFactory.create({ id: 3, name: 'Waves', parentId: 1 });
const location = 'subjects';

describe('SharingService', () => {
  let phone: FakePhone;
  const shareSheet = vi.fn(async () => undefined);
  const analytics = new FakeAnalytics();
  const updateStudyset = vi.fn();
  /** Alerts and questions, by the keys of their texts. */
  let dialogs: (string | undefined)[];
  // What the server answers to a request for a studyset, whatever id is asked for.
  let onServer: Studyset;
  let service: SharingService;
  let store: StudysetsStoreFacade;

  beforeEach(() => {
    vi.clearAllMocks();
    vi.spyOn(console, 'error').mockReturnValue();
    phone = new FakePhone();
    dialogs = [];
    onServer = root;
    // Answers with the studyset of the builder. Set again for each test, since one of them
    // replaces it by a failure.
    updateStudyset.mockImplementation(({ studyset }: StudysetUpdateBuilder) => of(studyset));
    Object.assign(navigator, { share: shareSheet });
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [studysetsFeature.name]: studysetsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        phone.providers,
        { provide: StudysetsService, useValue: { updateStudyset, getStudyset: () => of(onServer) } },
        { provide: TargetMarketService, useValue: { resolveWebAppUrl: () => 'app.quillora.example' } },
        { provide: AnalyticsService, useValue: analytics },
        provideTexts({ get: (key, { subjectName = '' } = {}) => `${key} ${subjectName}` }),
        {
          provide: CustomDialogService,
          useValue: {
            showAlertMessage: (key: string) => dialogs.push(key),
            showSimpleDialog: ({ textTranslationKey, confirmHandler }: SimpleDialogOptions) => {
              dialogs.push(textTranslationKey);
              // Returns the promise of the handler, so a test that awaits the sharing also waits
              // for the update and the share sheet.
              return confirmHandler?.();
            },
          },
        },
      ],
    });
    service = TestBed.inject(SharingService);
    store = TestBed.inject(StudysetsStoreFacade);
    // The ampersand in ref_id shows whether links encode it: it has to arrive as %26.
    TestBed.inject(UserStoreFacade).setUser(
      User.fromJson({ id: 1, user: {}, settings: {}, testgroups: [], ref_id: 'a&b' }),
    );
  });

  const sharedLinks = () => shareSheet.mock.calls.map(([content]: unknown[]) => (content as ShareData).url);

  it('asks to make the whole studyset public before one of its subtopics is shared', async () => {
    store.insertSubtopics(1, [lenses, waves]);
    await service.shareStudyset(lenses, { location });
    expect(dialogs).toEqual(['SHARING.SHARE_SUBSET_WITH_SUBTOPICS_MESSAGE']);
    expect(updateStudyset.mock.calls.map(([builder]) => [builder.studysetId, builder.getBackendBody()])).toEqual([
      [1, { shared: true }],
    ]);
    // The one request was for studyset 1. Waves, with id 3, is marked as shared in the store
    // without a request of its own.
    expect(await firstValueFrom(store.studysetById(3))).toMatchObject({ shared: true });
    expect(shareSheet).toHaveBeenCalledExactlyOnceWith({
      text: 'INVITATION.INVITE_MESSAGE Lenses',
      title: 'INVITATION.INVITE_TITLE Lenses',
      url: 'https://app.quillora.example/studysets/2?ref=a%26b',
    });
  });

  it.each<[string, Partial<Studyset>, string[]]>([
    ['a public one', { shared: true }, []],
    ['one with subtopics', {}, ['SHARING.SHARE_SUBJECT_WITH_SUBTOPICS_MESSAGE']],
    ['one without', { subtopicCount: 0 }, ['SHARING.SHARE_SUBJECT_MESSAGE']],
  ])('shares %s by its id', async (_, fields, questions) => {
    // The test puts no studyset into the store, so loading by id falls through to this one. A
    // public root needs no question; otherwise subtopicCount picks the text, here 2 or 0.
    onServer = { ...root, ...fields };
    await service.shareStudysetWithId(1, { location });
    expect(dialogs).toEqual(questions);
    expect(sharedLinks()).toHaveLength(1);
  });

  it('tells when a studyset could not be made public, and shares nothing', async () => {
    updateStudyset.mockReturnValue(throwError(() => new Error('forbidden')));
    await service.shareStudyset(root, { location });
    // The question about making it public was logged before, hence the last entry. No link may
    // follow, because sharing waits for the update.
    expect(dialogs.at(-1)).toBe('ERROR.ERROR_SHARE_SUBJECT');
    expect(sharedLinks()).toEqual([]);
  });

  it('shares nothing without a connection but invitations to a study group', async () => {
    phone.isConnected = false;
    await service.shareApp();
    await service.shareStudyset({ ...root, shared: true }, { location });
    await service.shareStudysetWithId(1, { location });
    // One alert for each of the three calls: shareStudysetWithId gives up before it reaches
    // shareStudyset, which would alert again.
    expect(dialogs).toEqual(Array(3).fill('OFFLINE_MODE.DISCLAIMERS.SHARING_OFFLINE_ALERT'));
    expect(analytics.trackEvent).not.toHaveBeenCalled();
    // Lenses has id 2 and parent 1, so both ids in the link have to be 1.
    await service.shareStudygroup(Studygroup.fromJson({ token: 'x=y', members: [] }), lenses);
    expect(sharedLinks()).toEqual([
      'https://app.quillora.example/contribute?token=x%3Dy&subject_id=1&studyset_id=1&ref=a%26b',
    ]);
  });

  it.each([true, false])('invites to the app on a phone only (phone: %s)', async (isDevice) => {
    phone.isDevice = isDevice;
    await service.shareApp();
    // In a browser shareApp stops before it gets to the share sheet, so no invitation is counted
    // either.
    expect(analytics.trackSingularEvent).toHaveBeenCalledTimes(isDevice ? 1 : 0);
    expect(sharedLinks()).toEqual(
      isDevice
        ? [
            'https://app.quillora.example/register?web_source=activeuserreferral&utm_medium=mobileapp&utm_term=mailreferral&ref=a%26b',
          ]
        : [],
    );
  });

  it.each<[string, Studyset, Partial<Studyset>, boolean]>([
    ['a root studyset of their own', root, {}, true],
    ['a subtopic whose root they may share', lenses, {}, true],
    [
      'a subtopic whose root they may not share',
      lenses,
      { permissions: { ...root.permissions, shareStudyset: false } },
      false,
    ],
  ])('knows whether a user may share %s', async (_, studyset, rootFields, expected) => {
    // Matters to the subtopic rows only: a root has no parent, so the first row is answered
    // without the server.
    onServer = { ...root, ...rootFields };
    expect(await firstValueFrom(service.canShareStudyset(studyset))).toBe(expected);
  });
});
