/*
 * Turns the socket's messages about server work into streams and sends the acknowledgements that
 * stop the server's repeats. One stream of parsed tasks feeds the constructor's listener, the
 * subscriptions to a task or a type, and the completions of a studyset. Each subscription leaves a
 * key in a shared set, by which the constructor tells whether a finished task has a follower; it
 * acknowledges those that have none. Acknowledgements from either side meet in one subject, and
 * duplicates are dropped before sending.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, Subject, asapScheduler, defer, filter, finalize, map, observeOn, takeWhile, tap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { SocketService } from '@/core/socket/socket.service';
import { Json } from '@/core/util/key-mapping';
import { AsyncTask, AsyncTaskReference, isTaskFinished } from './async-task';

type TaskId = AsyncTask['id'];

export interface AsyncTaskSubscriptionOptions {
  /** Also tells how far the task is. */
  readonly shouldReportProgress?: boolean;
  /**
   * Options that are passed replace the default as a whole: `{ shouldReportProgress: true }` alone
   * leaves this off.
   */
  readonly shouldAutoAcknowledge?: boolean;
}

/** Follows work on the server by its socket messages. Every finished task is acknowledged once, or the server repeats it. */
@Injectable({ providedIn: 'root' })
export class AsyncTaskService {
  private readonly socketService = inject(SocketService);
  private readonly baseService = inject(BaseService);
  private readonly loggerService = inject(LoggerService);

  private readonly tasks$ = this.socketService.getMessagesForType<Json>('task').pipe(map(AsyncTask.fromJson));
  private readonly subscriberKeys = new Set<string>();
  private readonly acknowledgedIds = new Set<TaskId>();
  private readonly acknowledgements$ = new Subject<TaskId>();

  constructor() {
    // Sends after the synchronous code that asked for it has returned, not in the middle of
    // handling the message.
    this.acknowledgements$.pipe(observeOn(asapScheduler)).subscribe((id) => this.acknowledge(id));
    this.tasks$.subscribe((task) => {
      // A subscription by type alone has a key like 0-generate_flashcards_topic-0, while task 1 of
      // studyset 5 looks for 5-generate_flashcards_topic-1. Such a subscription therefore does not
      // keep the task from being acknowledged here.
      if (!isTaskFinished(task) || this.subscriberKeys.has(taskSubscriberKey(task))) return;
      this.loggerService.debug('received open task with no active subscriber (finished state)', task);
      this.acknowledgeAsyncTaskCompletion(task.id);
    });
  }

  /** With an id one task, which ends the stream and fails it if the task has failed; else all of the type. */
  subscribeToAsyncTask(
    reference: AsyncTaskReference,
    { shouldReportProgress, shouldAutoAcknowledge }: AsyncTaskSubscriptionOptions = { shouldAutoAcknowledge: true },
  ): Observable<AsyncTask> {
    const key = taskSubscriberKey(reference);
    const isSingle = reference.id !== undefined;
    if (this.subscriberKeys.has(key)) this.loggerService.warn('duplicate subscriber for task', reference);
    // Added at the call, before anybody subscribes; the end of the subscription, by completion,
    // error or unsubscribing, takes it out.
    this.subscriberKeys.add(key);
    return this.tasks$.pipe(
      filter((task) => isMeant(task, reference)),
      tap((task) => {
        // Comes before the throw below, so a failed task is acknowledged too.
        if (shouldAutoAcknowledge && isTaskFinished(task)) this.acknowledgeAsyncTaskCompletion(task.id);
        if (isSingle && task.status === 'failed') throw task.error;
      }),
      filter((task) => !!shouldReportProgress || isTaskFinished(task)),
      takeWhile((task) => !isSingle || !isTaskFinished(task), true),
      finalize(() => this.subscriberKeys.delete(key)),
    );
  }

  /** Every finished task of these types for the studyset. Acknowledges none. */
  onCompletion(studysetId: number, type: string | readonly string[]): Observable<AsyncTask> {
    const types = [type].flat();
    return this.tasks$.pipe(
      filter((task) => isTaskFinished(task) && task.studysetId === studysetId && types.includes(task.type)),
    );
  }

  acknowledgeAsyncTaskCompletion(id: TaskId): void {
    this.acknowledgements$.next(id);
  }

  /** For development. */
  startTestTask({
    durationInSeconds,
    shouldError,
  }: {
    readonly durationInSeconds: number;
    readonly shouldError: boolean;
  }): Observable<AsyncTaskReference> {
    const params = { duration: durationInSeconds, success: !shouldError };
    return defer(() => this.baseService.get<Json>('test-async-task/', { params })).pipe(
      map(AsyncTaskReference.fromJson),
    );
  }

  private acknowledge(id: TaskId): void {
    if (this.acknowledgedIds.has(id)) return;
    try {
      this.socketService.sendMessage({ type: 'task_ack', data: { id } });
      // Noted only after the sending went through, so that a repeat of the task can be
      // acknowledged again after a failure.
      this.acknowledgedIds.add(id);
    } catch (error) {
      this.loggerService.warn('Async task ack failed', error);
    }
  }
}

function taskSubscriberKey({ studysetId = 0, type, id = 0 }: AsyncTaskReference): string {
  return `${studysetId}-${type}-${id}`;
}

function isMeant(task: AsyncTask, { id, type, studysetId }: AsyncTaskReference): boolean {
  // An id decides alone; type and studyset are not compared then.
  if (id !== undefined) return task.id === id;
  return task.type === type && (studysetId === undefined || task.studysetId === studysetId);
}
