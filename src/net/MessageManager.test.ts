import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeSocket } from '../../tests/support/FakeServer'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { ByteArray } from './ByteArray'
import type { MessageTransport } from './MessageTransport'
import { message } from './message'
import { PROBE } from './Requests'
import { i32 } from './wire'

const FIRST = 0x0101
const SECOND = 0x0102
const BROKEN = 0x0202

let transport: MessageTransport
let told: string[]
let errors: unknown[]

const tell = (name: string) => (input: ByteArray) => told.push(`${name} ${input.readByte()}`)

afterEach(() => vi.unstubAllGlobals())

function start(isRuntime: boolean) {
  vi.stubGlobal('WebSocket', FakeSocket)
  makeRoots({ isRuntime })
  errors = []
  vi.spyOn(facade, 'doPrintError').mockImplementation(error => errors.push(error))
  told = []
  transport = facade.messageManager
  transport.addSocketHandler(FIRST, tell('first'))
  transport.addSocketHandler(SECOND, tell('second'))
  transport.addSocketHandler(BROKEN, () => {
    throw new Error('broken handler')
  })
}

function connect() {
  transport.setCallbacks(
    () => told.push('connected'),
    () => told.push('lost'),
    () => told.push('failed'),
    told,
  )
  transport.connect('127.0.0.1', 9)
  return FakeSocket.all.at(-1)!
}

function connected() {
  const socket = connect()
  socket.open()
  return socket
}

const tick = () => facade.ticker.runTicks(1 / 60)
const sentOver = (socket: FakeSocket) => socket.sent.map(frame => [...frame])

describe.each([
  ['the web socket', true],
  ["the application's own socket", false],
])('over %s', (_kind, isRuntime) => {
  beforeEach(() => start(isRuntime))

  test('a message is sent with its length, and without leftovers of the one before', () => {
    const socket = connected()
    transport.write(FIRST, out => out.writeInt(7))
    transport.sendCode(SECOND)
    expect(sentOver(socket)).toEqual([
      [0, 6, 1, 1, 0, 0, 0, 7],
      [0, 2, 1, 2],
    ])
  })

  test('a message that is longer than 32767 bytes is refused', () => {
    const socket = connected()
    const writeTexts = (out: ByteArray) => {
      out.writeString('x'.repeat(20000))
      out.writeString('x'.repeat(12761))
    }
    transport.write(FIRST, writeTexts)
    expect(sentOver(socket)[0]!.slice(0, 2)).toEqual([0x7f, 0xff])
    const writeMore = (out: ByteArray) => {
      writeTexts(out)
      out.writeByte(1)
    }
    expect(() => transport.write(FIRST, writeMore)).toThrow()
    expect(socket.sent).toHaveLength(1)
  })

  test('a page that was loaded over https opens a wss connection', () => {
    expect(connect().url).toBe('ws://127.0.0.1:9')
    vi.stubGlobal('location', { protocol: 'https:' })
    expect(connect().url).toBe('wss://127.0.0.1:9')
  })

  test('packets are handled in order, however many bytes their handlers read', () => {
    const socket = connected()
    socket.receive(0, 5, 1, 1, 7, 8, 9, 0, 3, 1, 2, 5)
    socket.receive(0, 3, 1, 1, 6)
    tick()
    expect(told).toEqual(['connected', 'first 7', 'second 5', 'first 6'])
  })

  test.each([
    ['an unknown code', [0, 4, 9, 9, 1, 1], 0],
    ['a handler that throws', [0, 3, 2, 2, 1], 1],
    ['a payload that is too short', [0, 2, 1, 1], 1],
  ])('after %s the next packet is still read correctly', (_name, packet, errorCount) => {
    const socket = connected()
    socket.receive(...packet, 0, 3, 1, 2, 5)
    tick()
    tick()
    expect(told).toEqual(['connected', 'second 5'])
    expect(errors).toHaveLength(errorCount)
  })

  test('the error about a reply without some of its declared fields names the message', () => {
    transport.hear(message(FIRST, { count: i32 }), () => {})
    connected().receive(0, 3, 1, 1, 7)
    tick()
    expect(errors.map(String)).toEqual([expect.stringContaining(`Message ${FIRST} `)])
  })

  test('an error in the callback of a request does not affect the other requests', () => {
    const socket = connected()
    transport.addSocketHandler(PROBE, () => {})
    const { requests } = transport
    const fail = () => {
      throw new Error('broken window')
    }
    requests.add('soil', fail)
    requests.add('seed', () => told.push('seed'))
    const answer = [0, 2, PROBE >> 8, PROBE & 0xff]
    socket.receive(...answer, ...answer, 0, 3, 1, 2, 5)
    tick()
    expect(told).toEqual(['connected', 'seed', 'second 5'])
    requests.add('soil', fail)
    requests.add('seed', () => told.push('seed'))
    connected()
    expect(told.slice(3)).toEqual(['seed', 'connected'])
    expect(errors).toHaveLength(2)
  })

  test.each([
    ['negative', [0xff, 0xfe, 1, 1]],
    ['zero', [0, 0, 1, 1]],
    ['past the end', [0, 9, 1, 1, 5]],
    ['cut off', [0, 3, 1]],
  ])('a packet length that is %s drops the rest of its frame, but not the next frame', (_name, packet) => {
    const socket = connected()
    socket.receive(0, 3, 1, 1, 4, ...packet)
    socket.receive(0, 3, 1, 2, 5)
    tick()
    expect(told).toEqual(['connected', 'first 4', 'second 5'])
  })

  test('after a handler closes the connection, the remaining packets are dropped', () => {
    const socket = connected()
    transport.addSocketHandler(BROKEN, () => transport.close())
    socket.receive(0, 2, 2, 2, 0, 3, 1, 1, 4)
    tick()
    expect(told).not.toContain('first 4')
  })

  test('closing the connection is not reported as a loss', () => {
    const socket = connected()
    transport.close()
    socket.end()
    tick()
    expect([told, socket.readyState, transport.isConnect()]).toEqual([['connected'], 3, false])
  })

  test('a sleeping page handles new messages at once', () => {
    const socket = connected()
    socket.receive(0, 3, 1, 1, 4)
    engine.fallAsleep()
    socket.receive(0, 3, 1, 2, 5)
    expect(told).toEqual(['connected', 'first 4', 'second 5'])
    engine.wakeUp()
    tick()
    expect(told).toHaveLength(3)
  })

  test('giving up on a silent server closes the connection and reports it as lost', () => {
    const socket = connected()
    transport.giveUp()
    tick()
    tick()
    expect([told, socket.readyState, transport.isConnect()]).toEqual([['connected', 'lost'], 3, false])
  })

  test('all received messages are handled before a lost connection is reported', () => {
    const socket = connected()
    socket.receive(0, 3, 1, 1, 4)
    socket.end()
    tick()
    tick()
    expect(told).toEqual(['connected', 'first 4', 'lost'])
  })

  test('a connection that ends is reported as lost, one that never opened as failed', () => {
    connected().end(true)
    tick()
    connect().end(true)
    tick()
    expect(told).toEqual(['connected', 'lost', 'failed'])
  })
})

describe('the web socket', () => {
  beforeEach(() => start(true))

  test('handles no message before the next game frame', () => {
    connected().receive(0, 3, 1, 1, 6)
    expect(told).toEqual(['connected'])
  })

  test('is closed by a new connection, and its unhandled messages are dropped', () => {
    const old = connected()
    old.receive(0, 3, 1, 1, 4)
    connect()
    expect(old.readyState).not.toBe(FakeSocket.OPEN)
    expect(transport.isConnect()).toBe(false)
    old.receive(0, 3, 1, 1, 4)
    old.end()
    tick()
    expect(told).toEqual(['connected'])
  })

  test('runs no callbacks after a logout, even in the middle of a frame', () => {
    const socket = connected()
    transport.addSocketHandler(BROKEN, () => transport.close())
    socket.receive(0, 2, 2, 2, 0, 3, 1, 1, 4)
    socket.receive(0, 3, 1, 1, 4)
    tick()
    socket.end()
    tick()
    transport.connect('127.0.0.1', 9)
    FakeSocket.all.at(-1)!.open()
    expect(transport.isConnect()).toBe(true)
    expect(told).toEqual(['connected'])
  })

  test('accepts requests again one frame after a message that was begun but not sent', () => {
    const socket = connected()
    expect(() => transport.write(FIRST, out => out.writeString('x'.repeat(40000)))).toThrow()
    transport.sendCode(SECOND)
    expect(socket.sent).toEqual([])
    expect(gameData.packageBUffIsUse).toBe(true)
    tick()
    transport.sendCode(SECOND)
    expect(sentOver(socket)).toEqual([[0, 2, 1, 2]])
  })

  test('drops a request without a connection, and accepts the next one', () => {
    transport.write(FIRST, out => out.writeInt(7))
    const socket = connected()
    transport.sendCode(SECOND)
    expect(sentOver(socket)).toEqual([[0, 2, 1, 2]])
  })
})
