import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { BuffInfo } from '../../data/BuffInfo'
import { BuffStateTemplateInfo } from '../../data/templates/BuffStateTemplateList'
import { filled } from '../../net/wire'
import { BuffInfoList } from './BuffInfoList'
import { StateInfo } from './StateInfo'

beforeEach(() => {
  makeRoots()
})

describe('the state word of the server', () => {
  // The server sends the word as a signed integer with the highest bit set.
  const COMMON = -0x7fffffff
  const FIGHTING = COMMON + 2
  const DEAD = COMMON + 4

  test('sends an event when it changes', () => {
    const state = new StateInfo()
    const heard = recordEvents(state, 'playerInfo_stateUpdate')
    state.setServerState(COMMON)
    expect(heard).toHaveLength(0)
    state.setServerState(FIGHTING)
    expect([state.getIsFight(), state.getIsDead(), state.getCanMove()]).toEqual([true, false, true])
    state.setServerState(DEAD)
    expect([state.getIsFight(), state.getIsDead(), state.getCanMove()]).toEqual([false, true, false])
    expect(heard).toHaveLength(2)
  })

  test('is cleared by a revival', () => {
    const state = new StateInfo()
    const heard = recordEvents(state, 'playerInfo_stateUpdate')
    state.setServerCommon()
    expect(heard).toHaveLength(0)
    state.setServerState(DEAD | 2)
    state.setServerCommon()
    expect([state.getIsCommon(), state.getIsFight(), state.getIsDead()]).toEqual([true, false, false])
    expect(heard).toHaveLength(2)
  })
})

test('a jump prevents walking, but not fighting', () => {
  const state = new StateInfo()
  state.jumping = true
  expect([state.getCanMove(), state.canAttack(), state.getCanBeAttack()]).toEqual([false, true, true])
})

test('the fighting mode sends an event when it changes', () => {
  const state = new StateInfo()
  const heard = recordEvents(state, 'playerInfo_clientStateUpdate')
  state.setAttackCommon()
  state.setAFK()
  state.setAFK()
  expect([state.getAFK(), heard.length]).toEqual([true, 1])
  state.setAttacking()
  expect([state.getAFK(), state.getAttacking(), heard.length]).toEqual([false, true, 2])
})

describe('buff states', () => {
  const row = (id: number, type: number, effect: number, priority: number, states: number[] = []) =>
    filled(BuffStateTemplateInfo, { id, type, effect, priority, states })

  test.each([
    [
      'the effect with the lower id if both have the same priority',
      [row(12, 1, 400, 5), row(10, 1, 300, 5)],
      300,
      1,
    ],
    ['an effect, and also a size with a higher priority', [row(10, 1, 300, 5), row(12, 3, 150, 8)], 300, 1.5],
    ['no effect with a lower priority than the size', [row(10, 3, 150, 8), row(12, 1, 300, 5)], 0, 1.5],
    [
      'the effect of a lower priority if the first state has none',
      [row(10, 1, 0, 9), row(12, 1, 300, 5)],
      300,
      1,
    ],
  ])('show %s', (_name, rows, effect, scale) => {
    fillTable(gameData.allTemplates.buffStateTemplateList, rows)
    const buffs = new BuffInfoList()
    for (const { id } of rows) buffs.addBuffStateItem(id)
    buffs.updateStates()
    expect([buffs.effect, buffs.scale]).toEqual([effect, scale])
  })

  test('forbid actions until they are removed', () => {
    fillTable(gameData.allTemplates.buffStateTemplateList, [row(1, 0, 0, 0, [1, 4]), row(2, 0, 0, 0, [7, 9])])
    const buffs = new BuffInfoList()
    const allowed = () => {
      buffs.updateStates()
      return [
        buffs.getCanMove(),
        buffs.canAttack(),
        buffs.getCanUseSkill(),
        !buffs.getIsWudi(),
        buffs.getCanCollect(),
      ]
    }
    for (const id of [1, 2, 99]) buffs.addBuffStateItem(id)
    expect(allowed()).toEqual([false, true, false, false, false])
    buffs.removeBuffStateItem(1)
    expect(allowed()).toEqual([true, true, true, false, false])
    buffs.clearBuffStateItems()
    expect(allowed()).toEqual([true, true, true, true, true])
  })
})

test('removing a buff that is not there sends no event', () => {
  const buffs = new BuffInfoList()
  const heard = recordEvents(buffs, 'playerInfo_addBuff', 'playerInfo_removeBuff')
  const buff = new BuffInfo()
  buff.setTemplateId(3)
  buffs.addBuff(buff)
  for (const id of [4, 3, 3]) buffs.removeBuff(id)
  expect(heard).toEqual([
    ['playerInfo_addBuff', buff],
    ['playerInfo_removeBuff', buff],
  ])
})
