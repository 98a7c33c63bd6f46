/*
 * Mounts the selection modal over a real ContentDestinationService whose own dependencies are
 * stubs, clicks two rows in a row and destroys the component. One generation must have been
 * started, for the first row, and it must still be subscribed to after the modal is gone. The
 * component's template is replaced, so the test covers the path from a click to the flashcard
 * service and not the look of the list.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject, of } from 'rxjs';
import { SentryService } from '@/core/errors/sentry.service';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FetchStudysetsService } from '@/data/api/studysets/fetch-studysets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { SmartExplainFlashcardService } from '@/features/quiz-ai/public/smart-explain-flashcard.service';
import { SmartExplainGenerationService } from '@/features/quiz-ai/public/smart-explain-generation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { ExamJourneyTrackingService } from '../../exam-journey-tracking.service';
import { StudysetToastService } from '../../studyset-toast.service';
import { CreateStudysetModalService } from '../create-studyset-modal.service';
import { FlashcardsDestinationSelectionModalComponent } from './content-destination-selection-modal.component';

/** Only the rows: the frame around them belongs to Ionic. */
const template = `
  @for (studyset of studysetInfos(); track studyset.id) {
    <button (click)="destinationSelected({ studysetId: studyset.id, name: studyset.name })"></button>
  }
`;
/**
 * The ids are the index plus one: Cells is 1 and Plants is 2. The expectation below relies on
 * Cells being the first row.
 */
const studysets = ['Cells', 'Plants'].map((name, id) => ({ id: id + 1, name, colorId: 1, subtopics: [] }));

describe('FlashcardsDestinationSelectionModalComponent', () => {
  it('generates flashcards once, and to the end when it is closed meanwhile', () => {
    // This never emits or completes, so the work stays pending through the whole test. That keeps
    // the component busy during the second click, and lets `observed` tell at the end whether
    // anybody is still subscribed.
    const generation$ = new Subject<boolean>();
    const addAiGeneratedFlashcardsToStudyset = vi.fn(() => generation$);
    // Called before the generation starts, so it has to exist. It ignores its callback, so nothing
    // asks the modal to close.
    const showToastAndNavigateToStudyset = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideTexts(),
        ...[
          CreateStudysetModalService,
          CustomDialogService,
          ExamJourneyTrackingService,
          FetchStudysetsService,
          FlashcardsProxyService,
          LoadingService,
          SentryService,
          StudysetToastService,
          StudysetsStoreFacade,
          UtilsService,
        ].map((provide) => ({ provide, useValue: {} })),
        { provide: MaintopicsStoreFacade, useValue: { maintopicEntities$: of({}) } },
        { provide: SmartExplainGenerationService, useValue: {} },
        {
          provide: SmartExplainFlashcardService,
          useValue: { addAiGeneratedFlashcardsToStudyset, showToastAndNavigateToStudyset },
        },
        { provide: StudysetsService, useValue: { getStudysetsForFlashcardMove: () => of(studysets) } },
      ],
    });
    // The override has to come before the component is created. With empty imports the child
    // components need no providers here.
    TestBed.overrideComponent(FlashcardsDestinationSelectionModalComponent, { set: { imports: [], template } });
    const fixture = TestBed.createComponent(FlashcardsDestinationSelectionModalComponent);
    fixture.componentRef.setInput('mode', 'addAi');
    fixture.componentRef.setInput('summary', { title: 'Osmosis', content: '' });
    // Runs ngOnInit, and `of(studysets)` answers synchronously, so both rows are there after this
    // one pass.
    fixture.detectChanges();
    const host: HTMLElement = fixture.nativeElement;
    const rows = host.querySelectorAll('button');
    expect(rows).toHaveLength(2);
    // No change detection runs between the two clicks. The second is stopped by the check inside
    // destinationSelected, not by a button that was disabled in the meantime.
    for (const row of rows) row.click();
    fixture.destroy();
    expect(addAiGeneratedFlashcardsToStudyset).toHaveBeenCalledExactlyOnceWith({
      studysetId: 1,
      summaryTitle: 'Osmosis',
    });
    // Checked after the destruction on purpose: if the component ended its subscription with
    // itself, this would be false.
    expect(generation$.observed).toBe(true);
  });
});
