/*
 * Runs the socket service against a fake connection class and fake timers, so that each test
 * decides when a connection opens, drops or receives something. The service creates its sockets
 * itself through the global `WebSocket`; the tests reach them through the static list of the fake.
 * Both that list and the global are set up anew before each test.
 */
import { TestBed } from '@angular/core/testing';
import { AuthStore } from '@/core/auth/auth.store';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { SocketService } from './socket.service';

class FakeSocket {
  static all: FakeSocket[] = [];
  static get last(): FakeSocket {
    return FakeSocket.all.at(-1)!;
  }
  readyState: number = WebSocket.CONNECTING;
  readonly sent: unknown[] = [];
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  /**
   * Can be null because the service detaches this handler before it closes a socket itself.
   */
  onclose?: ((event: { code: number }) => void) | null;

  constructor(readonly url: string) {
    FakeSocket.all.push(this);
  }
  open(): void {
    this.readyState = WebSocket.OPEN;
    this.onopen?.();
  }
  /**
   * 1006 is what a browser reports when a connection ends without a closing handshake.
   */
  drop(code = 1006): void {
    this.readyState = WebSocket.CLOSED;
    this.onclose?.({ code });
  }
  /**
   * Does not call `onclose`, so only `drop` plays a connection that ends from the other side.
   */
  close(): void {
    this.readyState = WebSocket.CLOSED;
  }
  send(text: string): void {
    this.sent.push(JSON.parse(text));
  }
  receive(text: string): void {
    this.onmessage?.({ data: text });
  }
}

const login = { type: 'login', data: { token: 't' } };

beforeEach(() => {
  vi.useFakeTimers();
  FakeSocket.all = [];
  // The service compares `readyState` with `WebSocket.OPEN`, and the fake starts from
  // `WebSocket.CONNECTING`, so the stub has to carry these constants too.
  vi.stubGlobal('WebSocket', Object.assign(FakeSocket, { CONNECTING: 0, OPEN: 1, CLOSED: 3 }));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
});

it('logs in first, then sends what was given while it opened, also when that took a second try', () => {
  TestBed.inject(AuthStore).setAuthData({ id: 1, token: 't' });
  const socket = TestBed.inject(SocketService);
  socket.sendMessage({ type: 'task_ack' });
  // The message sits in the service's waiting list, which is emptied by a change of login but not
  // by a retry. The second socket therefore still sends it, after the login.
  FakeSocket.last.drop();
  vi.advanceTimersByTime(10_000);
  FakeSocket.last.open();
  expect(FakeSocket.last.sent).toEqual([login, { type: 'task_ack' }]);
});

it.each([1006, 1001])('opens again 10 s after a close with code %i, and goes on for its subscribers', (code) => {
  TestBed.inject(AuthStore).setAuthData({ id: 1, token: 't' });
  const service = TestBed.inject(SocketService);
  FakeSocket.last.open();
  FakeSocket.last.receive('{"type":"task","data":1}');
  const tasks: unknown[] = [];
  // Subscribes after the first task has arrived: the 1 comes from the replay of the current
  // connection, the 2 from the socket that replaces it.
  service.getMessagesForType('task').subscribe((task) => tasks.push(task));
  FakeSocket.last.drop(code);
  vi.advanceTimersByTime(9_999);
  expect(FakeSocket.all.length).toBe(1);
  vi.advanceTimersByTime(1);
  FakeSocket.last.open();
  FakeSocket.last.receive('{"type":"task","data":2}');
  expect(FakeSocket.last.sent).toEqual([login]);
  expect(tasks).toEqual([1, 2]);
});

it('never logs in with the old token after a logout, also when it was waiting to connect again', () => {
  const authStore = TestBed.inject(AuthStore);
  authStore.setAuthData({ id: 1, token: 't' });
  TestBed.inject(SocketService);
  FakeSocket.last.drop();
  authStore.setAuthData(undefined);
  vi.advanceTimersByTime(60_000);
  FakeSocket.last.open();
  // The logout cancels the pending retry and connects at once without a token. That makes two
  // sockets; a retry that had survived would have added a third within the 60 seconds.
  expect(FakeSocket.all.length).toBe(2);
  expect(FakeSocket.last.sent).toEqual([]);
});

it('survives frames that are no message, and takes broken JSON for a broken connection', () => {
  const tasks: unknown[] = [];
  TestBed.inject(SocketService)
    .getMessagesForType('task')
    .subscribe((task) => tasks.push(task));
  FakeSocket.last.open();
  // The first three parse but have no text as their type, so they are dropped. The error without
  // data goes to the service's own subscriber, which must cope with that.
  ['null', '5', '{"data":1}', '{"type":"error"}', '{"type":"task","data":3}'].forEach((frame) =>
    FakeSocket.last.receive(frame),
  );
  expect(tasks).toEqual([3]);
  FakeSocket.last.receive('{');
  vi.advanceTimersByTime(10_000);
  expect(FakeSocket.all.length).toBe(2);
});

it('has no connection in a build for journeys without the mock', () => {
  TestBed.configureTestingModule({
    providers: [{ provide: EnvironmentBase, useValue: { ...environment, name: 'E2E' } }],
  });
  // Without a socket class the service never sets its send function, so sending throws instead of
  // queueing.
  expect(() => TestBed.inject(SocketService).sendMessage(login)).toThrow('Socket is nil or closed');
  expect(FakeSocket.all).toEqual([]);
});
