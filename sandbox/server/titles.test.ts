import { expect, test, vi } from 'vitest'
import { CategoryType } from '../../src/data/CategoryType'
import { ProtocolCodes as codes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { AdvanceTypeTemplate } from '../../src/data/templates/AdvanceTemplateList'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { RankAwardTemplateInfo } from '../../src/data/templates/RankAwardTemplateList'
import { TitleTemplateInfo } from '../../src/data/templates/TitleTemplateList'
import { XianWeiTemplateInfo } from '../../src/data/templates/XianWeiTemplateList'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { acceptRequest, quickFinishRequest } from '../../src/features/tasks/taskMessages'
import { NOON } from '../../tests/support/noon'
import { copies } from '../content/copies'
import { items, titleId } from '../content/ids'
import { advanceProgressOf } from './advance'
import { Clock, DAY } from './Clock'
import { Guest } from './Guest'
import { addMoney } from './money'
import { rowsOf } from './rows'
import { starsOf } from './stars'
import { updateStrength } from './strength'
import { grantTitle } from './titles'
import { World } from './World'
import { wardrobeOf } from './wardrobe'

const FIRST_RING_TASK = 3001

test('every title in the tables can be earned', () => {
  const world = new World(new Clock(NOON))
  const guest = new Guest(world, world.addRole('甲', 301, '甲', 1, 44))
  const { role, player } = guest
  guest.arrive()
  addMoney(role, 'diamonds', 1000)

  role.inventory.add([[items.luckyBag, 1]])
  const bag = role.inventory.listAll().find(({ templateId }) => templateId === items.luckyBag)!
  guest.ask(codes.ITEM_USE, out => {
    out.writeNumber(bag.id)
    out.writeByte(0)
    out.writeInt(1)
  })

  const doRing = () => {
    guest.post(acceptRequest, { taskId: FIRST_RING_TASK })
    guest.post(quickFinishRequest, { taskId: FIRST_RING_TASK })
    return role.titles.has(titleId('explorer'))
  }
  expect(doRing()).toBe(false)
  role.self.level = 45
  world.calendar.skipTo(world.clock.seconds + DAY)
  expect(doRing()).toBe(true)

  world.calendar.skipToEvent(TimedEvent.impHunt)
  guest.post(enterCopyRequest, { copyId: copies.ZUOYAO_COPYID, mission: 1 })
  world.clock.advance(5000)
  guest.arrive()
  const [imp] = player.hero.zone!.monsters.values()
  for (let caught = 1; caught <= 100; caught++) {
    expect(role.titles.has(titleId('demonSlayer'))).toBe(false)
    imp!.hurt(imp!.hp, player.hero)
    imp!.respawn()
  }

  const won = new Set([
    ...role.titles.keys(),
    ...rowsOf(XianWeiTemplateInfo).map(rank => rank.titleId),
    ...rowsOf(RankAwardTemplateInfo).map(({ tittleId }) => tittleId),
  ])
  expect(rowsOf(TitleTemplateInfo).flatMap(({ id, name }) => (won.has(id) ? [] : [name]))).toEqual([])
})

test('a title that expires is removed with its properties, and the title that is shown stays', () => {
  const world = new World(new Clock(NOON))
  const guest = new Guest(world)
  const { role } = guest
  const { titleId: worn, self } = role
  const { combat } = self
  const { id, time } = rowsOf(TitleTemplateInfo).find(row => row.time > 0)!
  grantTitle(role, id)
  expect(guest.hear(codes.TITLE_LIST_UPDATE)).toHaveLength(1)
  expect(self.combat).toBeGreaterThan(combat)
  world.calendar.skipTo(world.clock.seconds + time)
  world.clock.advance(1000)
  expect([role.titleId, role.titles.has(id), self.combat]).toEqual([worn, false, combat])
})

test('a player is told of a new title, but not of one that he only keeps for longer', () => {
  const { role, player } = new Guest(new World(new Clock(NOON)))
  const tip = vi.spyOn(player, 'tip')
  for (const _ of [1, 2]) grantTitle(role, titleId('melee'))
  expect(tip.mock.calls).toEqual([['获得称号：乱斗之王']])
})

test('a role with all companions and fashions at their maximum reaches the highest immortal rank', () => {
  const role = new World(new Clock(NOON)).addRole('甲', 301, '甲', 1, 100)
  for (const { type, stages } of rowsOf(AdvanceTypeTemplate)) {
    const star = stages.at(-1)!.stars.at(-1)!.starIndex
    starsOf(role).set(type, star)
    for (const { templateId, categoryId } of rowsOf(ItemTemplateInfo)) {
      const [wearer, slot = 0] = CategoryType.getAdvanceEquipPlace(categoryId) ?? []
      if (wearer === type) advanceProgressOf(role, type).pieces.set(slot, { templateId, star, quality: 0 })
    }
  }
  for (const { templateId, stars } of rowsOf(FashionTemplateInfo))
    wardrobeOf(role).set(templateId, stars.size)
  updateStrength(role)
  expect(role.self.xianwei).toBe(rowsOf(XianWeiTemplateInfo).length)
})
