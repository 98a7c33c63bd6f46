/*
 * Defines the entries of a card's context menu and the conditions under which each one shows. An
 * entry decides by a pure function of the situation: studyset, card, place and user. Small
 * predicates name the single facts, and the entries combine them. The list is filtered by the
 * caller and keeps its order, while the key of the chosen entry tells the actions service what to
 * do.
 */
import { Flashcard } from '@/models/flashcard';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import type { ContextMenuOption } from '@/ui/overlays/context-menu/context-menu.component';

/** What a user can do with one card. */
export const FlashcardContextMenuSelection = {
  HIDE: 'hide',
  UNHIDE: 'unhide',
  REPORT: 'report',
  DELETE: 'delete',
  EDIT: 'edit',
  TAG: 'tag',
  MOVE: 'move',
  ADD: 'add',
  UNLINK: 'unlink',
  GO_TO_STUDYSET: 'go-to-studyset',
} as const;
/**
 * Has the same name as the object above and is the union of its values, such as 'hide' | 'unhide',
 * so a new key extends the type by itself.
 */
export type FlashcardContextMenuSelection =
  (typeof FlashcardContextMenuSelection)[keyof typeof FlashcardContextMenuSelection];

/**
 * Studyset and user may be undefined, so a condition must not take either for granted.
 */
interface Situation {
  readonly studyset: Studyset | undefined;
  readonly flashcard: Flashcard;
  readonly location: FlashcardLocation;
  readonly userId: number | undefined;
}

/**
 * Adds the condition to what the menu itself needs, so the entries can be passed to it after
 * filtering without conversion.
 */
interface FlashcardContextMenuOption extends ContextMenuOption<FlashcardContextMenuSelection> {
  readonly showOption: (situation: Situation) => boolean;
}

/**
 * Is about the studyset, whereas the next one is about the card. In a shared studyset they differ:
 * a co-author's card lies in an own studyset but is not an own card.
 */
const isOwn = ({ studyset }: Situation) => isOwnStudyset(studyset);
const isOwnCard = ({ flashcard, userId }: Situation) => flashcard.creator === userId;
const isHidden = ({ flashcard }: Situation) => flashcard.state === FeedbackState.HIDDEN;
const isAd = ({ flashcard }: Situation) => !!flashcard.advertisement;
/** Not copied into the studyset, only linked. */
const isReference = ({ flashcard }: Situation) => !!flashcard.isReference;
/** There a menu would lead away from the session. */
const isSpacedRepetition = ({ location }: Situation) => location === FlashcardLocation.SPACED_REPETITION;

/** In the order in which they are shown. */
export const FlashcardContextMenuOptions: readonly FlashcardContextMenuOption[] = [
  {
    key: FlashcardContextMenuSelection.GO_TO_STUDYSET,
    translationKey: 'FLASHCARDS.GO_TO_STUDYSET',
    iconClass: 'app-icon-subject',
    // Both are needed: a card with an original studyset shows no such entry in a list, only among
    // search results.
    showOption: ({ flashcard, location }) =>
      !!flashcard.originalStudysetId && location === FlashcardLocation.FLASHCARD_SEARCH,
  },
  {
    key: FlashcardContextMenuSelection.TAG,
    translationKey: 'FLASHCARDS.ADD_TAG',
    iconClass: 'app-icon-add',
    // Does not ask who wrote the card, so a co-author's or a linked card can be tagged too.
    showOption: (situation) => isOwn(situation) && !isAd(situation) && !isSpacedRepetition(situation),
  },
  {
    key: FlashcardContextMenuSelection.EDIT,
    translationKey: 'GLOBAL.EDIT',
    iconClass: 'app-icon-edit',
    // Has no check for spaced repetition, unlike its neighbours; an own card there offers editing
    // and nothing else.
    showOption: (situation) => isOwn(situation) && isOwnCard(situation),
  },
  {
    key: FlashcardContextMenuSelection.MOVE,
    translationKey: 'FLASHCARD_LIST.MOVE_FLASHCARD',
    iconClass: 'app-icon-arrow-forward',
    // Narrower than tagging: the card itself has to be the user's, so a linked card cannot be
    // moved.
    showOption: (situation) => isOwn(situation) && isOwnCard(situation) && !isSpacedRepetition(situation),
  },
  {
    key: FlashcardContextMenuSelection.ADD,
    translationKey: 'FLASHCARDS.ADD_TO_MY_SET',
    iconClass: 'app-icon-save-to-set',
    // Shows only if none of the four applies. Somebody else's card in somebody else's studyset
    // passes; one property such as isReference is enough to drop the entry.
    showOption: (situation) => ![isAd, isOwn, isOwnCard, isReference].some((applies) => applies(situation)),
  },
  {
    key: FlashcardContextMenuSelection.HIDE,
    translationKey: 'FLASHCARDS.FEEDBACK_TEXT_TRASH',
    iconClass: 'app-icon-hide',
    // The check for isHidden here and in the next entry keeps hiding and unhiding from showing
    // together.
    showOption: (situation) => ![isHidden, isAd, isSpacedRepetition].some((applies) => applies(situation)),
  },
  {
    key: FlashcardContextMenuSelection.UNHIDE,
    translationKey: 'FLASHCARDS.FEEDBACK_TEXT_UNHIDE',
    iconClass: 'app-icon-reveal',
    showOption: (situation) => isHidden(situation) && !isSpacedRepetition(situation),
  },
  {
    key: FlashcardContextMenuSelection.REPORT,
    translationKey: 'FLASHCARDS.REPORT',
    iconClass: 'app-icon-report',
    // Depends on the author alone, so advertisements and linked cards by others can be reported,
    // wherever they are shown.
    showOption: (situation) => !isOwnCard(situation),
  },
  {
    key: FlashcardContextMenuSelection.UNLINK,
    translationKey: 'FLASHCARDS.UNLINK_AND_EDIT',
    iconClass: 'app-icon-link-broken',
    confirmTranslationKey: 'FLASHCARDS.UNLINK_AND_EDIT_CONFIRM',
    confirmButtonTranslationKey: 'GLOBAL.YES',
    // Compares with false exactly, so the entry also stays away when there is no studyset or its
    // flag is not set. In a partner's studyset a linked card can thus be removed but not unlinked.
    showOption: (situation) =>
      situation.studyset?.isPartnerStudyset === false &&
      isReference(situation) &&
      isOwn(situation) &&
      !isSpacedRepetition(situation),
  },
  // What the user wrote is deleted, what is only linked is taken out. They never show together
  {
    key: FlashcardContextMenuSelection.DELETE,
    translationKey: 'GLOBAL.DELETE',
    iconClass: 'app-icon-trash',
    isDestructive: true,
    confirmTranslationKey: 'FLASHCARDS.DELETE',
    // Asks for the author of the card, not the owner of the studyset. The check for isReference is
    // what separates it from the entry below.
    showOption: (situation) => isOwnCard(situation) && !isReference(situation) && !isSpacedRepetition(situation),
  },
  {
    key: FlashcardContextMenuSelection.DELETE,
    translationKey: 'GLOBAL.REMOVE',
    iconClass: 'app-icon-trash',
    isDestructive: true,
    confirmTranslationKey: 'FLASHCARDS.REMOVE_CONFIRM',
    // Asks for the owner of the studyset instead, since the linked card may be anyone's. It has
    // the key of the entry above, so the service handles both alike; only the texts differ.
    showOption: (situation) => isOwn(situation) && isReference(situation) && !isSpacedRepetition(situation),
  },
];
