import { beforeEach, expect, test, vi } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeScene } from '../../../tests/support/makeScene'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { gameData } from '../../core/roots'
import { AdvanceStageInfo } from '../../data/templates/AdvanceTemplateList'
import { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import { filled } from '../../net/wire'
import { PetInfo } from './PetInfo'
import { ScenePlayerInfo } from './ScenePlayerInfo'
import { SelfPetInfo } from './SelfPetInfo'

const GREAT_MELEE = 30301
const MERCHANT_RUN = 31201

let world: ReturnType<typeof makeScene>

beforeEach(() => {
  world = makeScene()
})

function addPlayer(userId: number) {
  const figure = new FigurePlayerInfo()
  figure.userId = userId
  const player = new ScenePlayerInfo(figure, world.scene)
  world.sceneInfo.scenePlayerList.addPlayer(player)
  return player
}

function addPet(ownerId: number, pet = new PetInfo(world.scene)) {
  pet.setObjId(ownerId)
  pet.ownerId = ownerId
  world.sceneInfo.scenePetList.addPet(pet)
  return pet
}

const enterCopy = (currentId: number) => {
  gameData.copyInfo.currentId = currentId
}

test('nine other players are shown, one every twenty frames', () => {
  const { scenePlayerList } = world.sceneInfo
  const heard = recordEvents(scenePlayerList, 'sceneInfo_addPlayer', 'sceneInfo_selfInfo')
  world.addSelf(0, 0)
  expect(heard.map(([name]) => name)).toEqual(['sceneInfo_addPlayer', 'sceneInfo_selfInfo'])
  for (let id = 100; id < 115; id++) addPlayer(id)
  runFrames(40)
  expect(heard).toHaveLength(4)
  runFrames(400)
  expect(heard).toHaveLength(11)
  scenePlayerList.removePlayer(114)
  runFrames(20)
  expect(heard).toHaveLength(11)
  scenePlayerList.removePlayer(100)
  runFrames(20)
  expect((heard.at(-1)![1] as ScenePlayerInfo).getObjId()).toBe(109)
})

test('in the great melee nineteen other players are shown', () => {
  enterCopy(GREAT_MELEE)
  world.addSelf(0, 0)
  const heard = recordEvents(world.sceneInfo.scenePlayerList, 'sceneInfo_addPlayer')
  for (let id = 100; id < 130; id++) addPlayer(id)
  runFrames(800)
  expect(heard).toHaveLength(19)
})

test('enemies are shown first, and hidden players not at all', () => {
  const [peaceful, hidden, enemy] = [101, 102, 103].map(addPlayer)
  Object.assign(world.scene, {
    attackTester: { isFoe: (player: ScenePlayerInfo) => player !== peaceful },
    roleVisibleTester: { checkPlayerShow: (player: ScenePlayerInfo) => player !== hidden },
  })
  const { scenePlayerList } = world.sceneInfo
  const next = () => scenePlayerList.getAPlayerShowInWaiting()
  expect([next(), next(), next()]).toEqual([enemy, peaceful, null])
  expect(scenePlayerList.playerNotInWaiting(102)).toBe(false)
})

test('a player who leaves is deselected, and the local player’s data are kept when the map is left', () => {
  const { sceneInfo, selfInfo } = world
  const self = world.addSelf(0, 0)
  const other = addPlayer(101)
  sceneInfo.setCurrentSelectObjInfo(other)
  sceneInfo.scenePlayerList.removePlayer(101)
  expect(sceneInfo.getCurrentSelectObjInfo()).toBeNull()
  const heard = recordEvents(selfInfo, 'playerInfo_nick')
  sceneInfo.clear()
  selfInfo.setNick('李')
  expect([heard.length, self.getName(), sceneInfo.scenePlayerList.selfPlayer]).toEqual([1, '李', null])
})

test('a pet is shown after its owner, that of the local player at once', () => {
  const heard = recordEvents(world.sceneInfo.scenePetList, 'sceneInfo_addPet')
  const shown = () => heard.map(([, pet]) => (pet as PetInfo).ownerId)
  world.addSelf(0, 0)
  for (const id of [101, 102]) addPlayer(id)
  const own = addPet(world.selfInfo.userId, new SelfPetInfo(world.scene))
  expect([shown(), world.sceneInfo.scenePetList.selfPet]).toEqual([[world.selfInfo.userId], own])
  for (const id of [102, 101]) addPet(id)
  runFrames(19)
  expect(shown()).toHaveLength(1)
  runFrames(10)
  expect(shown()).toEqual([world.selfInfo.userId, 101])
  runFrames(20)
  expect(shown()).toEqual([world.selfInfo.userId, 101, 102])
})

test('the fashion of a pet replaces the look of its stage', () => {
  const { advanceTemplateList, fashionTemplateList } = gameData.allTemplates
  vi.spyOn(advanceTemplateList, 'getStageInfo').mockReturnValue(filled(AdvanceStageInfo, { name: '灵狐' }))
  fillTable(fashionTemplateList, [filled(FashionTemplateInfo, { templateId: 2, name: '熊猫' })])
  const pet = addPet(101)
  const names = [0, 2].map(fashionId => {
    pet.initTemplate(1, fashionId)
    return pet.getName()
  })
  expect(names).toEqual(['灵狐', '熊猫'])
})

test('some copies have no pets', () => {
  enterCopy(MERCHANT_RUN)
  const pet = addPet(101)
  expect(world.sceneInfo.scenePetList.getPet(101)).toBeUndefined()
  expect(pet.getOwner()).toBeNull()
})

test('a pet that was left behind walks straight to its owner, up to a few steps', () => {
  const owner = addPlayer(101)
  const pet = addPet(101)
  pet.speed = 50
  pet.setFollower(owner)
  for (const x of [181, 182, 183]) owner.setPos({ x, y: 0 })
  expect(pet.isWalking).toBe(false)
  owner.setPos({ x: 500, y: 0 })
  runFrames(30)
  expect([pet.getPos(), pet.isWalking]).toEqual([{ x: 370, y: 0 }, false])
  for (const x of [501, 502, 503, 540]) owner.setPos({ x, y: 0 })
  expect(pet.isWalking).toBe(false)
  world.sceneInfo.scenePlayerList.removePlayer(101)
  expect([pet.getOwner(), pet.getLevel()]).toEqual([null, 0])
})
