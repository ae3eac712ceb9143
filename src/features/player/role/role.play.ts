import { expect } from 'vitest'
import { companionEquipId, equipId, fashions, items, titlePictures } from '../../../../sandbox/content/ids'
import { give } from '../../../../sandbox/server/goods'
import { sendTitles } from '../../../../sandbox/server/growth'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { muteServer } from '../../../../tests/support/muteServer'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { PanelTabType } from '../../../data/PanelTabType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { PlayerNameRecord, PlayerStyleRecord } from '../../../scene/messages/sceneRecords'
import type { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import type { QVTileContainer } from '../../../ui/widgets/QVTileContainer'

const { bag, property, fashion, title } = PanelTabType
const { style_Weapon, style_fashion_cloth } = CommonStaticType
const MELEE = Number(titlePictures.melee.picture.slice(1))
const COPPER = 3

const textOf = (game: Game, name: string) => game.find<QVLabel>(name)!.text
const tilesOf = (game: Game, name: string) => game.find<QVTileContainer>(name)!

play(
  'a better sword keeps the strengthening of the worn one and raises the shown combat power',
  async game => {
    const player = await game.enter('云中鹤')
    const witness = game.addGuest('甲', { level: 65 })
    await game.openTab(property)
    await game.step(60)
    await game.photograph('property')
    const attack = () => textOf(game, 'proValue2')
    const [combat, oldAttack] = [textOf(game, 'fightLabel'), attack()]
    await game.openTab(bag)
    await game.pressText('装备')
    await game.step(60)
    await game.photograph('bag-equipment')
    witness.heard.length = 0
    const sword = gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)!
    await game.press('cellPanel__1', 1)
    await game.press('tipBtn1')
    await game.until('the better sword', () => sword.templateId === items.flameSword)
    await game.until('more strength', () => Number(textOf(game, 'fightLabel')) > Number(combat))
    expect(sword.qhLevel).toBe(18)
    const styles = witness
      .hear(ProtocolCodes.PLAYER_STYLE_UPDATE)
      .map(input => new PlayerStyleRecord().readFrom(input))
    expect(styles.at(-1)).toMatchObject({
      userId: player.role.id,
      styles: { [style_Weapon]: items.flameSword },
    })
    await game.step(70)
    await game.openTab(property)
    expect(Number(attack())).toBeGreaterThan(Number(oldAttack))
  },
)

play('the check mark shows which robe is worn, even if the answer is late or missing', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(fashion)
  await game.pressText('赤血丹心')
  await game.press('upBtn')
  await game.until('the second robe', () => gameData.fashionInfo.getFashionInfo(20, fashions.crimsonRobe))
  await game.step(30)
  await game.photograph('fashion')
  const worn = () => player.role.self.styles[style_fashion_cloth]
  const rows = tilesOf(game, 'btnListView__1')
  const partOf = (row: number, name: string) => rows.getItemByIndex(row)!.getChildByName(name)!
  const ticks = () => [0, 1, 2].map(row => (partOf(row, 'checkBox') as QVCheckBox).getSelected())
  const tickSecond = () => new Finger().press(partOf(1, 'checkBoxBtn'))
  // The server changes the robe, but its answer does not arrive.
  const speak = muteServer(player)
  tickSecond()
  await game.step(30)
  speak()
  expect(worn()).toBe(fashions.crimsonRobe)
  expect(ticks()).toEqual([true, false, false])
  expect(gameData.fashionInfo.getFashion(20)!.currentHuaxing).toBe(fashions.jadeRobe)
  const answer = holdAnswers(player)
  tickSecond()
  await game.step(5)
  tickSecond()
  await game.step(600)
  expect(ticks()).toEqual([false, true, false])
  answer()
  await game.until(
    'the new robe',
    () => gameData.fashionInfo.getFashion(20)!.currentHuaxing === fashions.crimsonRobe,
  )
  await game.step(10)
  expect(gameData.selfPlayerInfo!.characterInfo.getStyleList()![style_fashion_cloth]).toBe(
    fashions.crimsonRobe,
  )
  expect(ticks()).toEqual([false, true, false])
})

play('a worn title is taken off when it expires, even while the panel is open', async game => {
  const player = await game.enter('云中鹤')
  const witness = game.addGuest('甲')
  await game.openTab(title)
  await game.step(30)
  await game.photograph('title')
  await game.pressText('活动')
  await game.press('titleLayer__1', 3)
  await game.pressText('佩戴')
  await game.see('卸下')
  expect(player.role.titleId).toBe(MELEE)
  const earn = (seconds: number) => {
    player.role.titles.set(MELEE, game.world.clock.seconds + seconds)
    sendTitles(player)
  }
  earn(600)
  await game.see('0:09:5')
  // The player wins the title again, for three seconds.
  earn(3)
  await game.see('0:00:0')
  await game.photograph('title-limited')
  expect(gameData.titleList.getTitle(MELEE)).toBeDefined()
  await game.step(240)
  await game.step(5)
  expect([player.role.titles.has(MELEE), gameData.titleList.getTitle(MELEE)]).toEqual([false, undefined])
  expect(player.role.titleId).toBe(0)
  const seen = witness
    .hear(ProtocolCodes.PLAYER_MAP_TITLE)
    .map(input => [input.readNumber(), input.readInt()])
  expect(seen).toEqual([
    [player.role.id, MELEE],
    [player.role.id, 0],
  ])
  expect(gameData.titleList.currentTitleId).toBe(0)
})

play('a new name is shown to the player himself and sent to the players around him', async game => {
  const player = await game.enter('云中鹤')
  const witness = game.addGuest('甲')
  await game.openTab(bag)
  const rename = async (name: string) => {
    await game.press('renameBtn')
    await game.press('nameLabel')
    await game.write(name)
    await game.press('btn1')
  }
  await rename('听雪楼主')
  await game.see('已被使用')
  expect(player.role.self.money.amounts[1]).toBe(20_000)
  await rename('云')
  await game.see('角色名称长度为2-5个字')
  await game.photograph('rename')
  await game.press('btn2')
  await rename('云中仙')
  await game.see('云中仙(Lv65)')
  expect(player.role.self.money.amounts[1]).toBe(19_500)
  const [name] = witness.hear(ProtocolCodes.PLAYER_NAME_CHANGE)
  expect(new PlayerNameRecord().readFrom(name!)).toMatchObject({ userId: player.role.id, nick: '云中仙' })
})

play(
  'an item that is used from the bag takes effect at once, but a useless one stays in the bag',
  async game => {
    const player = await game.enter('云中鹤')
    const { inventory } = player.role
    give(player, [[items.rerollStone, 12]])
    await game.openTab(bag)
    const use = async (templateId: number) => {
      facade.tipsManager.showBagItemTip(gameData.itemInfoList.getItemInfoByTempId(templateId)!)
      await game.pressText('使用')
    }
    const potions = inventory.count(items.healingPotion)
    await use(items.healingPotion)
    await game.see('生命已满')
    expect(inventory.count(items.healingPotion)).toBe(potions)

    const countStars = () =>
      CategoryType.equipList
        .flatMap(place => [...gameData.itemInfoList.getBodyEquipByType(place)!.rollProperty.values()])
        .reduce((sum, { star }) => sum + star, 0)
    const stars = countStars()
    const { combat } = gameData.selfPlayerInfo!
    await use(items.rerollStone)
    await game.press('buyBtn')
    await game.until('twelve stars more', () => countStars() === stars + 12)
    await game.until('more strength', () => gameData.selfPlayerInfo!.combat > combat)
  },
)

play('the tip about a gained piece names its strengthening level or its stars', async game => {
  const player = await game.enter()
  give(player, [
    [items.jadeSword, 1, 3],
    [companionEquipId('mount', 1), 1, 1, 10],
  ])
  await game.see('玄玉剑 +3')
  await game.see('二阶5星')
})

play('a stack of common boxes cannot be thrown away with a single tap', async game => {
  const { role } = await game.enter('青云')
  role.inventory.add([[items.woodenBox, 12]])
  const count = role.inventory.count(items.woodenBox)
  await game.step(10)
  await game.openTab(bag)
  await game.pressText('物品')
  await game.step(30)
  await game.press('cellPanel__1', 0)
  await game.see('寻常的木匣')
  await game.press('tipBtn2')
  await game.see('该物品不可丢弃')
  expect(role.inventory.count(items.woodenBox)).toBe(count)
})

play('a full bag can be scrolled to every item, and the next role starts with an empty one', async game => {
  const wearsShoes = () => gameData.itemInfoList.getBodyEquipByType(CategoryType.SHOES)
  const player = await game.enter()
  await game.until('the shoes on his feet', wearsShoes)
  const shoes = equipId(CategoryType.SHOES, 1)
  const { self, inventory } = player.role
  give(player, [[shoes, self.baggageMaxCount - inventory.listBag(2).length]])
  await game.openTab(bag)
  await game.see('暂时未获得任何材料')
  await game.pressText('装备')
  await game.step(30)
  for (const cell of [119, 60, 0])
    await game.press('cellPanel__1', cell).then(() => facade.tipsManager.hide())
  expect(tilesOf(game, 'cellPanel__1').getCount()).toBe(120)
  await game.press('renameBtn')
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('白云')
  expect(game.find('btn2')).toBeNull()
  await game.until('the shoes on his feet', wearsShoes)
  await game.openTab(bag)
  await game.pressText('装备')
  expect(tilesOf(game, 'cellPanel__1').getCount()).toBe(0)
  expect(gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(COPPER)).toBe(2000)
})
