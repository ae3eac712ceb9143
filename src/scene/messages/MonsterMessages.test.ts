import { beforeEach, describe, expect, test } from 'vitest'
import { monsters } from '../../../sandbox/content/ids'
import { type FakeServer, request } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { hex16, hex32, hex64 } from '../../../tests/support/wireHex'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { SceneMonsterList } from '../models/SceneMonsterList'

let server: FakeServer
let list: SceneMonsterList

beforeEach(() => {
  const world = openWorld()
  world.addSelf()
  server = world.server
  list = world.sceneInfo.sceneMonsterList
})

const NO_WAY = hex16(0)
const way = (...places: [x: number, y: number][]) =>
  hex16(places.length) + places.map(([x, y]) => hex16(x) + hex16(y)).join('')

const WOLF = monsters.greyWolf.id
const monster = (id: number, hp: number, path = NO_WAY, buffs = '00') =>
  `${hex32(id)} ${hex32(WOLF)} 00000002 ${hex32(400)} ${hex32(300)} ${hex64(180)} ${hex64(hp)} c8 80000003 ${path} ${buffs}`

const update = (...records: string[]) =>
  server.send(ProtocolCodes.MAP_MONSTER_UPDATE, hex32(records.length) + records.join(''))

const move = (id: number, path: string) =>
  server.send(ProtocolCodes.MAP_MONSTER_MOVE, `${hex32(id)} ${hex16(400)} ${hex16(300)} a0 ${path}`)

test('monsters are added with HP, buffs and path', () => {
  update(monster(3, 90, way([400, 300], [700, 300]), '01 00000001'), monster(4, 180))
  expect(list.getMonster(3)).toMatchObject({ warState: 2, templateId: WOLF, speed: 10, isWalking: true })
  expect(list.getMonster(3)!.getPos()).toEqual({ x: 400, y: 300 })
  expect(list.getMonster(3)!.stateInfo.getIsFight()).toBe(true)
  expect(list.getMonster(3)!.buffInfo.getBuffStateItem(1)).toBeDefined()
  expect([list.getMonster(3)!.getHp(), list.getMonster(4)!.getHp()]).toEqual([90, 180])
})

describe('a known monster', () => {
  beforeEach(() => update(monster(3, 180, way([400, 300], [700, 300]), '01 00000001')))

  test('is updated, but keeps its position', () => {
    const wolf = list.getMonster(3)!
    runFrames(10)
    update(monster(3, 60))
    expect(list.getMonster(3)).toBe(wolf)
    expect([wolf.getHp(), wolf.isWalking]).toEqual([60, false])
    expect(wolf.getPos().x).toBeGreaterThan(450)
    expect(wolf.buffInfo.getBuffStateItem(1)).toBeUndefined()
  })

  test('that has died leaves its id to a new monster', () => {
    const corpse = list.getMonster(3)!
    update(monster(3, 0))
    move(3, way([400, 900]))
    expect([list.getMonster(3), corpse.getHp(), corpse.isWalking]).toEqual([corpse, 0, false])
    update(monster(3, 180))
    expect(list.getMonster(3)).not.toBe(corpse)
    runFrames(60)
    expect(list.getMonster(3)!.getHp()).toBe(180)
  })

  test('walks from the position that the server sends', () => {
    move(3, way([400, 900]))
    expect(list.getMonster(3)).toMatchObject({ speed: 8, isWalking: true, pathTarget: { x: 400, y: 900 } })
    move(3, way([400, 300]))
    expect(list.getMonster(3)!.isWalking).toBe(false)
  })

  test('is removed', () => {
    server.send(ProtocolCodes.MAP_MONSTER_REMOVE, hex32(3))
    server.send(ProtocolCodes.MAP_MONSTER_REMOVE, hex32(3))
    expect(list.getMonster(3)).toBeUndefined()
  })
})

test('a dead monster never appears', () => {
  update(monster(3, 0))
  expect(list.getMonster(3)).toBeUndefined()
})

test('the data of an unknown monster that moves are requested', () => {
  server.takeRequests()
  move(300000123, way([400, 900]))
  expect(server.takeRequests()).toEqual([request(ProtocolCodes.MAP_MONSTER_MOVE, hex32(123))])
})
