import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import type { GameEvent } from '../../core/GameEvent'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import { filled } from '../../net/wire'
import { SkillItem } from './SkillItem'

const BASIC_ATTACK = 3101
const SWEEP = 4111
const LEAP = 4112
const PASSIVE = 4113
const CLUB_WAR = 30701
const IMP_HUNT = 30501

const skillRow = (templateId: number, more: Partial<SkillTemplateInfo>) =>
  filled(SkillTemplateInfo, { templateId, cd: 5000, ...more })

beforeEach(() => {
  makeRoots()
  const fixed = [3940, 3941, 3942, 3960, 3961].map(id => skillRow(id, { isAFKUse: true }))
  fillTable(gameData.allTemplates.skillTemplateList, [
    skillRow(BASIC_ATTACK, { isDefault: true, isAFKUse: true, cd: 500 }),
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
  test('a used skill cannot be used again until its cooldown is over, and dispatches the cooldown once', () => {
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
  ])('the use of another skill changes a cooldown of %i ms to %i ms, without an event', (left, expected) => {
    const skill = learn(SWEEP)
    skill.setLastUseTime(now() - 5000 + left)
    const heard = recordEvents(skill, 'playerInfo_skillCD')
    skill.setCommonCD()
    expect([skill.getLeftCD(), heard]).toEqual([expected, []])
  })

  test('a skill whose last use is in the future has no cooldown', () => {
    const sweep = learn(SWEEP)
    sweep.setLastUseTime(now() + 60000)
    expect(sweep.getCanUse()).toBe(true)
  })

  test('using another skill makes a ready skill wait 800 ms', () => {
    const [plain, sweep] = [learn(BASIC_ATTACK), learn(SWEEP)]
    sweep.setLastUseTime(now() + 60000)
    for (const skill of [plain, sweep]) skill.setCommonCD()
    expect([plain.getLeftCD(), sweep.getLeftCD()]).toEqual([800, 800])
  })
})

describe('automatic fighting', () => {
  test('uses the ready skills in turn, and never the basic attack', () => {
    const { skillItemList } = gameData
    const [sweep, leap] = [BASIC_ATTACK, SWEEP, LEAP, PASSIVE].map(learn).slice(1)
    expect(skillItemList.defaultSkill?.id).toBe(BASIC_ATTACK)
    expect(skillItemList.getAFKSkill()).toBe(sweep)
    skillItemList.moveAFKSkillToBack(SWEEP)
    expect(skillItemList.getAFKSkill()).toBe(leap)
    leap!.setLastUseTime(now())
    sweep!.setLastUseTime(now())
    expect(skillItemList.getAFKSkill()).toBeUndefined()
  })

  test('does not use a removed skill, and lists it only once when it is learned again', () => {
    const { skillItemList } = gameData
    learn(BASIC_ATTACK)
    learn(SWEEP)
    skillItemList.removeSkill(SWEEP)
    skillItemList.removeSkill(BASIC_ATTACK)
    expect([skillItemList.getAFKSkill(), skillItemList.defaultSkill]).toEqual([undefined, null])
    const again = learn(SWEEP)
    expect(skillItemList.afkList).toEqual([again])
  })

  test('uses the fixed skills of the imp hunt, always in the same order', () => {
    learn(SWEEP)
    gameData.copyInfo.currentId = IMP_HUNT
    gameData.skillItemList.moveAFKSkillToBack(3940)
    expect(gameData.skillItemList.getAFKSkill()?.id).toBe(3940)
  })
})

test('the skill pad shows the skills of the current copy, sorted by id', () => {
  const { skillItemList } = gameData
  for (const id of [LEAP, BASIC_ATTACK, SWEEP]) learn(id)
  const shown = (copyId: number) => skillItemList.getSkillByCopyId(copyId).map(skill => skill?.id)
  expect(shown(0)).toEqual([BASIC_ATTACK, SWEEP, LEAP])
  expect(shown(IMP_HUNT)).toEqual([3940, 3941, 3942])
  expect(shown(CLUB_WAR)).toEqual([BASIC_ATTACK, SWEEP, LEAP])
  skillItemList.setState(1)
  expect(shown(CLUB_WAR)).toEqual([undefined, 3960, 3961])
  expect(skillItemList.getDefaultSkillByCopyId(IMP_HUNT)?.id).toBe(3940)
})

test("a logout clears the player's skills and keeps the fixed skills of copies", () => {
  const { skillItemList } = gameData
  learn(BASIC_ATTACK)
  skillItemList.setState(1)
  skillItemList.clearData()
  expect([skillItemList.getSkillByCopyId(0), skillItemList.getState()]).toEqual([[], 0])
  expect(skillItemList.getSkillByCopyId(IMP_HUNT)).toHaveLength(3)
})
