import { beforeEach, expect, test, vi } from 'vitest'
import { FakeSocket } from '../../tests/support/FakeServer'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import type { ByteArray } from './ByteArray'
import type { MessageManager } from './MessageManager'

const FIRST = 0x0101
const SECOND = 0x0102

let transport: MessageManager
let told: string[]
let errors: unknown[]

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
  socket.onopen!()
  return socket
}

const tick = () => facade.ticker.runTicks(1 / 60)
const tell = (name: string) => (input: ByteArray) => told.push(`${name} ${input.readByte()}`)

beforeEach(() => {
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.spyOn(console, 'log').mockImplementation(() => {})
  FakeSocket.all = []
  makeRoots()
  errors = []
  vi.spyOn(facade, 'doPrintError').mockImplementation(error => errors.push(error))
  told = []
  transport = facade.messageManager as MessageManager
  transport.addSocketHandler(FIRST, tell('first'))
  transport.addSocketHandler(SECOND, tell('second'))
})

test('a message goes out with its length, and nothing of the one before', () => {
  const socket = connected()
  transport.write(FIRST, out => out.writeInt(7))
  transport.sendCode(SECOND)
  expect(socket.sent.map(frame => [...frame])).toEqual([
    [0, 6, 1, 1, 0, 0, 0, 7],
    [0, 2, 1, 2],
  ])
})

test('packets wait for the frame and come in order, whatever their handlers read', () => {
  const socket = connected()
  socket.receive(0, 5, 1, 1, 7, 8, 9, 0, 3, 1, 2, 5)
  socket.receive(0, 3, 1, 1, 6)
  expect(told).toEqual(['connected'])
  tick()
  expect(told).toEqual(['connected', 'first 7', 'second 5', 'first 6'])
})

test.each([
  ['an unknown code', [0, 4, 9, 9, 1, 1]],
  ['a handler that throws', [0, 3, 2, 2, 1]],
  ['a payload that is too short', [0, 2, 1, 1]],
])('after %s the next packet is read at its right place', (_name, packet) => {
  const socket = connected()
  transport.addSocketHandler(0x0202, () => {
    throw new Error('broken handler')
  })
  socket.receive(...packet, 0, 3, 1, 2, 5)
  tick()
  expect(told.at(-1)).toBe('second 5')
})

test.each([
  ['negative', [0xff, 0xfe, 1, 1]],
  ['zero', [0, 0, 1, 1]],
  ['past the end', [0, 9, 1, 1, 5]],
  ['cut off', [0, 3, 1]],
])('a length that is %s drops the rest of its frame, not the next one', (_name, packet) => {
  const socket = connected()
  socket.receive(0, 3, 1, 1, 4, ...packet)
  socket.receive(0, 3, 1, 2, 5)
  tick()
  expect(told).toEqual(['connected', 'first 4', 'second 5'])
})

test('what a handler throws is reported once and not handed out again', () => {
  const socket = connected()
  transport.addSocketHandler(0x0202, () => {
    throw new Error('broken handler')
  })
  socket.receive(0, 2, 2, 2)
  tick()
  tick()
  expect(errors).toEqual([new Error('broken handler')])
})

test('the reason for a kick is read before the loss is reported', () => {
  const socket = connected()
  socket.receive(0, 3, 1, 1, 4)
  socket.onclose!()
  expect(told).toEqual(['connected'])
  tick()
  tick()
  expect(told).toEqual(['connected', 'first 4', 'lost'])
})

test('a connection that breaks is reported once, as a loss; one that never stood as a failure', () => {
  const socket = connected()
  socket.onerror!()
  socket.onclose!()
  tick()
  expect(told).toEqual(['connected', 'lost'])
  const next = connect()
  next.onerror!()
  next.onclose?.()
  tick()
  expect(told).toEqual(['connected', 'lost', 'failed'])
})

test('connecting again closes the old socket and forgets what came over it', () => {
  const old = connected()
  old.receive(0, 3, 1, 1, 4)
  connect()
  expect(old.closed).toBe(true)
  expect(transport.isConnect()).toBe(false)
  old.onclose?.()
  old.receive(0, 3, 1, 1, 4)
  tick()
  expect(told).toEqual(['connected'])
})

test('a logout in the middle of a frame ends the hand-out and calls nobody back', () => {
  const socket = connected()
  transport.addSocketHandler(0x0202, () => transport.close())
  socket.receive(0, 2, 2, 2, 0, 3, 1, 1, 4)
  socket.receive(0, 3, 1, 1, 4)
  tick()
  socket.onclose?.()
  tick()
  transport.connect('127.0.0.1', 9)
  FakeSocket.all.at(-1)!.onopen!()
  expect(transport.isConnect()).toBe(true)
  expect(told).toEqual(['connected'])
})

test('an abandoned request blocks the others only until the next frame', () => {
  const socket = connected()
  expect(() => transport.write(FIRST, out => out.writeString('x'.repeat(40000)))).toThrow()
  transport.sendCode(SECOND)
  expect(socket.sent.map(frame => [...frame])).toEqual([])
  expect(gameData.packageBUffIsUse).toBe(true)
  tick()
  transport.sendCode(SECOND)
  expect(socket.sent.map(frame => [...frame])).toEqual([[0, 2, 1, 2]])
})

test('a request without a connection is dropped and blocks nothing', () => {
  transport.write(FIRST, out => out.writeInt(7))
  const socket = connected()
  transport.sendCode(SECOND)
  expect(socket.sent.map(frame => [...frame])).toEqual([[0, 2, 1, 2]])
})
