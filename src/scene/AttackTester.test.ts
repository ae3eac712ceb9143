import { beforeEach, describe, expect, test, vi } from 'vitest'
import { maps, monsters, skills } from '../../sandbox/content/ids'
import { type FakeServer, request } from '../../tests/support/FakeServer'
import { openWorld } from '../../tests/support/openWorld'
import { recordEvents } from '../../tests/support/recordEvents'
import { recordTips } from '../../tests/support/recordTips'
import { facade, gameData } from '../core/roots'
import { ProtocolCodes } from '../data/ProtocolCodes'
import { SkillItem } from '../features/player/SkillItem'
import type { AttackTester } from './AttackTester'
import type { MonsterInfo } from './models/MonsterInfo'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'
import type { SelfScenePlayerInfo } from './models/SelfScenePlayerInfo'
import type { SceneModule } from './SceneModule'

const MELEE = 30301
const CLUB_WAR = 30701
const HERBS = 50101
const OTHER_ID = 9
const WOLF_ID = 300000005

let scene: SceneModule
let server: FakeServer
let tester: AttackTester
let self: SelfScenePlayerInfo
let other: ScenePlayerInfo
let wolf: MonsterInfo

beforeEach(() => {
  // The third cell is blocked.
  const world = openWorld(`..#${'.'.repeat(40)}`)
  ;({ scene, server } = world)
  tester = scene.attackTester
  gameData.currentMapId = maps.valley.id
  gameData.serverTime.syncTime(1000000)
  self = world.addSelf(20, 20)
  other = world.addPlayer(OTHER_ID, 300)
  wolf = world.addMonster(WOLF_ID, monsters.greyWolf.id, 400)
  self.warState = 1
})

interface Case {
  copyId?: number
  mapId?: number
  warState?: number
  isInvincible?: boolean
  x?: number
  tip?: string
}

const judge = (target: ScenePlayerInfo | MonsterInfo, { copyId = 0, mapId, ...more }: Case) => {
  gameData.copyInfo.currentId = copyId
  if (mapId) gameData.currentMapId = mapId
  target.warState = more.warState ?? 0
  if (more.x) target.setPos({ x: more.x, y: 20 })
  vi.spyOn(target, 'canBeAttacked').mockReturnValue(!more.isInvincible)
  const tips = recordTips()
  const result = tester.targetCanBeAttack(target, true)
  expect(tester.targetCanBeAttack(target, false)).toBe(result)
  return [result, ...tips]
}

test.each<[name: string, of: Case]>([
  ['outside of copies', { tip: '当前场景不能攻击' }],
  ['in a copy without PvP', { copyId: HERBS, tip: '当前场景不能攻击' }],
  ['in the city', { copyId: MELEE, mapId: maps.city.id, tip: '当前场景不能攻击' }],
  ['of the local player’s team', { copyId: MELEE, warState: 1, tip: '同阵营不能攻击' }],
  ['of the local player’s team in the club war', { copyId: CLUB_WAR, warState: 1, tip: '同阵营不能攻击' }],
  ['who is invincible', { copyId: MELEE, isInvincible: true, tip: '对象不能被攻击' }],
])('a player %s cannot be attacked, and a tip says why', (_name, of) => {
  expect(judge(other, of)).toEqual([false, of.tip])
})

test('a player in the melee can be attacked', () => {
  expect(judge(other, { copyId: MELEE })).toEqual([true])
})

test.each<[name: string, of: Case]>([
  ['outside of copies', {}],
  ['of the local player’s team in the melee', { copyId: MELEE, warState: 1 }],
])('a monster %s can be attacked', (_name, of) => {
  expect(judge(wolf, of)).toEqual([true])
})

test.each<[name: string, of: Case]>([
  ['of the local player’s team in the club war', { copyId: CLUB_WAR, warState: 1, tip: '同阵营不能攻击' }],
  ['on a blocked cell', { x: 100, tip: '对象在不可行走点' }],
  ['that is invincible', { isInvincible: true, tip: '对象不能被攻击' }],
])('a monster %s cannot be attacked, and a tip says why', (_name, of) => {
  expect(judge(wolf, of)).toEqual([false, of.tip])
})

test('a walking monster can be attacked while it cuts the corner of a blocked cell', () => {
  wolf.isWalking = true
  expect(judge(wolf, { x: 100 })).toEqual([true])
})

test('nobody in a safe area can attack or be attacked, but its edge is not safe', () => {
  const map = gameData.allTemplates.mapTemplateList.getMap(maps.valley.id)!
  map.safeAreas = [{ x: 400, y: 0, width: 100, height: 100 }]
  expect(judge(wolf, { x: 401 })).toEqual([false, '目标在安全区域'])
  expect(judge(wolf, { x: 400 })).toEqual([true])
  expect(tester.selfCanDoAttack()).toBe(true)
  self.setPos({ x: 450, y: 20 })
  expect(tester.selfCanDoAttack()).toBe(false)
})

test('an attack needs a target, and the local player himself is a valid one', () => {
  expect(tester.targetCanBeAttack(null, true)).toBe(false)
  expect(tester.playerCanBeAttack(self, true)).toBe(true)
})

describe('an attack', () => {
  const learn = (id: number) => {
    const skill = new SkillItem()
    skill.setSkill(id)
    gameData.skillItemList.addSkill(skill)
    return skill
  }
  let slash: SkillItem
  let wave: SkillItem

  beforeEach(() => {
    server.takeRequests()
    slash = learn(skills.slash.id)
    wave = learn(skills.swordWave.id)
  })

  test('is shown and sent at once, and starts the common cooldown of all skills', () => {
    const showAttack = vi.spyOn(self, 'doAttackBehavior')
    const play = vi.spyOn(facade.soundManager, 'playSound').mockImplementation(() => {})
    scene.sceneInfo.setCurrentSkill(slash)
    tester.doAttack(slash, wolf)
    expect(server.takeRequests()).toEqual([
      request(ProtocolCodes.PLAYER_ATTACK, '0000000000000005 08 00000c1d 00000190 00000014 11e1a305'),
    ])
    expect(showAttack.mock.calls[0]![0]).toMatchObject({
      attackId: 7,
      attackType: 1,
      skillX: 400,
      targetType: 8,
    })
    expect(play).toHaveBeenCalledWith(slash.template!.sound)
    expect([slash.getLeftCD(), wave.getLeftCD()]).toEqual([slash.template!.cd, gameData.commonCD])
    expect(scene.sceneInfo.getCurrentSkill()).toBeNull()
  })

  test('with a skill whose effect is a flash is shown only after the answer of the server', () => {
    vi.spyOn(slash.template!, 'isFlash').mockReturnValue(true)
    const showAttack = vi.spyOn(self, 'doAttackBehavior')
    tester.doAttack(slash, wolf, { x: 1, y: 2 })
    expect([showAttack.mock.calls.length, server.takeRequests().length]).toEqual([0, 1])
  })

  test('ends riding and gathering, and moves the skill to the end of the rotation', () => {
    self.figureInfo.setIsHorse(true)
    self.setCollectId(4)
    server.takeRequests()
    const rain = learn(skills.swordRain.id)
    tester.doAttack(wave, wolf)
    expect(server.takeRequests().map(([code]) => code)).toEqual([
      ProtocolCodes.HORSE_UP,
      ProtocolCodes.COLLECT_START,
      ProtocolCodes.PLAYER_ATTACK,
    ])
    expect([self.getCollectId(), gameData.skillItemList.afkList]).toEqual([-1, [rain, wave]])
    // The name of the skill is shown: a background and a picture of the name.
    expect(facade.layerManager.sceneBloodNode.children).toHaveLength(2)
  })
})

test('automatic fighting is switched on and off, each time with an event', () => {
  const heard = recordEvents(facade.dispatcher, 'playerInfo_afkChange')
  self.setPath([{ x: 60, y: 20 }])
  tester.startAFK()
  expect([self.stateInfo.getAFK(), self.isWalking]).toEqual([true, false])
  tester.stopAFK()
  expect(self.stateInfo.getAttackCommon()).toBe(true)
  tester.startAttack()
  expect(self.stateInfo.getAttacking()).toBe(true)
  tester.stopAttack()
  expect(self.stateInfo.getAttackCommon()).toBe(true)
  expect(heard.map(([, isOn]) => isOn)).toEqual([true, false])

  vi.spyOn(gameData.allTemplates.mapTemplateList, 'canAFK').mockReturnValue(false)
  tester.startAFK()
  expect([self.stateInfo.getAFK(), heard.length], 'where the map does not allow it').toEqual([false, 2])
})

test('attacks and automatic fighting do nothing without the local player', () => {
  scene.sceneInfo.clear()
  const heard = recordEvents(facade.dispatcher, 'playerInfo_afkChange')
  const skill = new SkillItem()
  tester.doAttack(skill, wolf)
  tester.petDoAttack(skill, wolf)
  for (const act of ['startAFK', 'stopAFK', 'startAttack', 'stopAttack'] as const) tester[act]()
  expect([tester.selfCanDoAttack(), tester.monsterCanBeAttack(wolf, true), heard.length]).toEqual([
    false,
    false,
    0,
  ])
})
