import { expect, vi } from 'vitest'
import { equipId, items, maps } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import { give, hasRoomFor } from '../../../sandbox/server/goods'
import { countMoney } from '../../../sandbox/server/money'
import type { ActivePlayer } from '../../../sandbox/server/Player'
import { dropItem } from '../../../sandbox/server/world/drops'
import { killMonsters } from '../../../tests/support/killMonsters'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { TimedEvent } from '../../data/TimedEvent'

const FULL = '背包已满，无法拾取'
const SHOES = equipId(8, 1)
const MINUTE = 3600

/** Fills up the bag in which the item belongs. */
function fillWith(player: ActivePlayer, id: number, count = 1) {
  while (hasRoomFor(player.role.inventory, [[id, count]])) give(player, [[id, count]])
}

/** The tips about full bags that are shown from now on. */
function hearOfBags() {
  const show = vi.spyOn(facade.tipsManager.quickTip, 'show')
  return () => show.mock.calls.map(([text]) => text).filter(text => text?.includes('背包'))
}

/** Items for which client and server disagree on whether there is room: the client would ask for them for ever. */
function listMisjudged({ role }: ActivePlayer) {
  const { itemInfoList, allTemplates } = gameData
  return [...allTemplates.itemTemplateList.list.values()]
    .filter(row => itemInfoList.hasRoomFor(row) !== hasRoomFor(role.inventory, [[row.templateId, 1]]))
    .map(({ name }) => name)
}

play('with a full equipment bag the player gets all other loot, and a tip once a minute', async game => {
  const player = (await game.enter('云中鹤')) as ActivePlayer
  const { inventory } = player.role
  fillWith(player, SHOES)
  const driver = new MenuDriver(game)
  await driver.flyTo(maps.valley.id)
  const heard = hearOfBags()
  const own = () => [
    countMoney(player.role, 'copper'),
    ...[items.healingPotion, items.strengthStone].map(id => inventory.count(id)),
  ]
  const before = own()
  driver.scene.walkTester.walkToAFK(maps.valley.id, valleyPlaces.foxWood)
  await game.until('a word', () => heard().length > 0, MINUTE)
  await game.photograph('loot-full')
  await game.step(MINUTE - 60)
  expect(own().map((count, i) => count > before[i]!)).toEqual([true, true, true])
  expect(heard()).toEqual([FULL])
  await game.until('another word', () => heard().length === 2, MINUTE)
})

play('with all bags full, drops stay on the ground until an item is sold', async game => {
  const player = (await game.enter('云中鹤')) as ActivePlayer
  const { hero, role } = player
  for (const [id, count] of [
    [SHOES, 1],
    [items.strengthStone, 999],
    [items.luckyToken, 999],
  ] as const) {
    fillWith(player, id, count)
    await game.step(10)
    expect(listMisjudged(player)).toEqual([])
  }
  await game.step(120)
  const heard = hearOfBags()
  const copper = countMoney(role, 'copper')
  const left = [SHOES, SHOES, SHOES, items.goldIngot, items.brotherScroll]
  for (const id of left) dropItem(hero.zone!, [id, 1], hero.pos, hero.id)
  dropItem(hero.zone!, [items.copper, 7], hero.pos, hero.id)
  const lying = () => [...hero.zone!.drops.values()].map(({ gift }) => gift[0])
  await game.see(FULL)
  expect([countMoney(role, 'copper') - copper, lying()]).toEqual([7, left])
  const { bagType_bagEquip: EQUIPMENT } = CommonStaticType
  const [sold] = gameData.itemInfoList.bagTypeList[EQUIPMENT]!
  facade.selfDataMessageSender.sendSellItem(sold!.id, EQUIPMENT, 1)
  await game.until('the first of them', () => lying().length < left.length)
  await game.step(300)
  expect([lying(), heard()]).toEqual([left.slice(1), [FULL]])
})

for (const [name, event, panel, treasures] of [
  ['illusion palace', TimedEvent.illusion, EventNames.war_showTGHJMatchPanel, [items.palaceKey]],
  [
    'demon hunt',
    TimedEvent.demonHunt,
    EventNames.war_showLieMoMatchPanel,
    [items.demonSoul, items.devilSoul],
  ],
] as const) {
  play(`a full equipment bag does not keep the player from the treasures of the ${name}`, async game => {
    const player = (await game.enter('云中鹤')) as ActivePlayer
    fillWith(player, SHOES)
    const own = () => treasures.map(id => player.role.inventory.count(id))
    const before = own()
    game.world.calendar.skipToEvent(event)
    await game.step(10)
    facade.dispatcher.tell(panel)
    await game.until('the event', () => gameData.copyInfo.currentId > 0)
    await game.arrive()
    killMonsters(player)
    await game.until('the treasures', () => own().every((count, i) => count > before[i]!))
  })
}
