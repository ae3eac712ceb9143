import { beforeEach, describe, expect, test } from 'vitest'
import { type FakeServer, request } from '../../tests/support/FakeServer'
import { openWorld } from '../../tests/support/openWorld'
import { facade } from '../core/roots'
import { EventNames } from '../data/EventNames'
import type { SceneMessageSender } from './SceneMessageSender'

let sender: SceneMessageSender
let server: FakeServer

beforeEach(() => {
  const world = openWorld()
  server = world.server
  sender = world.scene.sceneMessageSender
  world.scene.mapEntry.isRequestPending = false
})

const path = [
  { x: 1, y: 2 },
  { x: 300.7, y: 4 },
]

test.each<[name: string, send: () => void, code: number, payload: string]>([
  ['entering a map', () => sender.sendMapEnter(-1), 12001, 'ffffffff'],
  ['requesting the surroundings', () => sender.sendRoundInfo(), 12007, ''],
  ['requesting an unknown monster', () => sender.sendMonsterMove(300000123), 12009, '0000007b'],
  ['a walk', () => sender.sendWalk(path), 12010, '0000000000000007 0002 0001 0002 012c 0004'],
  ['a step on the way', () => sender.sendWalkStep(10.2, 20, 3), 12011, '000b 0014 0003'],
  ['a revival', () => sender.sendPlayerRelive(2), 12013, '02'],
  ['a teleport', () => sender.sendFlyToMap(1002), 12015, '000003ea'],
  ['the start of gathering', () => sender.sendCollectStart(5, 6), 12032, '00000005 00000006'],
  ['the end of gathering', () => sender.sendCollectStart(), 12032, '00000000 00000000'],
  ['a position correction', () => sender.sendFixPlayerPos(1234, 567), 12033, '04d2 0237'],
  [
    'an attack',
    () => sender.sendPlayerAttack(9, 8, 3101, 7.9, 6, 5),
    20031,
    '0000000000000009 08 00000c1d 00000007 00000006 00000005',
  ],
  [
    'an attack by the pet',
    () => sender.sendPetAttack(9, 8, 3101, 7, 6, 5),
    25002,
    '0000000000000009 08 00000c1d 00000007 00000006 00000005',
  ],
  ['picking up a drop', () => sender.sendPickup(9), 20032, '00000009'],
  ['a gathered collect point', () => sender.sendPlayerCollect(), 20062, ''],
  ['worshipping the king', () => sender.sendCitykingMobai(), 25106, ''],
  ['mounting', () => sender.sendRiderUp(true), 26008, '01'],
  ['dismounting', () => sender.sendRiderUp(false), 26008, '00'],
])('the client sends the right message for %s', (_name, send, code, payload) => {
  send()
  expect(server.takeRequests()).toEqual([request(code, payload)])
})

test('the position of the player is sent only when it has changed', () => {
  sender.sendWalkStep(10, 20, 3)
  sender.sendWalkStep(10, 20, 4)
  sender.sendWalkStep(11, 20, 4)
  expect(server.takeRequests()).toHaveLength(2)
})

describe('a second map', () => {
  const ask = () => {
    sender.sendMapEnter(4)
    return server.takeRequests().length
  }

  test('is not requested before the first request is answered', () => {
    expect([ask(), ask()]).toEqual([1, 0])
    server.send(12001, '000003e9 00000000 00000000')
    server.takeRequests()
    expect(ask()).toBe(1)
  })

  test.each(['global_socketClose', 'common_clearAllData'] as const)(
    'can be requested after the event %s',
    name => {
      ask()
      facade.dispatcher.tell(EventNames[name])
      expect(ask()).toBe(1)
    },
  )
})
