/*
 * Drives the modal through its rendered template, with real store reducers and with the tag
 * request, dialogs and analytics replaced. The function open builds a component for a card that
 * has two of five known tags. The add function it returns types a name, waits for addTag and reads
 * back the field and both lists. The mocks are shared by the tests, so open clears them first.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { AuthStore } from '@/core/auth/auth.store';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { tagsFeature } from '@/data/store/tags/tags.slice';
import { StudysetFactory } from '@/models/studyset.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { TagInputModalComponent } from './tag-input-modal.component';

const tag = (id: number, name: string) => ({ id, name, colorId: 0, flashcardCount: 0, creator: 1 });
/**
 * The same objects go into `tags` and `allParentTags`, so the modal has to leave ids 1 and 2 out
 * of its proposals.
 */
const onCard = [tag(1, 'Exam'), tag(2, 'Cells')].map((each) => ({ ...each, isSelfApplied: true }));
const others = [tag(3, 'Biology'), tag(4, 'Tissue'), tag(5, 'Enzymes')];

describe('TagInputModalComponent', () => {
  const createTag = vi.fn<TagsProxyService['createTag']>();
  const showAlertMessage = vi.fn();
  const setTagsFromModal = vi.fn();

  function open() {
    vi.clearAllMocks();
    // Set anew for each test, because clearing mocks drops the recorded calls but keeps an
    // implementation, such as a rejection set by another test.
    createTag.mockImplementation(async (_, name, colorId) => ({ ...tag(9, name), colorId }));
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [appStateFeature.name]: appStateFeature.reducer,
          [tagsFeature.name]: tagsFeature.reducer,
        }),
        { provide: AnalyticsService, useValue: { trackEvent: vi.fn() } },
        { provide: CustomDialogService, useValue: { showAlertMessage } },
        { provide: TagsProxyService, useValue: { createTag } },
      ],
    });
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: '' });
    const fixture = TestBed.createComponent(TagInputModalComponent);
    fixture.componentRef.setInput('studyset', StudysetFactory.create({ id: 1 }));
    fixture.componentRef.setInput('tags', onCard);
    fixture.componentRef.setInput('allParentTags', [...onCard, ...others]);
    fixture.componentRef.setInput('delegate', { setTagsFromModal });
    fixture.detectChanges();
    const host = fixture.nativeElement as HTMLElement;
    const field = host.querySelector('input')!;
    // Goes through the input event as typing does; an empty name adds nothing and only renders and
    // reads the lists again.
    const add = async (name: string) => {
      field.value = name;
      field.dispatchEvent(new Event('input'));
      await fixture.componentInstance.addTag();
      fixture.detectChanges();
      const namesIn = (list: string) =>
        [...host.querySelectorAll(`[data-cy=${list}] .name`)].map(({ textContent }) => textContent);
      return { text: field.value, tags: namesIn('tags'), proposed: namesIn('proposed-tags') };
    };
    return { add, component: fixture.componentInstance, field };
  }

  // Colour 5 comes from two tags on the card and three proposed ones: 2 + 3 = 5, and 5 % 6 is 5.
  // Where the colour is undefined, createTag must not be called.
  it.each([
    ['creates what does not exist', 'Energy', 5, { text: '', tags: ['Energy', 'Exam', 'Cells'] }],
    [
      'takes what exists, however it is written',
      'biology',
      undefined,
      { text: '', tags: ['Biology', 'Exam', 'Cells'] },
    ],
    ['keeps the text of what the card has already', 'EXAM', undefined, { text: 'EXAM', tags: ['Exam', 'Cells'] }],
  ])('%s', async (_, name, colorId, expected) => {
    const { add } = open();
    expect(await add(name)).toMatchObject(expected);
    expect(createTag.mock.calls.map((call) => call[2])).toEqual(colorId === undefined ? [] : [colorId]);
  });

  it('offers a tag again that was created and taken off, and does not create it twice', async () => {
    const { add, component } = open();
    await add('Energy');
    // New tags go in front, so index 0 is Energy.
    component.onRemoveTag(0);
    expect((await add('')).proposed).toEqual(['Biology', 'Tissue', 'Enzymes', 'Energy']);
    await add('energy');
    expect(createTag).toHaveBeenCalledOnce();
  });

  it('creates a tag once for two taps, and keeps the text when that fails', async () => {
    const { add, component } = open();
    // Must follow open, which would replace it with the successful answer.
    createTag.mockRejectedValue(new Error('500'));
    // Not awaited: addTag runs up to the pending createTag call, so the next call meets an
    // addition in progress and gets the same promise.
    const first = add('Energy');
    await component.addTag();
    expect(await first).toMatchObject({ text: 'Energy', tags: ['Exam', 'Cells'] });
    expect(createTag).toHaveBeenCalledOnce();
    expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('ERROR.ERROR_CREATE_TAG');
    expect(setTagsFromModal).not.toHaveBeenCalled();
  });
});
