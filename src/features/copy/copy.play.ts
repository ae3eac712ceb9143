import { expect, vi } from 'vitest'
import { properties } from '../../../sandbox/content/properties'
import { copyRows } from '../../../sandbox/content/templates/copy/copies'
import { copyBookOf, findCopy } from '../../../sandbox/server/features/copies/CopyBook'
import { gainExperience } from '../../../sandbox/server/growth'
import { countMoney } from '../../../sandbox/server/money'
import { experienceOf } from '../../../sandbox/server/rows'
import { Bot } from '../../../sandbox/server/world/Bot'
import { countLiveObjects, listLeaks } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import type { Game } from '../../../tests/support/Game'
import { killMonsters } from '../../../tests/support/killMonsters'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'
import { TeamCopyInfo } from './TeamCopyInfo'

const CULTIVATION_COPY = 50201
const SKY_TOWER = 10004
const DEMON_TOWER = 10003
const GUARD = 51101
const EQUIPMENT = 50501
const GENERAL = 80001

const isInCopy = () => gameData.copyInfo.currentId > 0
const arriveOutside = (game: Game) =>
  game.until('the map', () => !isInCopy() && facade.panelQuote.getLoadingPercent() === 0)
const closeWindow = async (game: Game) => {
  facade.layerManager.uiPanelContainer?.close()
  await game.step(5)
}

play('a won copy shows the result window, and a lost one only a tip', async game => {
  const player = await game.enter('云中鹤')
  for (const copyId of [50201, 50101, 50501, 70102, 80001]) {
    const enter = async () => {
      copyBookOf(player.role).beginDay()
      facade.copyMessageSender.sendEnterCopy(copyId)
      await game.until(`the copy ${copyId}`, () => isInCopy() && game.texts().includes('0/4'))
    }
    await enter()
    killMonsters(player)
    killMonsters(player)
    await game.see('4/4')
    await game.see('挑战结果')
    await arriveOutside(game)
    await game.press('closeBtn')
    await closeWindow(game)
    await enter()
    killMonsters(player)
    await game.see('3/4')
    game.clock.advance(601_000)
    await game.see('未获得奖励')
    await arriveOutside(game)
    expect(game.texts()).not.toContain('挑战结果')
  }
})

play('after the last entry the result window has no button for another run', async game => {
  const player = await game.enter('云中鹤')
  const entries = copyBookOf(player.role).get(EQUIPMENT)
  for (const left of [2, 1]) {
    entries.currentEnterCount = findCopy(EQUIPMENT)!.dayTimes - left
    facade.copyMessageSender.sendEnterCopy(EQUIPMENT)
    await game.until('the copy', () => isInCopy() && game.texts().includes('0/4'))
    killMonsters(player)
    killMonsters(player)
    await game.see('挑战结果')
    await arriveOutside(game)
    expect(game.find('againBtn') !== null).toBe(left > 1)
    await game.press('closeBtn')
    await closeWindow(game)
  }
})

play(
  'in the cultivation copy a win opens the next mission, and two quick presses enter or sweep once',
  async game => {
    const player = await game.enter('云中鹤')
    await game.openTab(PanelTabType.copy)
    await game.see('第25关')
    new Finger().press(game.find('fightBtn')!)
    new Finger().press(game.find('fightBtn')!)
    await game.until('the copy', () => isInCopy() && game.find('star1'))
    killMonsters(player)
    killMonsters(player)
    await game.see('挑战结果')
    await arriveOutside(game)
    expect(copyBookOf(player.role).get(CULTIVATION_COPY).currentEnterCount).toBe(1)
    await game.press('outBtn')
    await game.see('第26关')
    await game.see('次数:19')
    await game.press('cell7')
    await game.see('第25关')
    new Finger().press(game.find('sweepBtn')!)
    new Finger().press(game.find('sweepBtn')!)
    await game.see('扫荡成功获得奖励：')
    await game.step(60)
    expect(gameData.statInfo.statCopyList.get(CULTIVATION_COPY)!.currentEnterCount).toBe(2)
    await game.press('againBtn')
    await game.step(60)
    await game.see('扫荡成功获得奖励：')
    await game.press('outBtn')
    await game.see('次数:17')
  },
)

play('twelve levels of the demon tower unlock a reward box that can be claimed once a day', async game => {
  const player = await game.enter('云中鹤')
  const standing = copyBookOf(player.role).get(DEMON_TOWER)
  // Without an earlier record, the tower offers no jump to a higher level.
  standing.maxMission = 0
  await game.openTab(PanelTabType.copy, 4)
  await game.press('fightBtn')
  await game.until('the tower', () => isInCopy() && game.find('infoLabel3'))
  for (let level = 1; level <= 12; level++) {
    await game.until(`level ${level}`, () => gameData.copyInfo.currentCopyInfo?.currentWave === level)
    killMonsters(player)
  }
  await game.see('2层3波')
  facade.copyTester.exitCopy()
  await game.see('挑战结果')
  await arriveOutside(game)
  await game.press('outBtn')
  const isOpen = () => gameData.copyInfo.getCopyInfo(DEMON_TOWER).boxAcceptState.size === 1
  await game.until('a box that can be claimed', () => game.texts().includes('可领取'))
  await game.photograph('tower-box')
  await game.press('boxBtn1')
  await game.see('已领取')
  await game.press('fightBtn')
  await game.until('the tower', () => isInCopy() && game.find('infoLabel3'))
  facade.copyTester.exitCopy()
  await arriveOutside(game)
  await game.openTab(PanelTabType.copy, 4)
  await game.see('已领取')
  await game.skip(13)
  await closeWindow(game)
  await game.openTab(PanelTabType.copy, 4)
  await game.step(30)
  expect([game.texts().includes('可领取'), isOpen()]).toEqual([false, false])
  await game.see('1层1波')
  // A sweep for 20 diamonds brings the player back to his best level.
  await game.press('sweepBtn')
  await game.pressText('确定')
  await game.see('获得扫荡奖励：')
  await game.press('outBtn')
  await game.see('可领取')
})

play('a reset of the sky tower costs the price in the question', async game => {
  const player = await game.enter('云中鹤')
  const money = () => countMoney(player.role, 'anyDiamonds')
  const before = money()
  await game.openTab(PanelTabType.copy, 5)
  await game.press('sweepBtn')
  await game.see('确定要花费')
  await game.pressText('确定')
  await game.see('今日剩余重置：2次')
  expect(money()).toBe(before)
  await game.press('fightBtn')
  await game.until('the tower', () => isInCopy() && game.find('infoLabel3'))
  killMonsters(player)
  await game.until('the next level', () => gameData.copyInfo.currentCopyInfo?.currentWave === 2)
  facade.copyTester.exitCopy()
  await game.see('挑战结果')
  await arriveOutside(game)
  await game.press('outBtn')
  await game.see('挑战第2关')
  await game.press('sweepBtn')
  await game.pressText('确定')
  await game.see('今日剩余重置：1次')
  expect([money(), copyBookOf(player.role).countDoneToday(SKY_TOWER)]).toEqual([before - 30, 0])
})

play('a shop of the sky tower opens as soon as the player has the immortal rank for it', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.copy, 5)
  await game.see('真君50关开放')
  game.world.strengthSources.push(({ id }) => properties({ attack: id === player.role.id ? 300_000 : 0 }))
  gainExperience(player, experienceOf(80))
  await game.press('OKBtn_Copy0')
  expect(game.texts()).not.toContain('真君50关开放')
  await game.press('shopBtn2')
  await game.see('每天0点刷新商品和限购次数')
})

play(
  'the price of a fight against a divine general falls to zero, also while the web page is suspended',
  async game => {
    const player = await game.enter('云中鹤')
    const general = copyBookOf(player.role).generals.find(({ copyId }) => copyId === GENERAL)!
    general.time = game.world.clock.seconds + 3601
    await game.openTab(PanelTabType.boss_shenJiang)
    await game.see('10')
    // The page is suspended for half an hour, so the clock jumps.
    game.clock.advance(1800_000)
    await game.step(5)
    await game.see('5')
    game.clock.advance(1801_000)
    await game.step(5)
    const before = countMoney(player.role, 'anyDiamonds')
    await game.press('challengeBtn1__1')
    await game.until('the copy', () => isInCopy() && game.find('infoLabel1'))
    expect(game.find('challengeBtn1__1')).toBeNull()
    expect(countMoney(player.role, 'anyDiamonds')).toBe(before)
  },
)

play('the guard copy is won after ten waves, and lost when the fairy dies', async game => {
  const player = await game.enter('云中鹤')
  const enter = async () => {
    facade.copyMessageSender.sendEnterCopy(GUARD)
    await game.until('the copy', () => isInCopy() && game.find('infoLabel1'))
  }
  await enter()
  for (let wave = 1; wave <= 10; wave++) {
    await game.see(`第${wave}/10波`)
    killMonsters(player)
    game.clock.advance(4000)
  }
  await game.see('挑战结果')
  await arriveOutside(game)
  await game.press('outBtn')
  await game.see('今日剩余挑战：1次')
  await closeWindow(game)
  await enter()
  const fairy = [...player.hero.zone!.monsters.values()].find(({ row }) => !row.canBeAttack)!
  fairy.hurt(fairy.hp, player.hero)
  await game.see('未获得奖励')
  await arriveOutside(game)
  expect(game.texts()).not.toContain('挑战结果')
})

play('the search for the guard copy finds a team of three, or the player enters alone', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.copy, 6)
  await game.press('teamBtn')
  await game.see('正在匹配队友')
  await game.step(60)
  await game.photograph('match')
  await game.until('the copy', () => isInCopy() && game.find('infoLabel1'))
  const countTeam = () => {
    const run = gameData.copyInfo.currentCopyInfo
    return run instanceof TeamCopyInfo ? run.teamList.length : 0
  }
  await game.until('a team of three', () => countTeam() === 3)
  facade.copyTester.exitCopy()
  await arriveOutside(game)
  await game.openTab(PanelTabType.copy, 6)
  await game.press('teamBtn')
  await game.press('sureBtn')
  await game.until('the copy', () => isInCopy() && game.find('infoLabel1'))
  expect(game.find('sureBtn')).toBeNull()
  await game.until('a team of one', () => countTeam() === 1)
})

play('a player whose request to leave a copy was lost can send another one', async game => {
  await game.enter('云中鹤')
  facade.copyTester.enterCopy(CULTIVATION_COPY, 0)
  await game.until('the copy', () => isInCopy() && game.find('star1'))
  const leave = async () => {
    await new MenuDriver(game).press('exit')
    await game.pressText('确定')
  }
  const line = vi.spyOn(game.world, 'receive').mockImplementation(() => {})
  await leave()
  await game.step(60)
  line.mockRestore()
  expect(isInCopy()).toBe(true)
  await leave()
  await arriveOutside(game)
  await game.see('未获得奖励')
})

play('after a logout in a copy the next role sees nothing of it', async game => {
  const player = await game.enter('云中鹤')
  facade.copyTester.enterCopy(CULTIVATION_COPY, 0)
  await game.until('the copy', () => isInCopy() && game.find('star1'))
  killMonsters(player)
  killMonsters(player)
  await game.step(10)
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.step(300)
  expect(game.texts().join()).not.toMatch('挑战结果')
  await game.enter('白云')
  await game.step(300)
  expect(game.texts().join()).not.toMatch(/挑战结果|剩余时间|副本/)
})

play('windows and copies leave no objects or listeners behind', async game => {
  // Bots stand still, so that nobody comes or goes while objects are counted.
  vi.spyOn(Bot.prototype, 'tick').mockImplementation(() => {})
  const player = await game.enter('云中鹤')
  const pages = async () => {
    for (const page of [1, 2, 3, 4, 5, 6, 7]) {
      await game.openTab(PanelTabType.copy, page)
      await game.step(20)
      await closeWindow(game)
    }
    for (const tab of PanelTabType.bossTab) {
      await game.openTab(tab)
      await game.step(20)
      await closeWindow(game)
    }
  }
  const copies = async () => {
    for (const { id } of copyRows.filter(({ id }) =>
      [CULTIVATION_COPY, SKY_TOWER, 50101, 51101, 10003].includes(id),
    )) {
      copyBookOf(player.role).beginDay()
      facade.copyMessageSender.sendEnterCopy(id)
      await game.until(`the copy ${id}`, () => isInCopy() && game.find('infoLabel1'))
      facade.copyTester.exitCopy()
      await arriveOutside(game)
      await game.step(30)
    }
  }
  await pages()
  await copies()
  await game.step(120)
  const before = countLiveObjects()
  for (let i = 0; i < 4; i++) await pages()
  for (let i = 0; i < 3; i++) await copies()
  await game.step(120)
  expect(listLeaks(before)).toEqual([])
})
