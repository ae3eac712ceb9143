import { beforeEach, describe, expect, test, vi } from 'vitest'
import { monsters, skills } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { SELF_ID, type Stage } from '../../../tests/support/Stage'
import { hex16, hex32, hex64 } from '../../../tests/support/wireHex'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { AttackInfo } from '../AttackInfo'
import type { MonsterInfo } from '../models/MonsterInfo'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

let scene: SceneModule
let server: FakeServer
let stage: Stage
let self: SelfScenePlayerInfo
let other: ScenePlayerInfo
let wolf: MonsterInfo

beforeEach(() => {
  const world = openWorld()
  ;({ scene, server, stage } = world)
  self = world.addSelf()
  other = world.addPlayer(9, 300)
  wolf = world.addMonster(5, monsters.greyWolf.id, 200)
})

const PLAYER = '01'
const MONSTER = '08'

const hit = (hp: number, result = 1) => hex64(hp) + hex16(result)
const victim = (id: number, type: string, hits: string[], hitBack = '00') =>
  `${hex64(id)} ${type} ${hex16(hits.length)} ${hits.join('')} ${hitBack} 80000003`

const attack = (attackerId: number, attackerType: string, skillId: number, ...victims: string[]) =>
  server.send(
    ProtocolCodes.TARGET_ATTACK,
    `${attackerType} ${hex64(attackerId)} ${hex32(skillId)} 03 ${hex64(5)} ${MONSTER}
    ${hex32(200)} ${hex32(20)} 80000003 ${hex32(victims.length)} ${victims.join('')}`,
  )

describe('an attack message', () => {
  test('is shown on attacker and victim, and each hit starts from the HP that the last one left', () => {
    const showAttack = vi.spyOn(other, 'doAttackBehavior')
    const showHit = vi.spyOn(wolf, 'doBehitBehavior')
    attack(
      9,
      PLAYER,
      skills.slash.id,
      victim(5, MONSTER, [hit(70), hit(70, 2), hit(20, 4)], `01 ${hex16(260)} ${hex16(20)}`),
    )
    const info = showAttack.mock.calls[0]![0] as AttackInfo
    expect(info).toBe(showHit.mock.calls[0]![0])
    expect(info).toMatchObject({
      attackId: 9,
      attackType: 1,
      skillId: skills.slash.id,
      skillLevel: 3,
      skillX: 200,
    })
    expect(info.behitRoles).toMatchObject([
      {
        behitId: 5,
        dHps: [-30, 0, -50],
        behitResult: [1, 2, 4],
        currentHp: 20,
        hitBackPos: { x: 260, y: 20 },
      },
    ])
    expect([wolf.getHp(), wolf.stateInfo.getIsFight(), other.stateInfo.getIsFight()]).toEqual([
      20,
      true,
      true,
    ])
  })

  test('without hits changes no HP', () => {
    const showHit = vi.spyOn(wolf, 'doBehitBehavior')
    attack(9, PLAYER, skills.slash.id, victim(5, MONSTER, []))
    expect([wolf.getHp(), showHit.mock.calls[0]![0].behitRoles[0]!.currentHp]).toEqual([100, 100])
  })

  test.each([
    ['with a normal skill is not shown again', skills.slash.id, 0],
    ['with a skill whose effect is a flash is shown when the message arrives', skills.swordHeart.id, 1],
  ])('from the local player %s', (_name, skillId, count) => {
    const isFlash = skillId === skills.swordHeart.id
    vi.spyOn(gameData.allTemplates.skillTemplateList.getSkill(skillId)!, 'isFlash').mockReturnValue(isFlash)
    const showAttack = vi.spyOn(self, 'doAttackBehavior')
    const showHit = vi.spyOn(wolf, 'doBehitBehavior')
    attack(SELF_ID, PLAYER, skillId, victim(5, MONSTER, [hit(70)]))
    expect([showAttack.mock.calls.length, showHit.mock.calls.length]).toEqual([count, 1])
  })

  test.each([
    [
      'a monster that is hit',
      'addMonster',
      (id: number) => attack(SELF_ID, PLAYER, skills.slash.id, victim(id, MONSTER, [hit(0)])),
    ],
    ['a monster that attacks', 'addMonster', (id: number) => attack(id, MONSTER, skills.slash.id)],
    [
      'a player who is hit',
      'addPlayer',
      (id: number) => attack(SELF_ID, PLAYER, skills.slash.id, victim(id, PLAYER, [hit(1)])),
    ],
    ['a player who attacks', 'addPlayer', (id: number) => attack(id, PLAYER, skills.slash.id)],
  ] as const)('makes %s appear at once instead of waiting', (_who, add, fight) => {
    const place = { x: 200, y: 20 }
    const fighter =
      add === 'addMonster' ? stage.addMonster(monsters.greyWolf.id, place) : stage.addPlayer(place)
    expect(scene.getView(fighter)).toBeUndefined()
    fight(fighter.getObjId())
    expect(scene.getView(fighter)?.isShown()).toBe(true)
  })

  test('moves a walking attacker to the end of his path at once, so that he does not slide', () => {
    other.setPath([{ x: 400, y: 20 }])
    runFrames(2)
    attack(9, PLAYER, skills.slash.id)
    expect([other.getPos(), other.isWalking]).toEqual([{ x: 400, y: 20 }, false])
  })

  test('with unknown fighters is applied to the known ones', () => {
    attack(
      77,
      MONSTER,
      99999,
      victim(78, MONSTER, [hit(1)]),
      victim(5, MONSTER, [hit(40)]),
      victim(1, '03', []),
    )
    expect(wolf.getHp()).toBe(40)
  })
})

describe('HP that changes without an attack', () => {
  const change = (id: number, type: string, isSeen: string, hp: number) =>
    server.send(
      ProtocolCodes.TARGET_UPDATE_BLOOD,
      `${type} ${hex64(id)} ${isSeen} ${hex64(hp)} ${hex64(200)}`,
    )

  test.each([
    ['shows a number when the local player gains some', SELF_ID, PLAYER, '01', 150, 1],
    ['shows a number when the local player loses some', SELF_ID, PLAYER, '01', 40, 1],
    ['shows no number when it stays the same', SELF_ID, PLAYER, '01', 100, 0],
    ['shows no number when the server does not want one', SELF_ID, PLAYER, '00', 150, 0],
    ['shows no number over other players', 9, PLAYER, '01', 150, 0],
  ])('%s', (_name, id, type, isSeen, hp, numbers) => {
    change(id, type, isSeen, hp)
    facade.ticker.runTicks(1 / 60)
    expect(facade.layerManager.sceneBloodNode.children).toHaveLength(numbers)
    expect(scene.sceneInfo.getAttackableRoleInfo(1, id)!.getHp()).toBe(hp)
  })
})

test('the state bits and buffs of a fighter are updated, and those of unknown fighters are ignored', () => {
  server.send(ProtocolCodes.SERVERSTATE_UPDATE, `${hex64(5)} ${MONSTER} 80000005`)
  expect(wolf.stateInfo.getIsDead()).toBe(true)
  server.send(ProtocolCodes.BUFF_STATE_UPDATE, `${PLAYER} ${hex64(9)} 02 00000001 00000002`)
  server.send(ProtocolCodes.BUFF_STATE_UPDATE, `${PLAYER} ${hex64(9)} 01 00000002`)
  expect([1, 2].map(id => other.buffInfo.getBuffStateItem(id)?.id)).toEqual([undefined, 2])
  server.send(ProtocolCodes.BUFF_STATE_UPDATE, `${PLAYER} ${hex64(77)} 01 00000002`)
  server.send(ProtocolCodes.SERVERSTATE_UPDATE, `${hex64(77)} ${MONSTER} 80000005`)
})

test('a jump is shown, or done at once if the fighter has no view', () => {
  const jump = (id: number, type: string) =>
    server.send(ProtocolCodes.PLAYER_JUMP, `${hex64(id)} ${type} 01 ${hex16(400)} ${hex16(60)}`)
  jump(9, PLAYER)
  expect(other.stateInfo.jumping).toBe(true)
  vi.spyOn(scene, 'getAttackableRole').mockReturnValue(undefined)
  jump(5, MONSTER)
  jump(77, MONSTER)
  expect(wolf.getPos()).toEqual({ x: 400, y: 60 })
})

test('messages of the scene and kill streaks are shown', () => {
  vi.spyOn(facade.descriptTable, 'getDescript').mockImplementation(id => `text ${id}`)
  const say = vi.spyOn(facade.tipsManager.quickTip, 'showScene').mockImplementation(() => {})
  const heard = recordEvents(facade.dispatcher, 'common_showLianzhanView')
  server.send(ProtocolCodes.SCENE_WORD_SHOW, hex32(12))
  server.send(ProtocolCodes.LIANZHAN, hex16(3))
  expect(say).toHaveBeenCalledWith('text 12')
  expect(heard).toEqual([['common_showLianzhanView', 3]])
})
