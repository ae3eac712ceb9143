import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeScene } from '../../../tests/support/makeScene'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { MonsterTemplateInfo } from '../../data/templates/MonsterTemplateList'
import { filled } from '../../net/wire'
import type { SceneModule } from '../SceneModule'
import { MonsterInfo } from './MonsterInfo'
import type { SceneMonsterList } from './SceneMonsterList'

const EFFECT_ONLY = 2
const NOT_BY_AFK = 1000 + EFFECT_ONLY
const WOLF = 1
const RABBIT = 2

let scene: SceneModule
let list: SceneMonsterList

beforeEach(() => {
  ;({ scene } = makeScene())
  list = scene.sceneInfo.sceneMonsterList
  fillTable(gameData.allTemplates.monsterTemplateList, [
    filled(MonsterTemplateInfo, { id: WOLF, name: 'wolf', level: 3, operateType: EFFECT_ONLY }),
    filled(MonsterTemplateInfo, { id: RABBIT, name: 'rabbit', operateType: NOT_BY_AFK }),
  ])
})

function addMonster(id: number, x = 0, template = WOLF) {
  const monster = new MonsterInfo(scene)
  monster.setObjId(id)
  monster.setTemplateId(template)
  monster.setPos({ x, y: 0 })
  monster.setHP(10, 10)
  list.addMonster(monster)
  return monster
}

test('monsters appear one every five frames, in the order in which they came', () => {
  const heard = recordEvents(list, 'sceneInfo_addMonster')
  const monsters = [3, 1, 2].map(id => addMonster(id))
  runFrames(14)
  expect(heard.map(([, monster]) => monster)).toEqual(monsters.slice(0, 2))
  runFrames(1)
  expect(heard.map(([, monster]) => monster)).toEqual(monsters)
})

describe('a dead monster', () => {
  test('is deselected at once and lies there for sixty frames, however often it is hit', () => {
    const monster = addMonster(5)
    runFrames(5)
    const heard = recordEvents(list, 'sceneInfo_removeMonster')
    const deaths = recordEvents(facade.dispatcher, 'sceneInfo_monsterDead')
    scene.sceneInfo.setCurrentSelectObjInfo(monster)
    monster.setHP(0, 10)
    expect(scene.sceneInfo.getCurrentSelectObjInfo()).toBeNull()
    runFrames(30)
    monster.setHP(0, 10)
    expect(deaths, 'one event for each hit').toHaveLength(2)
    runFrames(29)
    expect([heard.length, list.getMonster(5)]).toEqual([0, monster])
    runFrames(1)
    expect([heard.length, list.getMonster(5)]).toEqual([1, undefined])
  })

  test('that was not shown before is never shown', () => {
    const heard = recordEvents(list, 'sceneInfo_addMonster')
    addMonster(5).setHP(0, 10)
    runFrames(10)
    expect(heard).toHaveLength(0)
  })

  test('does not affect the respawned monster with the same id', () => {
    const corpse = addMonster(5)
    corpse.setHP(0, 10)
    runFrames(20)
    const heard = recordEvents(list, 'sceneInfo_removeMonster')
    const respawned = addMonster(5)
    scene.sceneInfo.setCurrentSelectObjInfo(respawned)
    corpse.setHP(0, 10)
    runFrames(100)
    expect(heard).toEqual([['sceneInfo_removeMonster', corpse]])
    expect([list.getMonster(5), scene.sceneInfo.getCurrentSelectObjInfo()]).toEqual([respawned, respawned])
  })

  test('is removed when the map changes', () => {
    const corpse = addMonster(5)
    corpse.setHP(0, 10)
    addMonster(5)
    const gone = recordEvents(corpse, 'playerInfo_dispose')
    list.clear()
    expect([gone.length, list.getMonster(5)]).toEqual([1, undefined])
  })
})

test('a monster without HP is not added, and removing an unknown one does nothing', () => {
  const monster = new MonsterInfo(scene)
  monster.setObjId(4)
  list.addMonster(monster)
  list.removeMonster(4)
  expect(list.getMonster(4)).toBeUndefined()
})

test('automatic fighting selects the nearest allowed monster, at most 400 pixels away', () => {
  addMonster(1, 10, RABBIT)
  addMonster(2, 500)
  const near = addMonster(3, 100)
  addMonster(4, -100)
  const at = (x: number) => list.getAFKMonsterNearPoint({ x, y: 0 })
  expect([at(0), at(-500)?.getObjId(), at(-501), at(900)?.getObjId(), at(901)]).toEqual([
    near,
    4,
    null,
    2,
    null,
  ])
})

test('monsters outside the regions around the player are removed, unless they are walking', () => {
  const corners = [0, 999, 1000, 1010].map((x, id) => addMonster(id + 1, x))
  corners[0]!.setPos({ x: 0, y: 600 })
  corners[3]!.setPath([{ x: 900, y: 0 }])
  list.removeOutBrost(0, 1, 0, 1)
  expect([...list.monsterList.keys()]).toEqual([2, 4])
})

test('a monster has the name, level and rules of its table row', () => {
  const [wolf, unknown] = [addMonster(300000123), addMonster(2, 0, 99)]
  expect([wolf!.getName(), wolf!.getLevel(), wolf!.canBeSelect(), wolf!.canBeAttacked()]).toEqual([
    'wolf',
    3,
    true,
    true,
  ])
  expect([unknown!.getName(), unknown!.getLevel(), unknown!.canBeSelect(), unknown!.canBeAttacked()]).toEqual(
    ['', 1, false, false],
  )
  expect(wolf!.getObjServerId()).toBe(123)
})
