import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { hear } from '../../../tests/support/hear'
import { makeRoots } from '../../../tests/support/roots'
import type { GameEvent } from '../../core/GameEvent'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import { filled } from '../../net/wire'
import { SkillItem } from './SkillItem'

const PLAIN = 3101
const SWEEP = 4111
const LEAP = 4112
const PASSIVE = 4113
const CLUB_WAR = 30701
const DEMON_HUNT = 30501

const skillRow = (templateId: number, more: Partial<SkillTemplateInfo>) =>
  filled(SkillTemplateInfo, { templateId, cd: 5000, ...more })

beforeEach(() => {
  makeRoots()
  const fixed = [3940, 3941, 3942, 3960, 3961].map(id => skillRow(id, { isAFKUse: true }))
  fillTable(gameData.allTemplates.skillTemplateList, [
    skillRow(PLAIN, { isDefault: true, isAFKUse: true, cd: 500 }),
    skillRow(SWEEP, { isAFKUse: true, commonCD: true }),
    skillRow(LEAP, { isAFKUse: true, commonCD: true }),
    skillRow(PASSIVE, {}),
    ...fixed,
  ])
  gameData.templateComplete()
  gameData.serverTime.syncTime(1_900_000_000)
})

function learn(id: number) {
  const skill = new SkillItem()
  skill.setSkill(id)
  gameData.skillItemList.addSkill(skill)
  return skill
}

const now = () => gameData.serverTime.getSystemTime()

describe('cooldown', () => {
  test('a used skill rests until its time is over, and says so once', () => {
    const skill = learn(SWEEP)
    const told: number[] = []
    skill.addEventListener(EventNames.playerInfo_skillCD, (e: GameEvent<number>) => told.push(e.data!), {})
    skill.setLastUseTime(now() - 5000)
    expect(skill.getCanUse()).toBe(true)
    skill.setLastUseTime(now())
    skill.setLastUseTime(now())
    expect([skill.getLeftCD(), skill.getCanUse(), told]).toEqual([5000, false, [5000]])
  })

  test.each([
    [300, 800],
    [2000, 2000],
    [0, 800],
  ])('with %i ms left, another skill leaves %i, silently', (left, expected) => {
    const skill = learn(SWEEP)
    skill.setLastUseTime(now() - 5000 + left)
    const heard = hear(skill, 'playerInfo_skillCD')
    skill.setCommonCD()
    expect([skill.getLeftCD(), heard]).toEqual([expected, []])
  })

  test('a use that lies in the future is over, but a quick skill waits for the others', () => {
    const [plain, sweep] = [learn(PLAIN), learn(SWEEP)]
    sweep.setLastUseTime(now() + 60000)
    expect(sweep.getCanUse()).toBe(true)
    for (const skill of [plain, sweep]) skill.setCommonCD()
    expect([plain.getLeftCD(), sweep.getLeftCD()]).toEqual([800, 800])
  })
})

describe('automatic fighting', () => {
  test('takes the ready skills in turn, never the plain attack', () => {
    const { skillItemList } = gameData
    const [sweep, leap] = [PLAIN, SWEEP, LEAP, PASSIVE].map(learn).slice(1)
    expect(skillItemList.defaultSkill?.id).toBe(PLAIN)
    expect(skillItemList.getAFKSkill()).toBe(sweep)
    skillItemList.moveAFKSkillToBack(SWEEP)
    expect(skillItemList.getAFKSkill()).toBe(leap)
    leap!.setLastUseTime(now())
    sweep!.setLastUseTime(now())
    expect(skillItemList.getAFKSkill()).toBeUndefined()
  })

  test('a skill that was taken away is used no more, and given again it stands there once', () => {
    const { skillItemList } = gameData
    learn(PLAIN)
    learn(SWEEP)
    skillItemList.removeSkill(SWEEP)
    skillItemList.removeSkill(PLAIN)
    expect([skillItemList.getAFKSkill(), skillItemList.defaultSkill]).toEqual([undefined, null])
    const again = learn(SWEEP)
    expect(skillItemList.afkList).toEqual([again])
  })

  test('the demon hunt has skills of its own, always in the same order', () => {
    learn(SWEEP)
    gameData.copyInfo.currentId = DEMON_HUNT
    gameData.skillItemList.moveAFKSkillToBack(3940)
    expect(gameData.skillItemList.getAFKSkill()?.id).toBe(3940)
  })
})

test('the skill pad shows what the copy gives, by rising id', () => {
  const { skillItemList } = gameData
  for (const id of [LEAP, PLAIN, SWEEP]) learn(id)
  const shown = (copyId: number) => skillItemList.getSkillByCopyId(copyId).map(skill => skill?.id)
  expect(shown(0)).toEqual([PLAIN, SWEEP, LEAP])
  expect(shown(DEMON_HUNT)).toEqual([3940, 3941, 3942])
  expect(shown(CLUB_WAR)).toEqual([PLAIN, SWEEP, LEAP])
  skillItemList.setState(1)
  expect(shown(CLUB_WAR)).toEqual([undefined, 3960, 3961])
  expect(skillItemList.getDefaultSkillByCopyId(DEMON_HUNT)?.id).toBe(3940)
})

test('a logout forgets the own skills and keeps the fixed ones', () => {
  const { skillItemList } = gameData
  learn(PLAIN)
  skillItemList.setState(1)
  skillItemList.clearData()
  expect([skillItemList.getSkillByCopyId(0), skillItemList.getState()]).toEqual([[], 0])
  expect(skillItemList.getSkillByCopyId(DEMON_HUNT)).toHaveLength(3)
})
