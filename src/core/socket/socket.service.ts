import { DOCUMENT, Injectable, inject } from '@angular/core';
import { NEVER, Observable, ReplaySubject, filter, map, retry, switchMap, tap, timer } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';

export interface SocketMessage {
  readonly type: string;
  readonly data?: unknown;
}

const RETRY_DELAY_MS = 10_000;

/** The connection on which the backend speaks without being asked, above all of its long tasks. */
@Injectable({ providedIn: 'root' })
export class SocketService {
  private readonly authStore = inject(AuthStore);
  private readonly environment = inject(EnvironmentBase);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly page = inject(DOCUMENT);

  /** What the current connection has received, from its beginning. */
  private readonly received$ = new ReplaySubject<Observable<SocketMessage>>(1);
  /** Sends at once or as soon as the connection is open; absent while there is none. */
  private send?: (message: SocketMessage) => void;
  /** Given while a connection was opening; the next one that opens sends them. */
  private waiting: SocketMessage[] = [];

  constructor() {
    // A change of the login ends the connection, or the wait for the next try, before a new one begins
    this.authStore.isUserLoggedIn$.pipe(switchMap(() => this.keepConnected(this.authStore.userToken))).subscribe();
    this.getMessagesForType<{ message?: string } | null>('error').subscribe((data) => {
      this.loggerService.warn('Socket Error Message received:', data?.message);
      this.sentryService.reportToSentry(`[SOCKET] Error Message:${data?.message}`);
    });
  }

  init(): void {
    // The connection begins with the service; the root screen only sees to it that there is one
  }

  /** Goes on over reconnections. Also gives what the current connection received before the subscription. */
  getMessagesForType<Data>(type: string): Observable<Data> {
    return this.received$.pipe(
      switchMap((messages$) => messages$),
      filter((message) => message.type === type),
      map(({ data }) => data as Data),
    );
  }

  sendMessage(message: SocketMessage): void {
    if (!this.send) throw new Error('Socket is nil or closed');
    this.send(message);
  }

  private keepConnected(token: string | undefined): Observable<never> {
    const WebSocketClient = this.webSocketClient;
    this.waiting = [];
    if (!WebSocketClient) return NEVER;
    return new Observable<never>((connection) =>
      this.connect(WebSocketClient, token, (reason) => connection.error(reason)),
    ).pipe(
      retry({
        delay: (error) => {
          this.loggerService.warn('#Socket: ERROR', error);
          return timer(RETRY_DELAY_MS).pipe(tap(() => this.loggerService.debug('#Socket: Retrying to connect')));
        },
      }),
    );
  }

  /** Gives the function that ends the connection. */
  private connect(
    WebSocketClient: typeof WebSocket,
    token: string | undefined,
    fail: (reason: unknown) => void,
  ): () => void {
    this.loggerService.debug('#Socket: Connect');
    const socket = new WebSocketClient(this.address);
    const messages$ = new ReplaySubject<SocketMessage>();
    const sendNow = (message: SocketMessage) => {
      this.loggerService.debug('#Socket: Send message', message);
      socket.send(JSON.stringify(message));
    };
    this.received$.next(messages$);
    this.send = (message) => {
      if (socket.readyState === WebSocket.OPEN) sendNow(message);
      else this.waiting.push(message);
    };

    socket.onopen = () => {
      this.loggerService.debug('#Socket: Connected');
      if (token) sendNow({ type: 'login', data: { token } });
      this.waiting.splice(0).forEach(sendNow);
    };
    socket.onmessage = ({ data }: MessageEvent<string>) => {
      try {
        const message = JSON.parse(data) as SocketMessage | null;
        if (typeof message?.type === 'string') messages$.next(message);
      } catch (error) {
        fail(error);
      }
    };
    // Also after a normal close: a server that restarts says goodbye politely
    socket.onclose = ({ code }) => {
      this.loggerService.warn('WebSocket closed with code', code);
      fail(`closed with code ${code}`);
    };
    return () => {
      this.loggerService.debug('#Socket: Disconnect');
      this.send = undefined;
      socket.onclose = null;
      socket.close();
    };
  }

  private get webSocketClient(): typeof WebSocket | undefined {
    const window = this.page.defaultView as (Window & { MockedWebSocket?: typeof WebSocket }) | null;
    if (this.environment.name !== 'E2E') return WebSocket;
    return localStorage.getItem(SharedStorageKey.ENABLE_SOCKET_IN_E2E) ? window?.MockedWebSocket : undefined;
  }

  private get address(): string {
    const url = new URL(`${this.environment.SOCKET_URL}ws`, this.page.baseURI);
    url.protocol = url.protocol.replace('http', 'ws');
    return url.href;
  }
}
