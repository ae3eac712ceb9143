import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { worldBosses } from '../../../../sandbox/content/worldBosses'
import { listBossesWithAward } from '../../../../sandbox/server/features/copies/awards'
import { HOME_SERVER } from '../../../../sandbox/server/gameServers'
import { countMoney } from '../../../../sandbox/server/money'
import { updateStrength } from '../../../../sandbox/server/strength'
import { listVisible } from '../../../../tests/support/buttons'
import { findLowestY } from '../../../../tests/support/findLowestY'
import { findTextNode } from '../../../../tests/support/findNode'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { BossPersonItemView } from './BossPersonItemView'
import { BossWorldItemView } from './BossWorldItemView'

play(
  'the boss window leads to a world boss, whose best fighters win a box, and which respawns',
  async game => {
    const player = await game.enter('云中鹤')
    await game.openTab(PanelTabType.boss_world)
    await game.see('赤焰石魔')
    await game.step(60)
    await game.photograph('boss-world')
    await game.press('itemLayer__1', 0)
    await game.see('前往挑战')
    await game.step(40)
    await game.photograph('boss-award')
    await game.press('goBtn__1')
    const { mapId } = worldBosses[0]!
    await game.until('the map of the boss', () => gameData.currentMapId === mapId && game.find('rankPanel'))
    await game.arrive()
    const { scene } = new MenuDriver(game)
    const isSeen = () => scene.sceneInfo.sceneMonsterList.getAFKMonsterNearPoint(player.hero.pos)
    await game.until('the boss in sight', isSeen, 60)
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
    await game.until('the first blow', () => gameData.copyInfo.worldBossInfo.selfInfo, 9000)
    await game.step(120)
    await game.photograph('boss-fight')
    expect(game.texts()).toContain('云中鹤')
    const boss = [...player.hero.zone!.monsters.values()][0]!
    const { inventory } = player.role
    await game.see('前5名奖装备宝箱')
    // The icon for payments is close above the panel.
    const title = findTextNode(game.scene, '前5名奖装备宝箱')!
    const { x, y } = title.toScene({ x: title.width / 2, y: title.height })
    await game.touch(x, y)
    expect(facade.layerManager.hasWindow).toBe(false)
    const boxes = inventory.count(items.gearBox)
    boss.hurt(boss.hp - 1, player.hero)
    await game.until('the death of the boss', () => boss.isDead, 9000)
    await game.until('the box for the best fighter', () => inventory.count(items.gearBox) === boxes + 1)
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    await game.until(
      'the news of the death',
      () => gameData.bossItemList.getBossInfo(worldBosses[0]!.id)?.fleshState === 0,
    )
    await game.openTab(PanelTabType.boss_world)
    await game.see('14:00刷新')
    await game.step(30)
    await game.photograph('boss-fallen')
    // A player who stays on the map sees the boss respawn.
    await game.press('closeBtn')
    await game.until('the map without the boss', () => !game.texts().includes('赤焰石魔'))
    await game.skip(3)
    await game.until(
      'the respawn',
      () => gameData.bossItemList.getBossInfo(worldBosses[0]!.id)?.fleshState === 1,
    )
    // The damage ranking is empty again.
    await game.see('赤焰石魔')
    expect(gameData.copyInfo.worldBossInfo.damageRankList).toEqual([])
  },
)

play(
  'a lone player beats the first world boss with automatic fighting, and dies twice at most',
  async game => {
    const { level, mapId } = worldBosses[0]!
    game.world.addRole('青云', HOME_SERVER, '青云', 1, level).mapId = mapId
    const { hero } = await game.enter()
    let falls = 0
    hero.zone!.died.listen(fighter => {
      if (fighter === hero) falls++
    })
    const [boss] = [...hero.zone!.monsters.values()]
    const driver = new MenuDriver(game)
    const { scenePlayerList } = driver.scene.sceneInfo
    const isIdle = () => !hero.isDead && !scenePlayerList.selfPlayer!.stateInfo.getAFK()
    while (!boss!.isDead) {
      await driver.press('afk')
      await game.until('the player to revive, or the boss to die', () => boss!.isDead || isIdle(), 600 * 60)
    }
    expect(falls).toBeLessThanOrEqual(2)
  },
)

play(
  'the pages of personal bosses and divine generals open, and the recommended boss changes with the day',
  async game => {
    await game.enter('云中鹤')
    await game.openTab(PanelTabType.boss_person)
    await game.step(60)
    await game.photograph('boss-person')
    // Some days later another boss is recommended.
    const recommended = game.find('tuiJianFlag')
    await game.skip(72)
    await game.until('another recommendation', () => game.find('tuiJianFlag') !== recommended)
    await game.openTab(PanelTabType.boss_shenJiang)
    await game.step(60)
    await game.photograph('boss-generals')
    expect(facade.layerManager.uiPanelContainer?.getCurrentPanel()).not.toBeNull()
  },
)

play('the figures of personal bosses stay inside the frames of their cards', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.boss_person)
  await game.see('幽冥石将')
  await game.step(60)
  const cards = listVisible(game.scene).filter(node => node instanceof BossPersonItemView)
  expect(cards).toHaveLength(3)
  for (const card of cards)
    expect(findLowestY(card.find('characterLayer'))).toBeGreaterThan(findLowestY(card.find('itemBg')))
  await game.photograph('personal-bosses')
})

play('nothing covers the feet of world bosses and divine generals', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.boss_world)
  await game.step(60)
  // The shadow fades out towards its edge, so a little of it may be covered.
  for (const card of listVisible(game.scene).filter(node => node instanceof BossWorldItemView)) {
    const caption = card.find('tipsLabel').toScene({ x: 0, y: 0 })
    expect(findLowestY(card.find('characterLayer'))).toBeGreaterThan(caption.y + 13)
  }
  await game.openTab(PanelTabType.boss_shenJiang)
  await game.step(60)
  for (const place of ['item1', 'item2', 'item3'])
    expect(findLowestY(game.find(place)!)).toBeGreaterThan(findLowestY(game.find('bg')!) - 10)
})

play('a personal boss is free once, and then costs at most the price in the question', async game => {
  const player = await game.enter('云中鹤')
  const money = () => countMoney(player.role, 'anyDiamonds')
  const isIn = () => gameData.copyInfo.currentId > 0
  const fight = async () => {
    await game.until('the copy', () => isIn() && game.find('infoLabel1'))
    facade.copyTester.exitCopy()
    await game.until('the map', () => !isIn() && facade.panelQuote.getLoadingPercent() === 0)
    await game.openTab(PanelTabType.boss_person)
  }
  await game.openTab(PanelTabType.boss_person)
  const before = money()
  await game.press('freeBtn__1')
  await fight()
  expect(money()).toBe(before)
  game.clock.advance(3600_000)
  await game.press('payBtn__1')
  await game.see('40')
  await game.see('优先扣除绑定钻石')
  // The player waits for ten minutes before he confirms.
  game.clock.advance(600_000)
  await game.pressText('确定')
  await fight()
  expect(before - money()).toBe(37)
  await game.see('4次')
})

play(
  'boss buttons show the required level until it is reached, and then lead to bosses of fitting strength',
  async game => {
    const role = game.world.addRole('乙', 301, '乙', 1, 49)
    await game.enter('乙')
    for (const tab of [PanelTabType.boss_person, PanelTabType.boss_shenJiang]) {
      await game.openTab(tab)
      await game.step(30)
      expect(game.texts().filter(text => ['免费挑战', '50级开启'].includes(text))).toEqual(
        Array(3).fill('50级开启'),
      )
    }
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    role.self.level = 50
    updateStrength(role)
    await game.enter('乙')
    const isIn = () => gameData.copyInfo.currentId > 0
    for (let left = 3; left > 0; left--) {
      await game.openTab(PanelTabType.boss_person)
      await game.see('免费挑战')
      expect(game.texts().filter(text => text === '免费挑战')).toHaveLength(left)
      await game.pressText('免费挑战')
      await game.until('the copy', () => isIn() && game.find('infoLabel1'))
      facade.copyTester.exitCopy()
      await game.until('the map', () => !isIn() && facade.panelQuote.getLoadingPercent() === 0)
    }
    await game.openTab(PanelTabType.boss_shenJiang)
    await game.press('challengeBtn3__1')
    await game.until('the copy', isIn)
    // The strength of the generals fits that of the player.
    const { list } = gameData.allTemplates.monsterTemplateList
    for (const id of listBossesWithAward(AwardType.general)) {
      expect(list.get(id)!.fightValue).toBeLessThan(role.self.combat)
    }
  },
)
