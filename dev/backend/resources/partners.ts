/*
 * Lists the partner companies and runs a poll of one question per account. The question lies in a
 * table whose rows start out in the account's language. A valid answer removes it, and from then
 * on the list of polls is empty.
 */
import { ApiError, readBody, type Route } from '../api.ts';
import { partners, slugOf } from '../content/partners.ts';
import { addressOf } from '../storage.ts';
import { Table } from '../table.ts';

interface PollQuestion {
  readonly id: number;
  readonly question: string;
  readonly answers: readonly { readonly id: number; readonly answer: string }[];
}

/** Those that the account has still to answer. */
const questions = new Table<PollQuestion>(({ user }) => {
  // The first string is the question and the rest are its answers, numbered from 1, so
  // "Nachmittags" gets id 2.
  const [question, ...answers] = String(user['language']).startsWith('de')
    ? ['Wann lernst du am liebsten?', 'Morgens', 'Nachmittags', 'Abends']
    : ['When do you like to study best?', 'In the morning', 'In the afternoon', 'In the evening'];
  return [{ id: 1, question: question ?? '', answers: answers.map((answer, i) => ({ id: i + 1, answer })) }];
});

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'companies/',
    // Logos are numbered from 1 in the order of the partners, so reordering them changes who gets
    // which logo.
    answer: (request) => ({
      results: partners.map((partner, i) => ({
        name: partner.name,
        name_slug: slugOf(partner),
        logo: addressOf(request, `logo-${i + 1}.svg`),
        company_jobs: Array.from({ length: partner.offers }, (_, id) => ({ id })),
        profile_type: partner.type,
        partner_page_url: `https://partners.example.org/${slugOf(partner)}`,
      })),
    }),
  },
  {
    method: 'GET',
    path: 'polls/',
    answer: ({ account }) => questions.of(account).map((question) => ({ id: 1, poll_questions: [question] })),
  },
  {
    method: 'POST',
    path: 'polls/',
    answer: ({ account, body }) => {
      const answer = readBody(body, ['poll_question', 'answer_option']);
      const { id, answers } = questions.find(account, String(answer.poll_question));
      // The comparison is strict: an option sent as the string "2" matches nothing and is refused,
      // and the question stays open.
      if (!answers.some((option) => option.id === answer.answer_option))
        throw new ApiError(400, { detail: 'Unknown.' });
      questions.remove(account, [id]);
      return answer;
    },
  },
];
