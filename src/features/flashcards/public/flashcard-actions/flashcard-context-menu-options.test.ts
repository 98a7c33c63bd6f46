/*
 * Pins down the whole menu, row by row, for typical pairs of studyset and card. Each case lists
 * the expected keys in display order, so both a wrong condition and a changed order make it fail.
 * The fixtures are copies that differ in a single property, which shows the rule that makes a row
 * appear or vanish.
 */
import { AdFlashcardProvider, FlashcardFactory } from '@/models/flashcard.factory';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { ContributionGroup } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { FlashcardContextMenuOptions } from './flashcard-context-menu-options';

/**
 * Matches the creator of ownCard and not that of foreignCard, which is 2.
 */
const userId = 1;
const own = StudysetFactory.create({ id: 1, contributionGroup: ContributionGroup.CREATOR, isPartnerStudyset: false });
const ofPartner = { ...own, isPartnerStudyset: true };
const foreign = { ...own, contributionGroup: ContributionGroup.CONSUMER };
const ownCard = FlashcardFactory.create({ creator: userId, originalStudysetId: 1 });
const foreignCard = { ...ownCard, creator: 2 };
/**
 * Somebody else's card that is linked, so reporting stays possible while editing and moving do
 * not.
 */
const linkedCard = { ...foreignCard, isReference: true };
const hiddenCard = { ...ownCard, state: FeedbackState.HIDDEN };
/**
 * The content of the advertisement plays no part in the rules; they ask only whether there is one.
 */
const ad = AdFlashcardProvider.getFlashcardForAd({} as never);
const { LIST, SPACED_REPETITION, CONSUMER_STUDYSET } = FlashcardLocation;

it.each([
  ['an own card', own, ownCard, LIST, 'tag edit move hide GLOBAL.DELETE'],
  ['an own card in spaced repetition', own, ownCard, SPACED_REPETITION, 'edit'],
  ['a hidden card', own, hiddenCard, LIST, 'tag edit move unhide GLOBAL.DELETE'],
  ['a hidden card in spaced repetition', own, hiddenCard, SPACED_REPETITION, 'edit'],
  ["a co-author's card", own, foreignCard, LIST, 'tag hide report'],
  ['a linked card', own, linkedCard, LIST, 'tag hide report unlink GLOBAL.REMOVE'],
  ['a linked card in a studyset of a partner', ofPartner, linkedCard, LIST, 'tag hide report GLOBAL.REMOVE'],
  ["somebody else's card", foreign, foreignCard, CONSUMER_STUDYSET, 'add hide report'],
  ['an advertisement', foreign, ad, FlashcardLocation.LEARN, 'report'],
])('the menu of %s', (_, studyset, flashcard, location, rows) => {
  // Filters just as the service does before it opens the menu.
  const shown = FlashcardContextMenuOptions.filter(({ showOption }) =>
    showOption({ studyset, flashcard, location, userId }),
  );
  // Deleting and removing share the key 'delete', so for these the translation key is compared. A
  // linked card has to end in GLOBAL.REMOVE, an own one in GLOBAL.DELETE.
  expect(shown.map(({ key, translationKey }) => (key === 'delete' ? translationKey : key)).join(' ')).toBe(rows);
});
