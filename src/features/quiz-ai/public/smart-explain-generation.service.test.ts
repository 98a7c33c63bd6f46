/*
 * Tests the saving of notes and the making of flashcards with the services in between left real
 * and only the outer ones replaced. A note therefore passes through the real summary actions down
 * to the faked `SummaryService`, where the final HTML can be checked. Flashcards are requested
 * through `SmartExplainFlashcardService`, so its handling of errors is covered too. The mocks are
 * shared by the tests and cleared before each one.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom, lastValueFrom, of, throwError } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { FlashcardChangesService } from '@/data/api/flashcards/flashcard-changes.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ShareSelectionPopoverService } from '@/features/studyset-creation/public/share-selection-popover.service';
import { StudysetFactory } from '@/models/studyset.factory';
import { Summary } from '@/models/summary';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SmartExplainFlashcardService } from './smart-explain-flashcard.service';
import { SmartExplainGenerationService } from './smart-explain-generation.service';
import { BulkGenerateFlashcardsService } from './tasks/bulk-generate-flashcards.service';

const studyset = StudysetFactory.create({ id: 2, name: 'Cells' });
/**
 * Holds what plain text must not lose on its way to HTML: a less-than sign directly before a
 * letter, which could be taken for a tag, an ampersand and a line break.
 */
const summary = { title: 'Osmosis', content: 'Water moves when x<y & more.\nThen it stops.' };

describe('SmartExplainGenerationService', () => {
  const generate = vi.fn();
  const onGenerated = vi.fn();
  // Succeeds by default; a test that needs a failure overrides a single call.
  const bulkUpdateSummaryElements = vi.fn<SummaryService['bulkUpdateSummaryElements']>(() => of(undefined));
  const trackEvent = vi.fn();
  const showAlertMessage = vi.fn(async () => undefined);
  const showToastMessage = vi.fn();

  beforeEach(() => {
    // Forgets the recorded calls but keeps the default implementations given above, so saving a
    // note still succeeds in the next test.
    vi.clearAllMocks();
    // The new note comes with one empty element, 51. The text is expected to be written into that
    // element.
    const created = Summary.fromJson({ id: 5, name: summary.title, summary_elements: [{ id: 51, text: '' }] });
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [studysetsFeature.name]: studysetsFeature.reducer }),
        { provide: EnvironmentBase, useValue: environment },
        { provide: AnalyticsService, useValue: { trackEvent } },
        { provide: BulkGenerateFlashcardsService, useValue: { generate } },
        { provide: CustomDialogService, useValue: { showAlertMessage } },
        { provide: FlashcardChangesService, useValue: { onGenerated } },
        // Of what else can be done with notes
        { provide: ReportActionsService, useValue: {} },
        { provide: ShareSelectionPopoverService, useValue: {} },
        { provide: StudysetsService, useValue: { getStudyset: () => of(studyset) } },
        { provide: SummaryService, useValue: { createSummary: () => of(created), bulkUpdateSummaryElements } },
        { provide: UtilsService, useValue: { showToastMessage } },
      ],
    });
    TestBed.inject(StudysetsStoreFacade).setStudyset(studyset);
  });

  // On a failure the service completes without a value, for which `lastValueFrom` would reject.
  // The default value lets the test go on to its expectations.
  const saveNote = (dismissModalHandler: () => void) =>
    lastValueFrom(
      TestBed.inject(SmartExplainGenerationService).fetchStudysetAndGenerateNote({
        studysetId: studyset.id,
        summary,
        dismissModalHandler,
      }),
      { defaultValue: undefined },
    );
  // Needs no default value, unlike the note: a failure arrives as an emitted `false`.
  const makeFlashcards = () =>
    firstValueFrom(
      TestBed.inject(SmartExplainFlashcardService).addAiGeneratedFlashcardsToStudyset({
        studysetId: studyset.id,
        summaryTitle: summary.title,
      }),
    );

  it('saves every character of an explanation, and then lets its dialog go', async () => {
    const dismiss = vi.fn();
    await saveNote(dismiss);
    // The characters are escaped and the line break has become a tag. Had the tag been put in
    // before the escaping, it would show up here as escaped text.
    const text = '<p>Water moves when x&lt;y &amp; more.<br>Then it stops.</p>';
    expect(bulkUpdateSummaryElements).toHaveBeenCalledWith(
      expect.objectContaining({ summaryElementDiffs: [{ summaryElement: { id: 51, text }, hasChanged: true }] }),
    );
    expect(showToastMessage).toHaveBeenCalledOnce();
    // Once, because the button of the toast, which calls the handler again, is not pressed in this
    // test.
    expect(dismiss).toHaveBeenCalledOnce();
  });

  it('tells of a note that could not be saved, and keeps the dialog for another try', async () => {
    const dismiss = vi.fn();
    // Fails for one call only; the last step of saving is the one that breaks, after the note
    // itself was created.
    bulkUpdateSummaryElements.mockReturnValueOnce(throwError(() => new Error('No answer')));
    await saveNote(dismiss);
    expect(showAlertMessage).toHaveBeenCalledWith('SMART_EXPLAIN.ERRORS.GENERATING_NOTES_FAILED');
    expect(showToastMessage).not.toHaveBeenCalled();
    // The handler sits behind the save in the stream, so an error passes it by.
    expect(dismiss).not.toHaveBeenCalled();
  });

  // 15 flashcards are requested and 9 come. Both the studyset's count and the analytics event have
  // to say 9.
  it('counts the flashcards that came, not those that were announced', async () => {
    generate.mockReturnValueOnce(of({ generatedFlashcardCount: 9 }));
    expect(await makeFlashcards()).toBe(true);
    expect(onGenerated).toHaveBeenCalledExactlyOnceWith(studyset, 9);
    expect(trackEvent).toHaveBeenCalledWith(
      expect.objectContaining({ properties: { flashcardAiGenSource: 'explain-ai', flashcardCount: 9 } }),
    );
  });

  it('leaves the count alone when none came', async () => {
    // Throws a plain string, since errors are typed as unknown and need not be an `Error`.
    generate.mockReturnValueOnce(throwError(() => 'too long'));
    expect(await makeFlashcards()).toBe(false);
    // The change is reported only in the success path, so a failed generation must not alter a
    // count.
    expect(onGenerated).not.toHaveBeenCalled();
    expect(showAlertMessage).toHaveBeenCalledWith('SMART_EXPLAIN.ERRORS.GENERATING_FLASHCARDS_FAILED');
  });
});
