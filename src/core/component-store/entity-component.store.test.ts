/*
 * Builds a small card store and calls its updaters directly, reading the results back through its
 * streams. The state lives in the store, so within a test each expectation rests on the calls
 * before it.
 */
import { Observable } from 'rxjs';
import { EntityComponentStore } from './entity-component.store';

interface Card {
  readonly id: number;
  readonly text?: string;
  readonly isRated?: boolean;
}
class CardsStore extends EntityComponentStore<Card, { page: number }> {}

/**
 * The store's selectors emit their current value on subscription and again during each update, so
 * the returned function can be called straight away, without waiting.
 */
function latest<Value>(stream$: Observable<Value>): () => Value | undefined {
  let value: Value | undefined;
  stream$.subscribe((newest) => (value = newest));
  return () => value;
}

it('adds, replaces and merges entities, and keeps what else the store holds', () => {
  const store = new CardsStore({ page: 3 });
  const card = latest(store.itemById$(1));
  expect(card()).toBeUndefined();
  store.addOne({ id: 1, text: 'a', isRated: true });
  // Id 1 is taken, so this card is dropped and text stays "a".
  store.addOne({ id: 1, text: 'b' });
  expect(card()).toEqual({ id: 1, text: 'a', isRated: true });
  store.upsertOne({ id: 1, text: 'c' });
  expect(card()).toEqual({ id: 1, text: 'c', isRated: true });
  // Unlike the upsert before it, this loses `isRated`, because the new card lacks it.
  store.setOne({ id: 1, text: 'd' });
  expect(card()).toEqual({ id: 1, text: 'd' });
  store.mapItem({ id: 1, map: ({ id, text }) => ({ id, text: `${text}!` }) });
  expect(card()).toEqual({ id: 1, text: 'd!' });
  expect(latest(store.select(({ page }) => page))()).toBe(3);
});

it('keeps the order of the comparer, and removes by id or by predicate', () => {
  const store = new CardsStore({ page: 1 }, undefined, (a, b) => a.id - b.id);
  const ids = latest(store.ids$);
  store.addMany([{ id: 3 }, { id: 1 }, { id: 2, isRated: true }, { id: 4 }]);
  expect(ids()).toEqual([1, 2, 3, 4]);
  store.removeMany([1]);
  // Of the remaining 2, 3 and 4 only card 2 is rated, which leaves 3 and 4.
  store.removeManyByPredicate(({ isRated }) => !!isRated);
  expect(ids()).toEqual([3, 4]);
  store.removeAll();
  expect(ids()).toEqual([]);
});
