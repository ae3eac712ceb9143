import { beforeEach, describe, expect, type MockInstance, test, vi } from 'vitest'
import { maps, monsters, skills } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { MapTemplateInfo } from '../../data/templates/MapTemplateList'
import { SkillItem } from '../../features/player/SkillItem'
import type { MonsterInfo } from '../models/MonsterInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

const WOLF = monsters.greyWolf.id
const DEAD = 0x80000005

let world: ReturnType<typeof openWorld>
let scene: SceneModule
let server: FakeServer
let self: SelfScenePlayerInfo
let map: MapTemplateInfo

function open(ground?: string) {
  world = openWorld(ground)
  ;({ scene, server } = world)
  gameData.serverTime.syncTime(1000000)
  gameData.currentMapId = maps.valley.id
  map = gameData.allTemplates.mapTemplateList.getMap(maps.valley.id)!
  map.afkPath = [{ x: 0, y: 0 }]
  self = world.addSelf(100, 20)
  self.figureInfo.characterInfo.updateStyle({})
}

beforeEach(() => open())

function learn(id: number, more: { distance?: number; targetType?: number; cd?: number } = {}) {
  const skill = new SkillItem()
  skill.setSkill(id)
  skill.level = 1
  Object.assign(skill.template!, more)
  gameData.skillItemList.addSkill(skill)
  return skill
}

/** The attacks sent since the last call: id of the target and skill. */
const takeAttacks = () =>
  server
    .takeRequests()
    .filter(([code]) => code === ProtocolCodes.PLAYER_ATTACK)
    .map(([, payload]) => [payload.at(-1), (payload[11]! << 8) | payload[12]!])

const tell = (name: 'sceneInfo_sendSkillOnce' | 'sceneInfo_selectAttackTarget', data?: SkillItem) =>
  facade.dispatcher.dispatchEvent(new GameEvent(EventNames[name], facade.dispatcher, data))

const attack = (monster: MonsterInfo) => {
  scene.sceneInfo.setCurrentSelectObjInfo(monster)
  scene.attackTester.startAttack()
}

/** Does the same as the button of a skill. */
const press = (skill: SkillItem) => {
  scene.sceneInfo.setCurrentSkill(skill)
  tell('sceneInfo_selectAttackTarget')
  scene.attackTester.startAttack()
}

describe('attacking the selected target', () => {
  test.each([
    [50, 82, 0],
    [50, 83, 83 - 67],
    [300, 282, 0],
    [300, 283, 283 - 267],
  ])('with a skill range of %i and a target %i away the player walks %i pixels', (distance, gap, walked) => {
    learn(skills.slash.id, { distance })
    attack(world.addMonster(5, WOLF, 100 + gap))
    runFrames(30)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
    expect(self.getPos().x - 100).toBeCloseTo(walked)
  })

  test('the player attacks again when the cooldown is over, until the attack is stopped', () => {
    vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9)
    learn(skills.slash.id)
    attack(world.addMonster(5, WOLF, 150))
    runFrames(20)
    expect(takeAttacks()).toHaveLength(1)
    vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9 + 900)
    runFrames(2)
    expect(takeAttacks()).toHaveLength(1)
    scene.attackTester.stopAttack()
    vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9 + 1800)
    runFrames(20)
    expect(takeAttacks()).toHaveLength(0)
  })

  test('after a ranged attack the player walks up to the target only when the next skill is ready', () => {
    const time = vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9)
    learn(skills.slash.id)
    world.addMonster(5, WOLF, 290)
    press(learn(skills.swordWave.id))
    runFrames(40)
    expect([takeAttacks(), self.getPos().x]).toEqual([[[5, skills.swordWave.id]], 100])
    time.mockReturnValue(1e9 + gameData.commonCD)
    runFrames(40)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
  })

  test('a target that moves away during the attack is followed only when the next skill is ready', () => {
    const time = vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9)
    learn(skills.slash.id)
    const wolf = world.addMonster(5, WOLF, 150)
    attack(wolf)
    runFrames(4)
    wolf.setPos({ x: 400, y: 20 })
    runFrames(40)
    expect([takeAttacks(), self.getPos().x]).toEqual([[[5, skills.slash.id]], 100])
    time.mockReturnValue(2e9)
    runFrames(60)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
  })

  test('after a ranged attack the player sets out at once for another monster that he taps', () => {
    vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9)
    learn(skills.slash.id)
    world.addMonster(5, WOLF, 290)
    press(learn(skills.swordWave.id))
    runFrames(4)
    scene.sceneInfo.targeting.attackObject(world.addMonster(6, WOLF, 300))
    runFrames(4)
    expect([takeAttacks(), self.isWalking]).toEqual([[[5, skills.swordWave.id]], true])
  })

  test('without a target, pressing a skill selects the nearest monster', () => {
    world.addMonster(5, WOLF, 400)
    const near = world.addMonster(6, WOLF, 300)
    scene.sceneInfo.setCurrentSelectObjInfo(null)
    tell('sceneInfo_selectAttackTarget')
    expect(scene.sceneInfo.getCurrentSelectObjInfo()).toBe(near)
  })

  // The pad is read every seventh frame, so the skill is pressed at different frames in between.
  test.each([0, 3, 6, 14, 16, 19])('a skill pressed in frame %i of steering comes before walking', frames => {
    const skill = learn(skills.slash.id)
    self.setPos({ x: 900, y: 20 })
    world.addMonster(5, WOLF, 1000)
    gameData.touchWalkValue = 180
    runFrames(frames)
    press(skill)
    runFrames(42)
    expect([takeAttacks(), self.isWalking]).toEqual([[[5, skills.slash.id]], true])
    expect(self.getPos().x).toBeLessThan(900)
  })

  test.each([
    ['attacks a tapped monster', 300, true],
    ['gives up a tapped monster that he cannot reach in 1.4 seconds', 700, false],
  ])('while steering, the player %s', (_what, gap, attacks) => {
    learn(skills.slash.id)
    self.setPos({ x: 900, y: 20 })
    const wolf = world.addMonster(5, WOLF, 900 + gap)
    gameData.touchWalkValue = 180
    runFrames(7)
    scene.sceneInfo.targeting.attackObject(wolf)
    runFrames(91)
    const { x } = self.getPos()
    runFrames(7)
    expect([takeAttacks().length > 0, self.getPos().x < x]).toEqual([attacks, true])
  })

  test.each([
    ['pushes the pad', 1000],
    ['releases the pad and pushes it again', 180],
  ])('a player who %s on the way to his target follows the pad at once', (_what, before) => {
    learn(skills.slash.id)
    self.setPos({ x: 900, y: 20 })
    gameData.touchWalkValue = before
    attack(world.addMonster(5, WOLF, 1400))
    runFrames(14)
    expect(self.getPos().x).toBeGreaterThan(900)
    gameData.touchWalkValue = 1000
    runFrames(2)
    gameData.touchWalkValue = 180
    runFrames(7)
    expect([self.stateInfo.getAttacking(), self.pathTarget.x < self.getPos().x]).toEqual([false, true])
  })

  test('while steering, a pressed skill reaches even the farthest monster that it can select', () => {
    const skill = learn(skills.slash.id)
    self.setPos({ x: 600, y: 20 })
    world.addMonster(5, WOLF, 600 + gameData.afkRadius - 40)
    gameData.touchWalkValue = 180
    runFrames(7)
    press(skill)
    runFrames(91)
    expect([takeAttacks(), self.isWalking]).toEqual([[[5, skills.slash.id]], true])
  })

  test('while steering, a pressed skill hits the monster ahead, not the selected one left behind', () => {
    const skill = learn(skills.slash.id)
    self.setPos({ x: 900, y: 20 })
    scene.sceneInfo.setCurrentSelectObjInfo(world.addMonster(5, WOLF, 950))
    world.addMonster(6, WOLF, 400)
    gameData.touchWalkValue = 180
    runFrames(140)
    press(skill)
    runFrames(42)
    expect(takeAttacks()).toEqual([[6, skills.slash.id]])
  })

  test.each([
    ['the selected target', attack],
    ['a target of automatic fighting', () => scene.attackTester.startAFK()],
  ])('the player stops and attacks when %s comes towards him', (_whom, begin) => {
    learn(skills.slash.id)
    const wolf = world.addMonster(5, WOLF, 480)
    begin(wolf)
    runFrames(10)
    const { x } = self.getPos()
    wolf.setPos({ x: x + 60, y: 20 })
    runFrames(2)
    expect([takeAttacks(), self.isWalking]).toEqual([[[5, skills.slash.id]], false])
  })

  test('a player who is knocked back on the way to his target sets out again', () => {
    learn(skills.slash.id)
    attack(world.addMonster(5, WOLF, 600))
    runFrames(10)
    scene.jumpTester.otherDoJump(self, { x: 60, y: 20 }, 4)
    runFrames(200)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
  })

  test('a disarmed player attacks as soon as the debuff ends', () => {
    learn(skills.slash.id)
    const canAttack = vi.spyOn(self.buffInfo, 'canAttack').mockReturnValue(false)
    attack(world.addMonster(5, WOLF, 150))
    runFrames(20)
    expect(takeAttacks()).toEqual([])
    canAttack.mockReturnValue(true)
    runFrames(4)
    expect(takeAttacks()).toHaveLength(1)
  })

  test('a rooted player keeps his target, and walks there when the effect ends', () => {
    learn(skills.slash.id)
    const wolf = world.addMonster(5, WOLF, 400)
    const canMove = vi.spyOn(self.buffInfo, 'getCanMove').mockReturnValue(false)
    attack(wolf)
    runFrames(20)
    expect([self.isWalking, scene.sceneInfo.getCurrentSelectObjInfo()]).toEqual([false, wolf])
    canMove.mockReturnValue(true)
    runFrames(100)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
  })
})

describe('two skills pressed quickly while steering', () => {
  const NOW = 1e9
  let time: MockInstance<() => number>

  /** The second skill is pressed during the cooldown that follows the first. */
  function pressTwice(frames: number) {
    time = vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(NOW)
    const [first, second] = [learn(skills.slash.id), learn(skills.swordWave.id)]
    self.setPos({ x: 900, y: 20 })
    world.addMonster(5, WOLF, 950)
    gameData.touchWalkValue = 180
    runFrames(7)
    press(first)
    runFrames(frames)
    press(second)
  }

  test('are used once each, and the player walks on in between', () => {
    pressTwice(28)
    const { x } = self.getPos()
    runFrames(14)
    expect([takeAttacks(), self.getPos().x < x]).toEqual([[[5, skills.slash.id]], true])
    time.mockReturnValue(NOW + gameData.commonCD)
    runFrames(28)
    time.mockReturnValue(2 * NOW)
    runFrames(42)
    expect(takeAttacks()).toEqual([[5, skills.swordWave.id]])
  })

  test('the second one is still used after the pad is released, and the player stands still', () => {
    pressTwice(7)
    runFrames(7)
    gameData.touchWalkValue = 1000
    takeAttacks()
    time.mockReturnValue(NOW + gameData.commonCD)
    runFrames(2)
    expect([takeAttacks(), self.isWalking]).toEqual([[[5, skills.swordWave.id]], false])
  })
})

describe('the next skill', () => {
  test('is the pressed one, then those of the automatic rotation, then the basic attack', () => {
    const rested = { cd: 100000, distance: 300 }
    learn(skills.slash.id, rested)
    learn(skills.swordWave.id, rested)
    learn(skills.swordRain.id, rested)
    scene.sceneInfo.setCurrentSkill(learn(skills.swordPillar.id, rested))
    world.addMonster(5, WOLF, 200)
    scene.attackTester.startAFK()
    const used = [skills.swordPillar, skills.swordWave, skills.swordRain, skills.slash].map(({ id }) => [
      5,
      id,
    ])
    // Otherwise each skill would put the others on cooldown.
    for (const skill of gameData.skillItemList.skillList.values()) skill.template!.commonCD = false
    runFrames(20)
    expect(takeAttacks()).toEqual(used)
    expect(scene.sceneInfo.getCurrentSkill()).toBeNull()
  })

  test.each([
    ['cast on the player himself', 1, 100],
    ['cast straight ahead', 4, 100 + 260 - 40],
  ])('is used at once if it is %s', (_name, targetType, x) => {
    const skill = learn(skills.haste.id, { targetType, distance: 260 })
    const doAttack = vi.spyOn(scene.attackTester, 'doAttack')
    tell('sceneInfo_sendSkillOnce', skill)
    expect(doAttack).toHaveBeenCalledWith(skill, self, { x, y: 20 })
    tell('sceneInfo_sendSkillOnce', skill)
    expect(doAttack).toHaveBeenCalledTimes(1)
  })

  test('is not used without a target if it is cast on an enemy', () => {
    tell('sceneInfo_sendSkillOnce', learn(skills.slash.id))
    expect(takeAttacks()).toEqual([])
  })
})

describe('automatic fighting', () => {
  beforeEach(() => {
    learn(skills.slash.id)
  })

  /** Only wolves spawn on the map, at these places, and the map has no AFK path. */
  function settle(...places: readonly number[]) {
    map.afkPath = []
    const { mapMonsterList } = gameData.allTemplates.monsterTemplateList
    for (const monster of mapMonsterList.get(maps.valley.id)!) {
      monster.birthPoints = monster.id === WOLF ? places.map(x => ({ x, y: 20 })) : []
    }
  }

  test('attacks the nearest monster first', () => {
    world.addMonster(5, WOLF, 450)
    world.addMonster(6, WOLF, 200)
    scene.attackTester.startAFK()
    runFrames(10)
    expect(takeAttacks()).toEqual([[6, skills.slash.id]])
    scene.sceneInfo.sceneMonsterList.getMonster(6)!.setServerState(DEAD)
    gameData.serverTime.syncTime(2000000)
    runFrames(100)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
  })

  test('follows the AFK path of the map, and stays at its end', () => {
    map.afkPath = [
      { x: 300, y: 20 },
      { x: 260, y: 20 },
    ]
    const walk = vi.spyOn(scene.walkTester, 'doWalk')
    scene.attackTester.startAFK()
    runFrames(300)
    expect(walk.mock.calls.map(([, place]) => place)).toEqual(map.afkPath)
    expect(self.getPos().x).toBe(260)
  })

  test('leads a player beside another one with a lower id who waits at the same point', () => {
    map.afkPath = [{ x: 300, y: 20 }]
    const { userId } = gameData.selfPlayerInfo!
    world.addPlayer(userId + 1, 300)
    scene.attackTester.startAFK()
    runFrames(200)
    expect(self.getPos().x).toBe(300)
    world.addPlayer(userId - 1, 300)
    runFrames(200)
    expect([self.getPos().x, self.isWalking]).toEqual([140, false])
  })

  test('does not lead a player who makes room for others out of reach of the boss that they wait for', () => {
    map.afkPath = [{ x: 600, y: 20 }]
    learn(skills.slash.id)
    const { userId } = gameData.selfPlayerInfo!
    for (const [i, x] of [600, 440, 760].entries()) world.addPlayer(userId - 1 - i, x)
    scene.attackTester.startAFK()
    runFrames(300)
    expect(self.getPos().x).not.toBe(600)
    world.addMonster(5, WOLF, 720)
    runFrames(300)
    expect(takeAttacks()).not.toEqual([])
  })

  test('leads a player aside if he would hide another one with a lower id who fights the same monster', () => {
    open(Array(12).fill('.'.repeat(20)).join('\n'))
    learn(skills.slash.id)
    const { userId } = gameData.selfPlayerInfo!
    const [place, wolf] = [
      { x: 100, y: 220 },
      { x: 180, y: 220 },
    ]
    self.setPos(place)
    world.addMonster(5, WOLF, wolf.x, wolf.y)
    world.addPlayer(userId + 1, place.x, place.y)
    scene.attackTester.startAFK()
    runFrames(100)
    expect([takeAttacks().length, self.getPos()]).toEqual([1, place])
    world.addPlayer(userId - 1, place.x, place.y)
    gameData.serverTime.syncTime(2000000)
    runFrames(100)
    const { getDistance } = facade.stringUtils
    expect(takeAttacks()).toHaveLength(1)
    expect(getDistance(self.getPos(), wolf)).toBeCloseTo(80)
    expect(getDistance(self.getPos(), place)).toBeGreaterThan(70)
  })

  test('returns to the same point of the AFK path if the player was stopped on his way there', () => {
    const [first, second] = [
      { x: 300, y: 20 },
      { x: 260, y: 20 },
    ]
    map.afkPath = [first, second]
    const walk = vi.spyOn(scene.walkTester, 'doWalk')
    scene.attackTester.startAFK()
    runFrames(10)
    self.stand()
    runFrames(300)
    expect(walk.mock.calls.map(([, place]) => place)).toEqual([first, first, second])
  })

  test('walks on past a killed monster without a stop', () => {
    map.afkPath = [{ x: 900, y: 20 }]
    const wolf = world.addMonster(5, WOLF, 450)
    scene.attackTester.startAFK()
    runFrames(100)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
    wolf.setServerState(DEAD)
    gameData.serverTime.syncTime(2000000)
    const walk = vi.spyOn(scene.walkTester, 'doWalk')
    runFrames(200)
    expect([walk.mock.calls.length, self.getPos().x]).toEqual([1, 900])
  })

  test('walks to the nearest spawn point on a map without an AFK path', () => {
    settle(900, 700)
    scene.attackTester.startAFK()
    runFrames(20)
    expect(self.pathTarget).toEqual({ x: 700, y: 20 })
  })

  test('waits at a spawn point until monsters appear there', () => {
    settle(200, 900)
    scene.attackTester.startAFK()
    runFrames(240)
    expect(self.isWalking).toBe(false)
    world.addMonster(5, WOLF, 200)
    runFrames(60)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
  })

  test('ignores monsters outside the hunting ground, and returns to its middle', () => {
    settle(100, 900)
    const time = vi.spyOn(gameData.serverTime, 'getSystemTime')
    time.mockReturnValue(1e9)
    world.addMonster(5, WOLF, 450)
    scene.attackTester.startAFK()
    runFrames(100)
    expect(takeAttacks()).toEqual([[5, skills.slash.id]])
    expect(self.getPos().x).toBeGreaterThan(300)
    world.addMonster(6, WOLF, 700)
    scene.sceneInfo.sceneMonsterList.getMonster(5)!.setServerState(DEAD)
    time.mockReturnValue(2e9)
    runFrames(200)
    expect([takeAttacks(), self.getPos().x]).toEqual([[], 100])
  })

  test('waits for respawns, and then walks to the next spawn point', () => {
    settle(700)
    world.addMonster(5, WOLF, 150)
    scene.attackTester.startAFK()
    runFrames(10)
    scene.sceneInfo.sceneMonsterList.getMonster(5)!.setServerState(DEAD)
    gameData.serverTime.syncTime(2000000)
    runFrames(240)
    expect([self.getPos().x, self.isWalking]).toEqual([100, false])
    runFrames(120)
    expect(self.isWalking).toBe(true)
  })
})

test('a skill pressed while steering past the corner of a blocked cell is used without a position correction', () => {
  open('.#...\n.....\n.....')
  const skill = learn(skills.slash.id)
  self.setPos({ x: 30, y: 12 })
  world.addMonster(5, WOLF, 100, 100)
  gameData.touchWalkValue = 315
  for (let frame = 0; self.isOnWalkableCell && frame < 60; frame++) runFrames(1)
  press(skill)
  runFrames(40)
  const codes = server.takeRequests().map(([code]) => code)
  expect(codes).toContain(ProtocolCodes.PLAYER_ATTACK)
  expect(codes).not.toContain(ProtocolCodes.PLAYER_FIX_POS)
})

test('a player whose walk cuts the corner of a blocked cell can attack a monster there at once', () => {
  open('.#...\n.....\n.....')
  learn(skills.slash.id)
  self.setPos({ x: 30, y: 12 })
  const arrive = vi.fn()
  self.setPath([{ x: 180, y: 100 }], arrive)
  for (let frame = 0; self.isOnWalkableCell && frame < 60; frame++) runFrames(1)
  attack(world.addMonster(5, WOLF, 60, 60))
  runFrames(60)
  expect([takeAttacks(), arrive.mock.calls]).toEqual([[[5, skills.slash.id]], []])
})

test('while steering, a tapped monster without a path is deselected after a single path search', () => {
  open(`${'.'.repeat(20)}#${'.'.repeat(20)}`)
  const time = vi.spyOn(gameData.serverTime, 'getSystemTime').mockReturnValue(1e9)
  learn(skills.slash.id).setLastUseTime(1e9)
  self.setPos({ x: 700, y: 20 })
  gameData.touchWalkValue = 180
  scene.sceneInfo.targeting.attackObject(world.addMonster(5, WOLF, 1000))
  runFrames(14)
  const search = vi.spyOn(facade.stringUtils.astar, 'findPath')
  time.mockReturnValue(2e9)
  runFrames(14)
  expect([search.mock.calls.length, scene.sceneInfo.getCurrentSelectObjInfo()]).toEqual([1, null])
})

test('a monster without a path is left alone for three seconds', () => {
  open(`${'.'.repeat(10)}#${'.'.repeat(20)}`)
  learn(skills.slash.id)
  const search = vi.spyOn(facade.stringUtils.astar, 'findPath')
  const wolf = world.addMonster(5, WOLF, 480)
  scene.attackTester.startAFK()
  runFrames(170)
  expect([search.mock.calls.length, scene.sceneInfo.getCurrentSelectObjInfo()]).toEqual([1, null])
  const reachable = world.addMonster(6, WOLF, 300)
  runFrames(1)
  expect(scene.sceneInfo.getCurrentSelectObjInfo()).toBe(reachable)
  scene.sceneInfo.sceneMonsterList.removeMonster(6)
  runFrames(200)
  expect(search.mock.calls.length).toBeGreaterThan(2)
  expect(wolf.getHp()).toBe(100)
})
