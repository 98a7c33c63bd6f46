/*
 * Finds and fills the fields of the flashcard editor, and reads back what was sent when cards were
 * made or changed. A test types through FlashcardEditor and saves, then takes the bodies from
 * savedFlashcards and turns them into plain text with toTexts.
 */
import { type Locator, type Page } from '@playwright/test';
import type { Account } from '../log-in.ts';
import { visiblePage } from './tabs.ts';

/** The page on which a flashcard is written or changed. */
export class FlashcardEditor {
  readonly save: Locator;
  readonly error: Locator;
  private readonly page: Page;

  constructor(page: Page) {
    this.page = page;
    // The screen getter reads this.page, so the page has to be assigned first. Locators search
    // when they are used, so the editor need not be open yet.
    this.save = this.screen.getByTestId('save-flashcard');
    this.error = this.screen.getByTestId('editor-error');
  }

  get screen(): Locator {
    return visiblePage(this.page);
  }

  field(name: string): Locator {
    return this.screen.getByRole('textbox', { name, exact: true }).locator('[contenteditable=true]');
  }

  /** Behind what stands there. */
  async type(name: string, text: string): Promise<void> {
    await this.field(name).click();
    // The click may put the caret in the middle of the text; this moves it to the end.
    await this.page.keyboard.press('ControlOrMeta+End');
    await this.page.keyboard.type(text);
  }
}

interface SavedFlashcard {
  readonly question_html: readonly { readonly text: string }[];
  readonly answer_html: readonly { readonly text: string; readonly is_correct: boolean }[];
  readonly shared: number;
  readonly tags: readonly number[];
  readonly flashcard_image_ids: readonly number[];
  readonly hint_html: readonly string[];
  readonly solution_html: string;
}

/** Question and answers, as people read them. */
export function toTexts({ question_html: [question], answer_html: answers }: SavedFlashcard): [string, string[]] {
  // Strips tags but leaves entities as they are: "<b>cell</b>" becomes "cell". A missing question
  // gives an empty string.
  const toText = (html = '') => html.replace(/<[^>]*>/g, '');
  return [toText(question?.text), answers.map(({ text }) => toText(text))];
}

/** What was sent to make cards, or to change them. */
export async function savedFlashcards(account: Account, method: 'POST' | 'PATCH'): Promise<SavedFlashcard[]> {
  return (await account.calls())
    .filter((call) => call.method === method && /^studysets\/-?\d+\/flashcards\/(\d+\/)?$/.test(call.path))
    .map(({ body }) => JSON.parse(body));
}
