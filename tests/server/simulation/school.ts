// A school for simulated contests. Its sockets, queues and database are those of the real server.
import { EventEmitter } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { vi } from 'vitest';
import { getCurrentLevelAndTemplate, stepsOf } from '../../../protocol/contest/schedule';
import { operations, type OperationName } from '../../../protocol/operations';
import { Contests } from '../../../server/contest/sockets';
import { hashToken } from '../../../server/passwords';
import { answer } from '../../../server/requests';
import { Store } from '../../../server/store';
import type { Connection } from './connection';
import type { Owner } from './phone';

const { setImmediate: soon } = globalThis;

/** Advances the simulated clock, and waits for all promises. */
export async function pass(ms: number): Promise<void> {
  vi.advanceTimersByTime(ms);
  await new Promise<void>((resolve) => soon(resolve));
}

export class School {
  store!: Store;
  isDown = false;
  private contests!: Contests;
  private server = new EventEmitter();
  private readonly folder = mkdtempSync(path.join(tmpdir(), 'class-'));

  constructor(private readonly roomId: number) {
    this.start();
    this.store.add('schools', { name: '' });
    this.store.add('pkRooms', { id: roomId, schoolId: 1 });
  }

  start(): void {
    this.isDown = false;
    this.store = new Store(this.folder);
    // Only the server's process is killed, not the machine. So there is no need to wait for the disk.
    this.store['db'].exec('pragma synchronous = off');
    this.contests = new Contests(this.store);
    this.server = new EventEmitter();
    this.contests.serve(this.server as never);
    // Simulated connections need no handshake.
    this.contests['sockets'].handleUpgrade = (request, line, _, take) => take(line as never, request);
  }

  /** Kills the server. Finished writes are kept, and writes that wait for the disk are lost. */
  async kill(): Promise<void> {
    for (let i = 0; i < 20; i++) await pass(0);
    this.isDown = true;
    this.contests.close();
    this.store['queue'].length = 0;
    this.store.close();
  }

  async close(): Promise<void> {
    await this.kill();
    rmSync(this.folder, { recursive: true });
  }

  enrol(role: Owner['role'], name: string): Owner {
    const { store } = this;
    const id = store.add('users', { schoolId: 1, identity: role, name, password: '', realname: name })!;
    store.add('sessions', { token: hashToken(name), userId: id, deviceUuid: '', createdate: '' });
    return { id, role, token: name };
  }

  /** Connects a phone. Returns false if the server is down. */
  connect(line: Connection['end'], address: string): boolean {
    const { pathname, search } = new URL(address);
    return !this.isDown && this.server.emit('upgrade', { url: pathname + search, headers: {} }, line);
  }

  /** Answers an HTTP request. */
  async answer(address: string, { method, headers, body }: RequestInit): Promise<object> {
    if (this.isDown) throw new Error('The server is down.');
    const [name] = Object.entries(operations).find(([, { path }]) => path === address)!;
    const fields = Object.fromEntries(new URLSearchParams(String(body)));
    const request = { method, headers, query: {}, body: fields, raw: { socket: {} } };
    const services = { store: this.store, contests: this.contests, clips: undefined as never };
    return answer(name as OperationName, services, request as never, {} as never);
  }

  // ---- Internals for the tests

  get room() {
    return this.contests['rooms'].get(this.roomId);
  }

  get course() {
    return this.room?.['course'];
  }

  get storage() {
    return this.contests['storage'];
  }

  /** Whether a child's question can still be answered, because its part, leg or level is open. */
  isAsked(id: number, roundId: number, slot: number): boolean {
    const round = this.course?.round;
    const player = round?.players.get(id);
    if (!player || round!.saved.roundId !== roundId || round!.endedAt < Infinity) return false;
    const { templates, game, saved, starttime } = round!;
    const now = this.contests['world'].now();
    // After a restart, the server continues as if it had never been down.
    if (this.isDown) round!.advance(now);
    const { levelSettings } = saved.gameSettings;
    const level = levelSettings && getCurrentLevelAndTemplate(starttime, levelSettings, now);
    if (level) return !level.remainGrassTime && level.levelIndex === templates[slot]!.levelIndex;
    if (!game) return true;
    const turn = game.turn(player);
    const steps = saved.pkType ? stepsOf(saved.parts, templates) : [];
    const partOf = (one: number) => templates[one]!.batonIndex ?? steps.findIndex(({ end }) => one < end);
    return turn !== undefined && partOf(turn.slot) === partOf(slot);
  }
}
