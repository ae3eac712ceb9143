import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../tests/support/fillTable'
import { makeScene } from '../../tests/support/makeScene'
import { recordEvents } from '../../tests/support/recordEvents'
import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { CollectTemplateInfo } from '../data/templates/CollectTemplateList'
import { MapTemplateInfo } from '../data/templates/MapTemplateList'
import { NpcTemplateInfo } from '../data/templates/NpcTemplateList'
import { FigurePlayerInfo } from '../features/player/FigurePlayerInfo'
import { SkillItem } from '../features/player/SkillItem'
import { filled } from '../net/wire'
import { CollectInfo } from './models/CollectInfo'
import { MonsterInfo } from './models/MonsterInfo'
import { ScenePlayerInfo } from './models/ScenePlayerInfo'

const GREAT_MELEE = 30301
const MAP = 5

let world: ReturnType<typeof makeScene>

beforeEach(() => {
  world = makeScene()
  gameData.currentMapId = MAP
})

const at = (x: number) => ({ x, y: 0 })

function addMonster(id: number, x: number) {
  const monster = new MonsterInfo(world.scene)
  monster.setObjId(id)
  monster.setPos(at(x))
  monster.setHP(1, 1)
  world.sceneInfo.sceneMonsterList.addMonster(monster)
  return monster
}

function addPlayer(userId: number, x: number) {
  const figure = new FigurePlayerInfo()
  figure.userId = userId
  const player = new ScenePlayerInfo(figure, world.scene)
  player.setPos(at(x))
  world.sceneInfo.scenePlayerList.addPlayer(player)
  return player
}

function addCollect(id: number, x: number) {
  fillTable(gameData.allTemplates.collectTemplateList, [filled(CollectTemplateInfo, { id: 1, maxLevel: 99 })])
  const collect = new CollectInfo(world.scene)
  collect.setObjId(id)
  collect.initTemplate(1)
  collect.setPos(at(x))
  world.sceneInfo.sceneCollectList.addCollect(collect)
  return collect
}

const addNpc = (x: number) =>
  world.sceneInfo.sceneNpcList.addNpc(filled(NpcTemplateInfo, { templateId: 1, sceneX: x }))

test('one object is selected at a time, and never the local player', () => {
  const { sceneInfo } = world
  const [one, other] = [addMonster(1, 0), addMonster(2, 0)]
  const heard = recordEvents(sceneInfo, 'sceneInfo_selectChange')
  sceneInfo.setCurrentSelectObjInfo(one, true)
  sceneInfo.setCurrentSelectObjInfo(one)
  sceneInfo.setCurrentSelectObjInfo(world.addSelf(0, 0))
  expect([heard.length, sceneInfo.autoChangeSelect, one.isSelected()]).toEqual([1, true, true])
  sceneInfo.setCurrentSelectObjInfo(other)
  expect([heard.length, sceneInfo.autoChangeSelect, one.isSelected(), other.isSelected()]).toEqual([
    2,
    false,
    false,
    true,
  ])
  sceneInfo.clearSelectObjWhenDead(one)
  expect(sceneInfo.getCurrentSelectObjInfo()).toBe(other)
})

describe('a player who stands still selects', () => {
  const found = () => world.sceneInfo.getNearlySelectRole(at(0))

  test('the nearest object, and of equally near ones the monster', () => {
    addPlayer(100, 1)
    expect(found()).toBeNull()
    const monster = addMonster(1, 299)
    expect(found()).toBeNull()
    monster.setPos(at(200))
    addNpc(-200)
    expect(found()).toBe(monster)
    monster.setPos(at(201))
    expect(found()?.getObjType()).toBe(CommonStaticType.soType_npc)
  })

  test('players before anything else in PvP copies', () => {
    gameData.copyInfo.currentId = GREAT_MELEE
    world.addSelf(0, 0)
    const collect = addCollect(3, 40)
    addMonster(1, 50)
    expect(found()).toBe(collect)
    const player = addPlayer(100, 250)
    expect(found()).toBe(player)
  })
})

test('automatic fighting follows the AFK path once, stays at its end, and starts anew on each map', () => {
  const { sceneInfo } = world
  fillTable(gameData.allTemplates.mapTemplateList, [
    filled(MapTemplateInfo, { mapId: MAP, afkPath: [at(1), at(2), at(3)] }),
  ])
  const next = () => sceneInfo.getAFKPointAndSetToNextIndex()?.x
  expect([next(), next(), next(), next()]).toEqual([1, 2, 3, 3])
  sceneInfo.onSceneChange()
  expect(next()).toBe(1)
  gameData.currentMapId = 0
  expect(next()).toBeUndefined()
})

test('fighters are found by type and id', () => {
  const { sceneInfo } = world
  const { soType_player, soType_monster, soType_npc } = CommonStaticType
  const [player, monster] = [addPlayer(1, 0), addMonster(1, 0)]
  addNpc(0)
  const found = [soType_player, soType_monster, soType_npc].map(type =>
    sceneInfo.getAttackableRoleInfo(type, 1),
  )
  expect(found).toEqual([player, monster, undefined])
})

test('a removed skill is not used for the next attack', () => {
  const { sceneInfo } = world
  const { skillItemList } = gameData
  for (const id of [1, 2]) skillItemList.addSkill(Object.assign(new SkillItem(), { id }))
  const chosen = skillItemList.getSkill(1)!
  sceneInfo.setCurrentSkill(chosen)
  skillItemList.removeSkill(2)
  expect(sceneInfo.getCurrentSkill()).toBe(chosen)
  skillItemList.removeSkill(1)
  expect(sceneInfo.getCurrentSkill()).toBe(null)
})
