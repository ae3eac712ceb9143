import { beforeEach, describe, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { AttackInfo } from './AttackInfo'
import { BehitRoleInfo } from './BehitRoleInfo'
import { FabaoFlyBehavior } from './FabaoFlyBehavior'

const { soType_monster, soType_pet, soType_player } = CommonStaticType
const OWN_ID = 1001

beforeEach(() => {
  makeRoots()
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.userId = OWN_ID
})

describe('an attack', () => {
  test.each([
    ['the local player', true, soType_player, OWN_ID],
    ['his pet', true, soType_pet, OWN_ID],
    ['a monster with the same id', false, soType_monster, OWN_ID],
    ['another player', false, soType_player, 5],
  ])('by %s counts as an attack by the local player: %s', (_who, expected, attackType, attackId) => {
    const attack = Object.assign(new AttackInfo(), { attackType, attackId })
    expect(attack.attackIsSelf).toBe(expected)
  })

  test('finds its victims by type and id', () => {
    const attack = new AttackInfo()
    expect(attack.behitIsSelf).toBe(false)
    for (const behitType of [soType_monster, soType_player]) {
      attack.behitRoles.push(Object.assign(new BehitRoleInfo(), { behitType, behitId: OWN_ID }))
    }
    expect(attack.behitIsSelf).toBe(true)
    expect(attack.getBehitRoleInfo(soType_player, OWN_ID)).toBe(attack.behitRoles[1])
    expect(attack.getBehitRoleInfo(soType_player, 5)).toBeNull()
  })
})

test('a magic treasure hovers up and down until its behavior is disposed of', () => {
  const heights: number[] = []
  const effect = {
    getSceneX: () => 10,
    getSceneY: () => 100,
    move: vi.fn((_x, y: number) => heights.push(y)),
  }
  const behavior = new FabaoFlyBehavior()
  behavior.init(effect, 0, 14)
  for (let frame = 0; frame < 400; frame++) engine.step()
  expect(Math.max(...heights)).toBeCloseTo(115.2)
  expect(Math.min(...heights)).toBeCloseTo(84.9)
  expect(heights[4]! < heights[3]!).toBe(true)
  const offset = heights.at(-1)! - 100
  behavior.move(50, 0)
  expect(effect.move).toHaveBeenLastCalledWith(50, offset)

  effect.move.mockClear()
  behavior.dispose()
  engine.step()
  behavior.move(0, 0)
  expect(effect.move).not.toHaveBeenCalled()
})
