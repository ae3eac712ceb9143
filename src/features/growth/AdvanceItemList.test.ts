import { beforeEach, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import { filled } from '../../net/wire'
import type { AdvanceItemList } from './AdvanceItemList'

const RIDER = 3
const SADDLE = 5
const STONE = 6

let list: AdvanceItemList

beforeEach(() => {
  makeRoots()
  list = gameData.advanceItemList
  fillTable(gameData.allTemplates.itemTemplateList, [
    filled(ItemTemplateInfo, { templateId: SADDLE, categoryId: 211 }),
    filled(ItemTemplateInfo, { templateId: STONE, categoryId: 150 }),
  ])
  const skills = [1, 2, 3].map(templateId =>
    filled(SkillTemplateInfo, { templateId, isAFKUse: templateId > 1 }),
  )
  fillTable(gameData.allTemplates.skillTemplateList, skills)
})

/** A companion's record: stars, two kinds of pills, combat power, three skills and one property. */
const record = (stars: string, pills = '0001 0002') =>
  `${stars} ${pills} 00000064 03 00000001 01 00000002 04 00000003 01 01 00000008 00000012`

test('companions are updated from the server, with an event for what has changed', () => {
  const told = recordEvents(facade.dispatcher, 'advance_infoUpdate')
  list.init(bytes(`01 03 ${record('0017')}`))
  const rider = list.getItemByType(RIDER)!
  const own = recordEvents(rider, 'advance_danUpdate', 'adavnce_propertyUpdate')
  expect(rider).toMatchObject({
    starCount: 23,
    qiangNeng: 1,
    wuxing: 2,
    fight: 100,
    attList: [{ id: 8, value: 18 }],
  })
  rider.moveAFKSkillToBack(2)
  expect([[...rider.skillList.keys()], rider.afkSkillList.map(({ id }) => id)]).toEqual([
    [1, 2, 3],
    [3, 2],
  ])
  list.init(bytes(`01 03 ${record('0017')}`))
  list.init(bytes(`01 03 ${record('0018', '0001 0003')}`))
  expect([told.length, own.map(([name]) => name)]).toEqual([
    2,
    ['adavnce_propertyUpdate', 'advance_danUpdate'],
  ])
})

test('equipment goes into the slots of its companion, and a message with one piece fires an event', () => {
  const told = recordEvents(list, 'advance_equipUpdate')
  list.addEquipList(bytes(`01 0000000${SADDLE} 17 01`))
  expect(list.list.size).toBe(0)
  list.init(bytes(`01 03 ${record('0017')}`))
  list.addEquipList(bytes(`02 0000000${SADDLE} 17 01 0000000${STONE} 01 00`))
  const first = list.getItemByType(RIDER)!.equipList.get(1)!
  expect(first.getWaiXingFight()).toBe(17250)
  list.addEquipList(bytes(`01 0000000${SADDLE} 18 00`))
  list.addEquipList(bytes(`01 0000000${STONE} 18 00`))
  expect([list.getItemByType(RIDER)!.equipList.get(1)!.star, first.template]).toEqual([24, null])
  expect(told.map(([, place]) => place)).toEqual([[RIDER, 1], [RIDER, 1], null])
})

test('soul levels fire no event at login, and are cleared at logout', () => {
  const told = recordEvents(list, 'advance_soulUpdate')
  list.init(bytes(`01 03 ${record('0017')}`))
  list.soulLevelUpdate(bytes('02 03 0004 05 0001'))
  list.soulLevelUpdate(bytes('01 03 0005'))
  expect([list.getSoulLevelByType(RIDER), list.getSoulLevelByType(5), told]).toEqual([
    5,
    0,
    [['advance_soulUpdate', RIDER]],
  ])
  list.clearData()
  list.soulLevelUpdate(bytes('00'))
  expect([list.getStarByType(RIDER), told.length]).toEqual([0, 1])
})
