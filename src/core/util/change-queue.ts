import { Observable, concatMap, defer, finalize, from } from 'rxjs';

/** Sends changes of the same thing in the order in which they were made: each when the one before it has ended. */
export class ChangeQueue {
  private readonly ends = new Map<unknown, Promise<void>>();

  /** Takes its place with the subscription. */
  add<Result>(thing: unknown, change$: Observable<Result>): Observable<Result> {
    return defer(() => {
      const before = this.ends.get(thing);
      const { promise: ended, resolve } = Promise.withResolvers<void>();
      // One that is given up while it waits lets nobody pass what is still running
      const end = before ? before.then(() => ended) : ended;
      this.ends.set(thing, end);
      void end.then(() => this.ends.get(thing) === end && this.ends.delete(thing));
      return (before ? from(before).pipe(concatMap(() => change$)) : change$).pipe(finalize(resolve));
    });
  }
}
