import { beforeEach, expect, test, vi } from 'vitest'
import { monsters, skills } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { SELF_ID } from '../../../tests/support/Stage'
import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { AdvanceItem } from '../../features/growth/AdvanceItem'
import { SkillItem } from '../../features/player/SkillItem'
import type { MonsterInfo } from '../models/MonsterInfo'
import { SelfPetInfo } from '../models/SelfPetInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

let scene: SceneModule
let server: FakeServer
let self: SelfScenePlayerInfo
let wolf: MonsterInfo

beforeEach(() => {
  const world = openWorld()
  ;({ scene, server } = world)
  gameData.serverTime.syncTime(1000000)
  self = world.addSelf(100, 20)
  wolf = world.addMonster(5, monsters.greyWolf.id, 300)
  const item = new AdvanceItem()
  item.afkSkillList = [skills.slash.id, skills.swordWave.id].map(id => {
    const skill = new SkillItem()
    skill.setSkill(id)
    Object.assign(skill.template!, { distance: 300, cd: 100000 })
    return skill
  })
  gameData.advanceItemList.list.set(CommonStaticType.style_Pet, item)
  const pet = new SelfPetInfo(scene)
  pet.ownerId = SELF_ID
  pet.setObjId(SELF_ID)
  pet.setPos({ x: 900, y: 20 })
  scene.sceneInfo.scenePetList.addPet(pet)
})

/** The skills that the pet has used since the last call. */
const takeAttacks = () =>
  server
    .takeRequests()
    .filter(([code]) => code === ProtocolCodes.PET_ATTACK)
    .map(([, payload]) => (payload[11]! << 8) | payload[12]!)

test('the pet attacks while the player fights, one skill after the other', () => {
  scene.sceneInfo.setCurrentSelectObjInfo(wolf)
  runFrames(10)
  expect(takeAttacks()).toEqual([])
  self.stateInfo.setAttacking()
  runFrames(10)
  expect(takeAttacks()).toEqual([skills.slash.id, skills.swordWave.id])
})

test.each([
  ['the player stops fighting', () => self.stateInfo.setAttackCommon()],
  ['nothing is selected', () => scene.sceneInfo.setCurrentSelectObjInfo(null)],
])('the pet stops attacking when %s', (_name, stop) => {
  scene.sceneInfo.setCurrentSelectObjInfo(wolf)
  self.stateInfo.setAttacking()
  stop()
  runFrames(10)
  expect(takeAttacks()).toEqual([])
})

test('the pet does not run after a target out of range', () => {
  wolf.setPos({ x: 100 + 275 + 8, y: 20 })
  scene.sceneInfo.setCurrentSelectObjInfo(wolf)
  self.stateInfo.setAttacking()
  runFrames(10)
  expect(takeAttacks()).toEqual([])
  wolf.setPos({ x: 100 + 275 + 7, y: 20 })
  runFrames(3)
  expect(takeAttacks()).toHaveLength(1)
})

test('the pet casts supporting skills on its owner', () => {
  const { afkSkillList } = gameData.advanceItemList.getItemByType(CommonStaticType.style_Pet)!
  afkSkillList[0]!.template!.targetType = 1
  const petDoAttack = vi.spyOn(scene.attackTester, 'petDoAttack')
  scene.sceneInfo.setCurrentSelectObjInfo(wolf)
  self.stateInfo.setAttacking()
  runFrames(3)
  expect(petDoAttack.mock.calls[0]!.slice(1)).toEqual([self, { x: 100, y: 20 }])
})
