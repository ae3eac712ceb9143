import { expect, vi } from 'vitest'
import { companionEquipId, equipId, gemId, items } from '../../../../sandbox/content/ids'
import { equipmentOf } from '../../../../sandbox/server/equipment'
import { give } from '../../../../sandbox/server/goods'
import { gainExperience } from '../../../../sandbox/server/growth'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { experienceOf } from '../../../../sandbox/server/rows'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { muteServer } from '../../../../tests/support/muteServer'
import { play } from '../../../../tests/support/play'
import { readScreen } from '../../../../tests/support/readScreen'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import type { QVLabel } from '../../../ui/widgets/QVLabel'

const { weaponStrength, weaponStone, weaponSoul, weaponPot, bag } = PanelTabType
const { bagType_equip: WORN, bagType_bagEquip: EQUIPMENT } = CommonStaticType
const COPPER = 2
const SADDLE = companionEquipId('mount', 1)

const textOf = (game: Game, name: string) => game.find<QVLabel>(name)!.text
const hasTip = (game: Game, text: string) => game.texts().some(shown => shown.includes(text))
const wornBy = ({ role }: ActivePlayer, categoryId: number) => role.inventory.findWorn(categoryId)!

play('two quick presses strengthen a piece once, and without stones a press only shows a tip', async game => {
  const player = await game.enter('云中鹤')
  const { inventory, self } = player.role
  inventory.removeByTemplate(items.strengthStone, 600 - 82)
  facade.selfDataMessageSender.requestSelfData()
  await game.openTab(weaponStrength)
  await game.step(30)
  await game.photograph('strengthen')
  const copper = self.money.amounts[COPPER]!
  const weapon = wornBy(player, CategoryType.WEAPON)
  expect(weapon.qhLevel).toBe(18)
  await game.press('upBtn')
  new Finger().press(game.find('upBtn')!)
  await game.see('武器 +19')
  await game.step(60)
  expect([inventory.count(items.strengthStone), self.money.amounts[COPPER]]).toEqual([45, copper - 40_100])
  expect([textOf(game, 'proValue2'), textOf(game, 'proPlusValue2')]).toEqual(['152', '+8'])
  await game.press('upBtn')
  await game.see('武器 +20')
  await game.step(30)
  await game.press('upBtn')
  await game.see('强化石不足')
  expect([weapon.qhLevel, inventory.count(items.strengthStone)]).toEqual([20, 1])
  // No equipment slot has a red dot any more.
  expect(game.find('tipIcon')).toBeNull()
})

play('shoes that are put on while the panel is open can be strengthened in it', async game => {
  const player = await game.enter()
  give(player, [[items.strengthStone, 5]])
  await game.openTab(weaponStrength)
  await game.press('btnListView', 7)
  await game.see('未装备鞋子')
  const shoes = gameData.itemInfoList.getItemInfoByTempId(equipId(CategoryType.SHOES, 1))!
  facade.selfDataMessageSender.sendMoveEquip(shoes.bagType, shoes.id)
  await game.step(30)
  await game.press('btnListView', 7)
  await game.press('upBtn')
  await game.see('鞋子 +1')
  expect(wornBy(player, CategoryType.SHOES).qhLevel).toBe(1)
})

play('upgrading a gem uses no more materials than its next level needs', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(weaponStone)
  await game.step(30)
  await game.photograph('gems')
  const { inventory } = player.role
  const fight = Number(textOf(game, 'combatLabel'))
  await game.press('upBtn')
  await game.until('a higher level', () => Number(textOf(game, 'combatLabel')) > fight)
  // The next level needed 20 experience, and the smallest gems give 10 each.
  expect(inventory.count(gemId(1, 1))).toBe(10)
  expect(equipmentOf(player.role).getGemExp(CategoryType.WEAPON, 1)).toBe(620)
})

play('a level-up opens the next gem slot while the panel is open', async game => {
  const { self } = [...game.world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  Object.assign(self, { level: 54, exp: experienceOf(55) - 1 })
  const player = await game.enter('云中鹤')
  await game.openTab(weaponStone)
  await game.see('55级开放')
  gainExperience(player, 1)
  await game.until('the second gem', () => !hasTip(game, '55级开放'))
  expect(hasTip(game, '65级开放')).toBe(true)
})

play('one press buys the weapon soul levels of a round, which are shown one after the other', async game => {
  const player = await game.enter('云中鹤')
  equipmentOf(player.role).soulLevel = 63
  facade.selfDataMessageSender.requestSelfData()
  await game.step(10)
  await game.openTab(weaponSoul)
  await game.photograph('soul')
  const levels = () => [1, 7].map(i => textOf(game, `proLabel${i}`))
  expect([textOf(game, 'moneyLabel'), ...levels()]).toEqual(['10000 x7次', '攻击Lv9', '闪避Lv9'])
  await game.press('upBtn')
  await game.until('the first', () => levels()[0] === '攻击Lv10')
  expect(levels()[1]).toBe('闪避Lv9')
  await game.openTab(weaponPot)
  await game.step(130)
  await game.openTab(weaponSoul)
  expect([equipmentOf(player.role).soulLevel, ...levels()]).toEqual([70, '攻击Lv10', '闪避Lv10'])

  equipmentOf(player.role).soulLevel = 420
  facade.selfDataMessageSender.requestSelfData()
  await game.until('the last level', () => textOf(game, 'moneyLabel') === 'Max', 8000)
  const send = vi.spyOn(facade.weaponMessageSender, 'sendWeaponSoulUp')
  new Finger().press(game.find('upBtn')!)
  await game.step(10)
  expect(send).not.toHaveBeenCalled()
})

play(
  'the furnace smelts the pieces that the player has confirmed, if they are still in the bag',
  async game => {
    const player = await game.enter('云中鹤')
    const { inventory } = player.role
    await game.openTab(weaponPot)
    await game.photograph('furnace')
    const saddles = inventory.listBag(EQUIPMENT).filter(({ templateId }) => templateId === SADDLE)
    const worse = inventory.listBag(EQUIPMENT).filter(({ templateId }) => templateId % 1000 === 1)
    // The better one of two saddles with five stars is kept.
    worse.push(saddles[0]!)
    expect(textOf(game, 'countLabel')).toContain(String(worse.length))
    await game.press('upBtn')
    await game.see('本次熔炼装备将增加')
    await game.photograph('furnace-question')
    // Before the player confirms, one piece disappears and a new one comes.
    inventory.remove(worse[0]!, 1)
    give(player, [[equipId(CategoryType.SHOES, 1), 1]])
    await game.step(80)
    const exp = equipmentOf(player.role).furnaceExp
    await game.pressText('确定')
    await game.see('熔炼装备成功')
    const left = inventory.listBag(EQUIPMENT).map(({ id }) => id)
    expect(worse.some(({ id }) => left.includes(id))).toBe(false)
    expect(inventory.count(equipId(CategoryType.SHOES, 1))).toBe(1)
    expect(equipmentOf(player.role).furnaceExp).toBeGreaterThan(exp)
    expect([inventory.count(items.flameSword), inventory.count(SADDLE)]).toEqual([1, 2])
  },
)

play('no success is shown if the server refuses to smelt or does not answer', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(weaponPot)
  const smelt = async () => {
    await game.press('upBtn')
    await game.pressText('确定')
    await game.step(10)
    expect(hasTip(game, '熔炼装备成功')).toBe(false)
  }
  const speak = muteServer(player)
  await smelt()
  await game.step(30)
  speak()
  // The client still counts these pieces when the server does not have them any more.
  const { inventory } = player.role
  give(player, [[equipId(CategoryType.RING, 1), 1]])
  await game.until('another ring', () => textOf(game, 'countLabel').endsWith('1'))
  for (const item of inventory.listBag(EQUIPMENT)) inventory.remove(item, item.count)
  await smelt()
  await game.see('没有可熔炼装备')
})

async function openRerollPanel(game: Game) {
  await game.openTab(bag)
  await game.pressText('装备')
  await game.press('cellPanel__1', 0)
  await game.press('tipBtn1')
  await game.see('原：')
  await game.step(30)
}

play('a re-rolled property can be kept, and the old one is not restored without ten diamonds', async game => {
  const player = await game.enter('云中鹤')
  const { inventory, self } = player.role
  const worn = wornBy(player, CategoryType.WEAPON)
  const before = JSON.stringify(worn.rollPropertys)
  self.money.amounts[0] = 9
  self.money.amounts[1] = 0
  facade.selfDataMessageSender.requestSelfData()
  await openRerollPanel(game)
  // Instead of the recommended empty slot, the player chooses one with a property, which the re-roll replaces.
  await game.press('checkBoxBtn13')
  await game.photograph('re-roll')
  const textsIn = (name: string) => readScreen(game.find(name)!).map(({ text }) => text)
  const textsOfWorn = textsIn('cell1')
  const material = inventory.listBag(EQUIPMENT).find(({ templateId }) => templateId === worn.templateId)!
  await game.press('xilianBtn')
  await game.until('the light', () => game.find('selectImg'))
  expect(inventory.find(material.id)).toBeUndefined()
  await game.see('新：')
  await game.photograph('re-roll-drawn')
  expect(JSON.stringify(worn.rollPropertys)).toBe(before)
  const stars = material.rollPropertys.map(({ property: { value, star } }) => `+${value}（${star}星）`)
  expect(stars.some(text => textOf(game, 'newProLabel').endsWith(text))).toBe(true)
  await game.press('huifuBtn')
  await game.pressText('确定')
  await game.see('钻石不足')
  await game.press('xilianBtn')
  await game.see('洗炼成功')
  await game.step(20)
  expect(JSON.stringify(worn.rollPropertys)).not.toBe(before)
  expect(textsIn('cell1')).toEqual(textsOfWorn)
  expect(inventory.listBag(WORN)).toHaveLength(8)
  await game.press('closeBtn')
})

play(
  'if the server does not answer a re-roll, the panel can be closed, which accepts the new property',
  async game => {
    const player = await game.enter('云中鹤')
    const post = vi.spyOn(player, 'post').mockImplementation(() => {})
    await openRerollPanel(game)
    await game.press('xilianBtn')
    await game.step(30)
    expect(game.find('closeBtn')?.parent?.getChildByName('selectImg')).toBeFalsy()
    await game.step(480)
    post.mockRestore()
    const worn = wornBy(player, CategoryType.WEAPON)
    const before = JSON.stringify(worn.rollPropertys)
    await game.press('closeBtn')
    await game.until('the new property', () => JSON.stringify(worn.rollPropertys) !== before)
    expect(hasTip(game, '原：')).toBe(false)
  },
)

play('a disconnect after a re-roll accepts the new property, and the panel can be closed', async game => {
  const player = await game.enter('云中鹤')
  const worn = wornBy(player, CategoryType.WEAPON)
  const before = JSON.stringify(worn.rollPropertys)
  await openRerollPanel(game)
  await game.press('xilianBtn')
  await game.see('新：')
  const choose = vi.spyOn(facade.accountMessageSender, 'sendChooseXilian')
  player.close()
  await game.see('服务器连接断开，请重新连接')
  expect(game.find('closeBtn')).not.toBeNull()
  expect(JSON.stringify(worn.rollPropertys)).not.toBe(before)
  await game.pressText('确定')
  await game.until('a new connection', () => game.find('xilianBtn') === null)
  expect(choose).not.toHaveBeenCalled()
})

for (const [moment, isDrawn] of [
  ['before the server has answered', false],
  ['after the server has answered', true],
] as const) {
  play(`closing all panels during a re-roll, ${moment}, accepts the new property`, async game => {
    const player = await game.enter('云中鹤')
    const worn = wornBy(player, CategoryType.WEAPON)
    const before = JSON.stringify(worn.rollPropertys)
    await openRerollPanel(game)
    const { dispatcher } = facade
    dispatcher.tell(EventNames.guide_confirmXiLianPro)
    if (isDrawn) await game.see('新：')
    dispatcher.tell(EventNames.common_closeOtherPanel)
    await game.until('the new property', () => JSON.stringify(worn.rollPropertys) !== before)
    await game.step(20)
    const known = gameData.itemInfoList.getItemById(worn.id)!.rollProperty
    expect([...known.keys()]).toEqual(worn.rollPropertys.map(({ slot }) => slot))
  })
}

play('the tutorial can request a re-roll and accept it, but not close the panel in between', async game => {
  await game.enter('云中鹤')
  const { dispatcher, accountMessageSender } = facade
  const ask = vi.spyOn(accountMessageSender, 'sendXiLianMaterial')
  const choose = vi.spyOn(accountMessageSender, 'sendChooseXilian')
  await openRerollPanel(game)
  dispatcher.tell(EventNames.guide_confirmXiLianPro)
  // The server has not answered yet: there is nothing to accept, and the panel cannot be closed.
  dispatcher.tell(EventNames.guide_confirmXiLianAgain)
  dispatcher.tell(EventNames.guide_closeXiLianPanel)
  expect([ask.mock.calls.length, choose.mock.calls.length]).toEqual([1, 0])
  await game.until('the light', () => game.find('selectImg'))
  dispatcher.tell(EventNames.guide_confirmXiLianAgain)
  await game.see('洗炼成功')
  await game.step(120)
  dispatcher.tell(EventNames.guide_confirmXiLianAgain)
  expect([ask.mock.calls.length, choose.mock.calls]).toEqual([1, [[1]]])
  dispatcher.tell(EventNames.guide_closeXiLianPanel)
  await game.step()
  expect(game.find('xilianBtn')).toBeNull()
})

play('after a re-roll request that never reached the server, the player can try again', async game => {
  await game.enter('云中鹤')
  const lost = vi.spyOn(facade.accountMessageSender, 'sendXiLianMaterial').mockImplementation(() => {})
  await openRerollPanel(game)
  await game.press('xilianBtn')
  facade.dispatcher.tell(EventNames.common_closeOtherPanel)
  lost.mockRestore()
  facade.layerManager.uiPanelContainer!.close()
  await game.step(30)
  await openRerollPanel(game)
  await game.press('xilianBtn')
  await game.see('新：')
})
