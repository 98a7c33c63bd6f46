// Which cards of a studyset a request asks for, and in which order.
import { readIds, type ApiRequest, type Json } from './api.ts';
import { cardsIn, studysets } from './library.ts';
import { FeedbackState, type Flashcard } from './records.ts';
import { isDue, isUnlearned } from './repetition.ts';

/**
 * Stands in tag_ids for cards without a tag: tag_ids with -1 and 7 finds untagged cards and those
 * with tag 7.
 */
const NO_TAGS = -1;
/** The flag that shows a rating. */
const FLAGS = {
  [FeedbackState.BAD]: 's_bad',
  [FeedbackState.MEDIUM]: 's_medium',
  [FeedbackState.GOOD]: 's_good',
  [FeedbackState.HIDDEN]: 's_trash',
  [FeedbackState.UNRATED]: 's_unseen',
} as Readonly<Record<number, string>>;

/**
 * The order matters. Tags go before &lt; is decoded, or a written "<" could be cut out as a tag;
 * &amp; comes last, so &amp;lt; ends as &lt; and is not decoded twice.
 */
export const plainText = ({ question_html, answer_html }: Flashcard): string =>
  [...question_html, ...answer_html]
    .map(({ text }) =>
      text
        .replace(/<[^>]*>/g, '')
        .replaceAll('&lt;', '<')
        .replaceAll('&amp;', '&'),
    )
    .join(' ');

export function filterCards({ account, params, query }: ApiRequest): Flashcard[] {
  const search = (query.get('search') ?? '').toLowerCase();
  const tagIds = readIds(query, 'tag_ids');
  const session = query.get('sr_mode');
  // Ratings must be asked for by name: a request without any flag set to true gets no cards. The
  // other filters are the reverse and let everything through when left out.
  const flags = Object.values(FLAGS).filter((flag) => query.get(flag) === 'true');
  return cardsIn(account, studysets.find(account, params['studysetId']).id).filter((card) => {
    const ids = [...card.tags, ...card.community_applied_tag_ids];
    return (
      flags.includes(FLAGS[card.state] ?? '') &&
      (query.get('all') !== 'false' || card.creator === account.id) &&
      (!tagIds.length || (ids.length ? ids : [NO_TAGS]).some((tag) => tagIds.includes(tag))) &&
      (!session || (session === 'review' ? isDue(card) : isUnlearned(card))) &&
      (!search || plainText(card).toLowerCase().includes(search))
    );
  });
}

/** Mixed, but the same way each time. */
const mixed = ({ id }: Flashcard) => (id * 2_654_435_761) % 4_294_967_296;

export function sortCards(cards: readonly Flashcard[], order: string | null): Flashcard[] {
  // toSorted copies, so the caller's list stays as it is and reverse below may work in place. The
  // id decides between equal dates, and as sorting is stable, cards of equal state keep this order
  // under "smart".
  const oldestFirst = cards.toSorted((a, b) => a.creation_date - b.creation_date || a.id - b.id);
  if (order === 'anti-chronological') return oldestFirst.reverse();
  if (order === 'random') return oldestFirst.toSorted((a, b) => mixed(a) - mixed(b));
  // What is known least comes first
  if (order === 'smart') return oldestFirst.toSorted((a, b) => a.state - b.state);
  return oldestFirst;
}

/**
 * The kinds of question that a quiz wants. Cards with one answer are typed or get wrong answers of other cards beside
 * it, in turn where both are wanted.
 */
export function askAs(cards: readonly Flashcard[], query: URLSearchParams): [card: Flashcard, question: Json][] {
  const wants = (kind: string) => query.get(kind) === 'true';
  const kinds = [wants('auto_generated_mcs') && 'options', wants('type_the_answer') && 'typed'].filter(Boolean);
  const isChoice = ({ answer_html }: Flashcard) => answer_html.length > 1;
  // Without any wish each card is asked plainly, with nothing added.
  if (!kinds.length && !wants('mcs_only')) return cards.map((card) => [card, {}]);
  const single = cards.filter((card) => !isChoice(card));
  return cards.flatMap((card): [Flashcard, Json][] => {
    if (isChoice(card)) return wants('mcs_only') ? [[card, {}]] : [];
    const i = single.indexOf(card);
    // With both kinds wanted, single cards 0, 2, 4 get options and 1, 3, 5 are typed. With only
    // mcs_only, kinds is empty, the remainder is NaN and kind undefined, so the card is left out.
    const kind = kinds[i % kinds.length];
    if (kind === 'typed') return [[card, { is_type_answer: true }]];
    // Takes the next three single cards, starting over at the end: of five cards, number 3 borrows
    // from 4, 0 and 1. A card that stands alone gets an empty list.
    const others = [1, 2, 3]
      .flatMap((step) => single[(i + step) % single.length] ?? [])
      .filter((other) => other !== card);
    const options = others.flatMap(({ answer_html }) => answer_html.map(({ text }) => ({ text, is_correct: false })));
    return kind ? [[card, { auto_generated_mcs: options }]] : [];
  });
}
