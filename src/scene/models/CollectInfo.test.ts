import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeScene, SELF_ID } from '../../../tests/support/makeScene'
import { recordEvents } from '../../../tests/support/recordEvents'
import { gameData } from '../../core/roots'
import { BuffStateTemplateInfo } from '../../data/templates/BuffStateTemplateList'
import { CollectTemplateInfo } from '../../data/templates/CollectTemplateList'
import { engine } from '../../engine/engine'
import { filled } from '../../net/wire'
import { CollectInfo } from './CollectInfo'
import { DropInfo } from './DropInfo'

const HERB = 1
const CHEST = 2

let world: ReturnType<typeof makeScene>

beforeEach(() => {
  world = makeScene()
  fillTable(gameData.allTemplates.collectTemplateList, [
    filled(CollectTemplateInfo, { id: HERB, name: 'herb', minLevel: 5, maxLevel: 10, resetTime: 1000 }),
    filled(CollectTemplateInfo, { id: CHEST, name: 'chest', minLevel: 5, maxLevel: 10 }),
  ])
})

function addCollect(id: number, x = 0, template = HERB) {
  const collect = new CollectInfo(world.scene)
  collect.setObjId(id)
  collect.initTemplate(template)
  collect.setPos({ x, y: 0 })
  world.sceneInfo.sceneCollectList.addCollect(collect)
  return collect
}

describe('gathering', () => {
  test.each([
    [4, false],
    [5, true],
    [10, true],
    [11, false],
  ])('is possible at level %i: %s', (level, can) => {
    world.selfInfo.level = level
    expect(addCollect(1).canCollect(world.addSelf(0, 0))).toBe(can)
  })

  test('disables a collect point at once, but only if it is one that grows back', () => {
    world.selfInfo.level = 5
    const self = world.addSelf(0, 0)
    const [herb, chest] = [addCollect(1), addCollect(2, 0, CHEST)]
    for (const collect of [herb, chest]) collect.setClientFlag(1)
    expect([herb.canCollect(self), chest.canCollect(self)]).toEqual([false, true])
  })

  test('is possible until the count that is shown after the name reaches 0', () => {
    world.selfInfo.level = 5
    const self = world.addSelf(0, 0)
    const herb = addCollect(1)
    const heard = recordEvents(herb, 'playerInfo_nameChange')
    expect(herb.getName()).toBe('herb')
    for (const count of [3, 3]) herb.setCollectLeftCount(count)
    expect([herb.getName(), heard.length, herb.canCollect(self)]).toEqual(['herb(3)', 1, true])
    herb.setCollectLeftCount(0)
    expect(herb.canCollect(self)).toBe(false)
  })

  test('is forbidden by some buffs', () => {
    world.selfInfo.level = 5
    const self = world.addSelf(0, 0)
    fillTable(gameData.allTemplates.buffStateTemplateList, [
      filled(BuffStateTemplateInfo, { id: 1, states: [9] }),
    ])
    self.buffInfo.addBuffStateItem(1)
    self.buffInfo.updateStates()
    expect(addCollect(1).canCollect(self)).toBe(false)
  })
})

test('collect points appear one every second frame, and the remove event says whether one was gathered', () => {
  const list = world.sceneInfo.sceneCollectList
  const heard = recordEvents(list, 'sceneInfo_addCollect', 'sceneInfo_removeCollect')
  const [first, second] = [addCollect(1), addCollect(2)]
  addCollect(2)
  list.removeCollect(1, true)
  for (let i = 0; i < 10; i++) engine.step()
  list.removeCollect(1)
  expect(heard).toEqual([
    ['sceneInfo_removeCollect', { id: first.getObjId(), playEffect: true }],
    ['sceneInfo_addCollect', second],
  ])
})

test('the nearest collect point of a kind is found, of equally near ones that with the lowest id', () => {
  world.selfInfo.level = 5
  world.addSelf(0, 0)
  for (const [id, x] of [
    [9, 10],
    [4, -10],
    [5, 10],
  ]) {
    addCollect(id!, x)
  }
  addCollect(1, 50, CHEST)
  const list = world.sceneInfo.sceneCollectList
  expect(list.getNearlyCanCollect({ x: 0, y: 0 })?.getObjId()).toBe(4)
  expect(list.getNearlyCollectByTemplateId({ x: 0, y: 0 }, CHEST)?.getObjId()).toBe(1)
})

test('only drops of the local player or of nobody can be picked up, each of them once', () => {
  const list = world.sceneInfo.sceneDropList
  const heard = recordEvents(list, 'sceneInfo_addDrop', 'sceneInfo_removeDrop')
  const owners = [SELF_ID + 1, SELF_ID, 0]
  const drops = owners.map((ownerId, i) => {
    const drop = new DropInfo(world.scene)
    drop.setObjId(i + 1)
    drop.ownerId = ownerId
    drop.setPos({ x: i * 100, y: 0 })
    for (let times = 0; times < 2; times++) list.addDrop(drop)
    return drop
  })
  const next = () => {
    const drop = list.getNearlyCanPickup({ x: 0, y: 0 })
    if (drop) drop.localPickEnable = false
    return drop
  }
  expect([next(), next(), next()]).toEqual([drops[1], drops[2], null])
  list.removeOutBrost(0, 0, 0, 0)
  expect(heard).toHaveLength(3)
  list.removeDrop(1)
  expect(heard.at(-1)).toEqual(['sceneInfo_removeDrop', drops[0]])
})
