import { beforeEach, describe, expect, test } from 'vitest'
import { collectPoints, items } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { recordEvents } from '../../../tests/support/recordEvents'
import { SELF_ID } from '../../../tests/support/Stage'
import { hex16, hex32, hex64 } from '../../../tests/support/wireHex'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneInfo } from '../SceneInfo'

let server: FakeServer
let sceneInfo: SceneInfo
let self: SelfScenePlayerInfo

beforeEach(() => {
  const world = openWorld()
  self = world.addSelf()
  ;({ server, sceneInfo } = world)
})

test('drops are added, change their owner and are removed', () => {
  const drop = (id: number, owner: number) =>
    `${hex32(id)} ${hex32(items.copper)} ${hex64(owner)} ${hex32(300)} ${hex32(200)}`
  const { sceneDropList } = sceneInfo
  const heard = recordEvents(sceneDropList, 'sceneInfo_addDrop')
  server.send(ProtocolCodes.DROPITEM_ADD, hex32(3) + drop(1, 9) + drop(2, 0) + drop(1, 9))
  expect(heard).toHaveLength(2)
  const mine = sceneDropList.getDrop(1)!
  expect([mine.itemTemplate?.templateId, mine.getPos(), mine.canPick()]).toEqual([
    items.copper,
    { x: 300, y: 200 },
    false,
  ])
  server.send(ProtocolCodes.DROPITEM_UPDATE, hex32(1) + hex64(SELF_ID))
  expect(mine.canPick()).toBe(true)
  server.send(ProtocolCodes.DROPITEM_UPDATE, hex32(7) + hex64(SELF_ID))
  server.send(ProtocolCodes.DROPITEM_REMOVE, hex32(3) + hex32(1) + hex32(7) + hex32(2))
  expect(sceneDropList.dropList.size).toBe(0)
})

describe('a collect point', () => {
  const collect = (id: number, x: number) =>
    `${hex32(id)} 01 00000002 ${hex32(collectPoints.herb)} ${hex16(x)} ${hex16(200)}`

  test('can have an x above 32767, and is removed with an effect', () => {
    const { sceneCollectList } = sceneInfo
    server.send(ProtocolCodes.COLLECT_UPDATE, hex16(2) + collect(1, 40000) + collect(2, 300))
    expect(sceneCollectList.getCollect(1)!.getPos()).toEqual({ x: 40000, y: 200 })
    expect(sceneCollectList.getCollect(2)).toMatchObject({ warState: 2, templateId: collectPoints.herb })
    const heard = recordEvents(sceneCollectList, 'sceneInfo_removeCollect')
    server.send(ProtocolCodes.COLLECT_UPDATE, `${hex16(2)} ${hex32(1)} 00 ${collect(2, 500)}`)
    expect(heard).toEqual([['sceneInfo_removeCollect', { id: 1, playEffect: true }]])
    expect(sceneCollectList.getCollect(2)!.getPos().x).toBe(500)
  })

  test('is being gathered until the server ends it', () => {
    self.setCollectId(4)
    const state = (userId: number, templateId: number) => hex64(userId) + hex32(templateId)
    server.send(ProtocolCodes.COLLECT_STATE, hex16(2) + state(5, 3) + state(SELF_ID, 3))
    expect([self.getCollectTemplateId(), self.getCollectId()]).toEqual([3, 4])
    server.send(ProtocolCodes.COLLECT_STATE, hex16(2) + state(5, 0) + state(SELF_ID, 0))
    expect([self.getCollectTemplateId(), self.getCollectId()]).toEqual([0, -1])
  })
})
