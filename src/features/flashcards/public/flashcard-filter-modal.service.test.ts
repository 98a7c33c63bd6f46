/*
 * Checks what the filter dialog service answers, which events it tracks and how long it reports
 * the dialog as shown. `showModal` sets up the service with fakes and starts one call, and the
 * table supplies the location, the user's answer and the expected outcome. The fake modal keeps
 * the answer and the end of the dialog apart: the answer is there at once, while the test decides
 * when the dialog is gone.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { StudysetFactory } from '@/models/studyset.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { createFakeModal } from '@/ui/overlays/fake-modal.testing';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { FlashcardFilterModalService } from './flashcard-filter-modal.service';

const { LIST, QUIZ } = FlashcardLocation;
/**
 * Names and strings are paired by position, so both lists have to keep the same order.
 */
const [OPEN, ORDER, TAGS, CHANGE, UNCHANGED] = [
  'flashcards_open_filter',
  'flashcard_order_changed',
  'flashcards_filter_by_tag',
  'flashcards_change_filter',
  'flashcards_close_filter_unchanged',
];

describe('FlashcardFilterModalService', () => {
  function showModal(location: FlashcardLocation, answer: FlashcardFilterSettings | undefined) {
    const analytics = new FakeAnalytics();
    // Stays pending until the test resolves it, so that the time between the answer and the end of
    // the dialog can be observed.
    const dismissed = Promise.withResolvers<void>();
    const modal = createFakeModal({ willDismiss: Promise.resolve({ data: answer }), didDismiss: dismissed.promise });
    TestBed.configureTestingModule({
      providers: [
        provideTexts(),
        { provide: AnalyticsService, useValue: analytics },
        { provide: ModalController, useValue: { create: async () => modal } },
      ],
    });
    // Has to follow the configuration, since the testing module cannot be configured any more once
    // something was injected.
    const service = TestBed.inject(FlashcardFilterModalService);
    const delegate = { setFilterSettings: vi.fn(), destroy: vi.fn() };
    const result = service.showModal(
      {
        location,
        initialFilterSettings: getDefaultFilterSettings(location),
        studyset: StudysetFactory.create({ id: 1 }),
        studysetTags: [{ id: 1, name: 'Exam', colorId: 0, flashcardCount: 1 }],
        showUniversityCreators: true,
        untaggedItemsCount: 0,
      },
      delegate,
    );
    // `isShown` subscribes anew on every call and so reads the state of that moment. `result` is
    // still a promise.
    return { analytics, delegate, dismissed, isShown: () => firstValueFrom(service.isShown$), result };
  }

  // Starts from the defaults of the location, so that a row names just what differs.
  const changed = (location: FlashcardLocation, changes: Partial<FlashcardFilterSettings>) => ({
    ...getDefaultFilterSettings(location),
    ...changes,
  });
  // The events are compared in order. With the tags [-1, 1] the order mode stays at its default,
  // so the tag event comes without an order event, followed by the general change. Both quiz rows
  // expect no events.
  it.each<[string, FlashcardLocation, FlashcardFilterSettings | undefined, boolean, string[]]>([
    ['nothing when dismissed', LIST, undefined, false, [OPEN, UNCHANGED]],
    ['nothing when confirmed without a change', LIST, changed(LIST, { filterTagIds: [] }), false, [OPEN, UNCHANGED]],
    ['a new order', LIST, changed(LIST, { orderMode: FlashcardOrderMode.OLDEST_FIRST }), true, [OPEN, ORDER, CHANGE]],
    ['other tags', LIST, changed(LIST, { filterTagIds: [-1, 1] }), true, [OPEN, TAGS, CHANGE]],
    ['the settings of a quiz, even unchanged', QUIZ, changed(QUIZ, {}), true, []],
    ['nothing for a quiz that is not started', QUIZ, undefined, false, []],
  ])('answers with %s', async (_, location, answer, isAnswered, events) => {
    const { analytics, delegate, dismissed, isShown, result } = showModal(location, answer);
    // `toBe` demands the very object that the modal answered with, not an equal copy.
    expect(await result).toBe(isAnswered ? answer : undefined);
    expect(analytics.actions).toEqual(events);
    // Holds for every row, whether the dialog was confirmed or dismissed.
    expect(delegate.destroy).toHaveBeenCalledOnce();
    expect(await isShown()).toBe(true);
    dismissed.resolve();
    // Gives the service's own reaction to the dismissal the time to run before the state is read
    // again.
    await dismissed.promise;
    expect(await isShown()).toBe(false);
  });
});
