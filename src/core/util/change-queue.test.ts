/*
 * Queues changes whose answers the test gives by hand, and records when each one is really
 * subscribed to, which is the moment it starts.
 */
import { Observable, Subject } from 'rxjs';
import { ChangeQueue } from './change-queue';

it('lets changes of one thing wait for each other, also after one has failed or was given up, and for no other', async () => {
  const queue = new ChangeQueue();
  const started: string[] = [];
  const add = (thing: number, name: string) => {
    const answer$ = new Subject<void>();
    const change$ = new Observable<void>((subscriber) => {
      started.push(name);
      return answer$.subscribe(subscriber);
    });
    return { answer$, subscription: queue.add(thing, change$).subscribe({ error: () => undefined }) };
  };
  // A timer fires only after the pending promise callbacks, through which the queue hands over.
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  const first = add(1, 'first');
  const second = add(1, 'second');
  const third = add(1, 'third');
  add(2, 'other');
  // The second gives up while the first still runs. The third must go on waiting for the first.
  second.subscription.unsubscribe();
  await settled();
  expect(started).toEqual(['first', 'other']);
  first.answer$.error('refused');
  await settled();
  expect(started).toEqual(['first', 'other', 'third']);
  third.answer$.complete();
  await settled();
  // No wait here: the finished thing has left the queue, so a new change starts at once.
  add(1, 'last');
  expect(started).toContain('last');
});
