// The pages of documents, with what was drawn on them.
import { ApiError, readBody, type ApiRequest, type Route } from '../api.ts';
import type { Account } from '../accounts.ts';
import { FeedbackState, type Slideset } from '../records.ts';
import { Table } from '../table.ts';
import { SLIDESETS, findSlideset } from './slidesets.ts';

/**
 * Only the state ever changes; the other fields tie the slide to its page.
 */
interface Slide {
  readonly id: number;
  readonly slideset_id: number;
  readonly slide_number: number;
  state: number;
}

interface Annotation {
  readonly id: number;
  readonly slide_id: number;
  readonly tronID: unknown;
  xfdfString: unknown;
}

const PATH = `${SLIDESETS}:slidesetId/`;
const slides = new Table<Slide>(() => []);
const annotations = new Table<Annotation>(() => []);

/** One for each page that the document is said to have. */
function slidesOf(account: Account, { id, slides_count }: Slideset): Slide[] {
  // Slides are created on first access and pushed into the table's own array, which is how they
  // and their states last beyond this request. If the page count grows later, only the missing
  // ones are added.
  const all = slides.of(account);
  const found = all.filter(({ slideset_id }) => slideset_id === id);
  for (let number = found.length + 1; number <= slides_count; number++) {
    // Page 3 of slideset 12 gets id 12003. Ids stay unique as long as no document has more than
    // 1000 pages.
    const slide = { id: id * 1000 + number, slideset_id: id, slide_number: number, state: FeedbackState.UNRATED };
    all.push(slide);
    found.push(slide);
  }
  // If the page count has shrunk, the surplus slides stay in the table and are only hidden here.
  return found.slice(0, slides_count);
}

/**
 * Searching only the slides of the slideset in the path means that the id of another document's
 * slide ends in a 404.
 */
function findSlide(request: ApiRequest): Slide {
  const slide = slidesOf(request.account, findSlideset(request)).find(({ id }) => id === Number(request.params['id']));
  if (!slide) throw new ApiError(404, { detail: 'Not found.' });
  return slide;
}

/**
 * The annotation must lie on the slide in the path, not just belong to the account.
 */
function findAnnotation(request: ApiRequest): Annotation {
  const annotation = annotations.find(request.account, request.params['annotationId']);
  if (annotation.slide_id !== findSlide(request).id) throw new ApiError(404, { detail: 'Not found.' });
  return annotation;
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: `${PATH}slides/`,
    answer: (request) => ({ results: slidesOf(request.account, findSlideset(request)) }),
  },
  {
    method: 'PATCH',
    path: `${PATH}slides/:id/`,
    // Object.assign changes the stored row itself and returns it as the answer.
    answer: (request) => Object.assign(findSlide(request), readBody(request.body, ['state'])),
  },
  {
    method: 'GET',
    path: `${PATH}annotations/`,
    answer: (request) => {
      const ids = slidesOf(request.account, findSlideset(request)).map(({ id }) => id);
      return { annotations: annotations.of(request.account).filter(({ slide_id }) => ids.includes(slide_id)) };
    },
  },
  {
    method: 'POST',
    path: `${PATH}slides/:id/annotations/`,
    answer: (request) => {
      const body = readBody(request.body, ['xfdfString', 'tronID']);
      // The id and slide_id come after the body so that they take precedence over it. An unknown
      // slide throws before anything is added.
      return annotations.add(request.account, { ...body, id: 0, slide_id: findSlide(request).id });
    },
  },
  {
    method: 'PATCH',
    path: `${PATH}slides/:id/annotations/:annotationId/`,
    answer: (request) => Object.assign(findAnnotation(request), readBody(request.body, ['xfdfString'])),
  },
  {
    method: 'DELETE',
    path: `${PATH}slides/:id/annotations/:annotationId/`,
    answer: (request) => annotations.remove(request.account, [findAnnotation(request).id]),
  },
];
