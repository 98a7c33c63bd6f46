import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';
import { findAccount, type Account } from './accounts.ts';

interface Frame {
  readonly type: string;
  readonly data?: { readonly token?: string; readonly id?: number; readonly status?: string };
}

/** The notices that the server pushes: one JSON text a frame, and the first one from the app is its login. */
export class Sockets {
  private readonly server: WebSocketServer;
  private readonly accounts = new Map<WebSocket, Account>();
  /** Finished tasks, by their ids. They are told at each login until the app says that it knows. */
  private readonly unacknowledged = new WeakMap<Account, Map<unknown, string>>();

  constructor(server: Server, onFrame: (frame: string, account: Account | undefined) => void) {
    this.server = new WebSocketServer({ server, path: '/socket/ws' });
    // Such as a port in use, which the server itself tells as well
    this.server.on('error', () => undefined);
    this.server.on('connection', (socket) => {
      socket.on('message', (message) => {
        const { type, data } = JSON.parse(String(message)) as Frame;
        const account = type === 'login' ? findAccount(data?.token) : this.accounts.get(socket);
        if (account) this.accounts.set(socket, account);
        else socket.send(JSON.stringify({ type: 'error', data: { message: `"${type}" without a login` } }));
        onFrame(String(message), account);
        if (!account) return;
        if (type === 'login') this.tasksOf(account).forEach((frame) => socket.send(frame));
        if (type === 'task_ack') this.tasksOf(account).delete(data?.id);
      });
      socket.on('close', () => this.accounts.delete(socket));
    });
  }

  send(account: Account, frame: string): void {
    const { type, data } = JSON.parse(frame) as Frame;
    if (type === 'task' && ['ready', 'failed'].includes(data?.status ?? '')) this.tasksOf(account).set(data?.id, frame);
    this.of(account).forEach((socket) => socket.send(frame));
  }

  /** Without a code the connection just breaks, as in a tunnel. */
  close(account: Account, code?: number): void {
    this.of(account).forEach((socket) => (code ? socket.close(code) : socket.terminate()));
  }

  closeAll(): void {
    this.server.clients.forEach((socket) => socket.terminate());
  }

  private tasksOf(account: Account): Map<unknown, string> {
    const tasks = this.unacknowledged.get(account) ?? new Map<unknown, string>();
    this.unacknowledged.set(account, tasks);
    return tasks;
  }

  private of(account: Account): WebSocket[] {
    return [...this.accounts].flatMap(([socket, owner]) => (owner === account ? [socket] : []));
  }
}
