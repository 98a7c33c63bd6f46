import { Observable } from 'rxjs';
import { ProxyService } from '@/data/api/proxy.service';
import { FlashcardChunk } from '@/data/models/flashcard-chunk';
import { FlashcardFilterSettings } from '@/data/models/flashcard-filter-settings';
import { AdFlashcardProvider } from '@/data/models/flashcard.factory';
import { FlashcardPaging } from './flashcards-online.service';

/** The cards for a quiz, and those that show an advertisement between others. */
export abstract class FlashcardsBaseService extends ProxyService {
  /** In the order of the server, so only with a connection. */
  abstract getInitialFlashcards(
    studysetId: number,
    settings: FlashcardFilterSettings,
    paging: FlashcardPaging,
  ): Observable<FlashcardChunk>;

  readonly getFlashcardForAd = AdFlashcardProvider.getFlashcardForAd;
}
