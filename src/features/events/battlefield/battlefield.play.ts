import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { saveRun } from '../../../../sandbox/server/eventRuns'
import { duelsOf, ladderOf } from '../../../../sandbox/server/features/duels'
import { countMoney } from '../../../../sandbox/server/money'
import type { Player } from '../../../../sandbox/server/Player'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { clubWarSigningReply } from '../eventMessages'
import { SignType } from '../JiazuWarInfo'

/** The pages by the number of their button. */
const Page = { duels: 1, gods: 2, clubs: 3, kings: 4, melee: 5 } as const

async function openPage(game: Game, page: number) {
  facade.layerManager.uiPanelContainer!.close()
  await game.step()
  await game.openTab(PanelTabType.warPlace, page)
}

/** Waits for an opponent who is a real role: other places are held by guards without an id. */
const findOpponent = (game: Game) =>
  game.until('an opponent', () => gameData.rankInfo.doushenRanks.find(({ userId }) => userId > 0))

/** Holds back the server's messages with this code until the returned function is called. */
function holdMessages(player: Player, code: number) {
  const held: (() => void)[] = []
  const { send } = player
  const spy = vi.spyOn(player, 'send').mockImplementation((told, fill) => {
    if (told === code) held.push(() => send.call(player, told, fill))
    else send.call(player, told, fill)
  })
  return () => {
    spy.mockRestore()
    for (const answer of held) answer()
  }
}

play(
  'a duel whose result comes late shows the right opponent, also after the list of opponents has changed',
  async game => {
    const player = await game.enter('云中鹤')
    await openPage(game, Page.duels)
    const { nick, rank } = await findOpponent(game)
    await game.step(120)
    await game.photograph('duels')
    const release = holdMessages(player, ProtocolCodes.DOUSHEN_FIGTH)
    const fly = vi.spyOn(facade.commonTick, 'addGetItemEffect')
    await game.pressText(nick)
    await game.see(`是否挑战${nick}?其战力`)
    await game.pressText('确定')
    await game.until('the window to close', () => !game.find('replaceBtn'))
    await openPage(game, Page.duels)
    await game.press('replaceBtn')
    await game.see('换一批 9')
    await game.skip(1)
    await game.until('the state of the new hour', () => gameData.rankInfo.doushenCount === 5)
    release()
    await game.press('jumpBtn')
    const place = Math.min(rank, 55)
    await game.see(`挑战胜利新排名：第${place}名`)
    expect(ladderOf(game.world).rankOf(player.role!)).toBe(place)
    // No item flies into the bag, which would reveal the result before the end.
    expect(fly).not.toHaveBeenCalledWith(items.strengthStone, expect.anything())
    // The result window leads back to the page of the duels.
    await game.press('outBtn')
    await game.until('the page of the duels', () => game.find('replaceBtn'))
  },
)

play(
  'a duel for a place that another player has taken meanwhile is refused, and costs no attempt',
  async game => {
    await game.enter('云中鹤')
    await openPage(game, Page.duels)
    const { nick, rank } = await findOpponent(game)
    ladderOf(game.world).takeRank(rank, game.addGuest('甲').role)
    await game.pressText(nick)
    await game.pressText('确定')
    await game.see('对手的排名已变化')
    await game.step(30)
    expect([game.find('jumpBtn'), gameData.rankInfo.doushenCount]).toEqual([null, 5])
  },
)

play(
  'without free attempts a duel costs diamonds, and the award for a place can be claimed once',
  async game => {
    const player = await game.enter('云中鹤')
    const role = player.role!
    Object.assign(duelsOf(role), { attempts: 0, nextAt: game.clock.seconds + 900 })
    await openPage(game, Page.duels)
    await findOpponent(game)
    await game.see('00:14:59(可钻石挑战)')
    await game.photograph('duels-spent')
    await game.press('detail_1')
    await game.see('达到前50名才可挑战')
    await game.press('boxIcon')
    await game.step(30)
    await game.photograph('duels-awards')
    await game.press('okBtn')
    await game.until('the claimed award', () => gameData.rankInfo.doushenAwardState === 0)
    await game.press('closeBtn')
    const { nick } = await findOpponent(game)
    const { moneyInfo } = gameData.selfPlayerInfo!
    const countDiamonds = () => moneyInfo.getMoneyCountByType(1)! + moneyInfo.getMoneyCountByType(2)!
    const before = countDiamonds()
    await game.pressText(nick)
    await game.see('当前挑战次数不够')
    await game.pressText('确定')
    await game.press('jumpBtn')
    await game.see('挑战胜利')
    expect(countDiamonds()).toBe(before - 10)
    expect(gameData.rankInfo.doushenCount).toBe(0)
    game.clock.skip(900_000)
    await game.until('another attempt', () => gameData.rankInfo.doushenCount === 1)
  },
)

play(
  'if the last free duel is used up while a question is open, a second question names the price',
  async game => {
    const { role } = await game.enter('云中鹤')
    await openPage(game, Page.duels)
    const { nick } = await findOpponent(game)
    await game.pressText(nick)
    await game.see(`是否挑战${nick}`)
    // As if the result of an earlier duel had just arrived.
    Object.assign(duelsOf(role), { attempts: 0, nextAt: game.clock.seconds + 900 })
    facade.rankMessageSender.sendGetDouShenWarInfo()
    await game.until('the spent attempt', () => gameData.rankInfo.doushenCount === 0)
    const before = countMoney(role, 'anyDiamonds')
    await game.pressText('确定')
    await game.see('当前挑战次数不够')
    await game.pressText('取消')
    expect([game.find('replaceBtn') !== null, countMoney(role, 'anyDiamonds')]).toEqual([true, before])
  },
)

play('each event page shows its awards, and loads its ranking again at each full hour', async game => {
  await game.enter('云中鹤')
  const pages = [
    { page: Page.gods, name: 'gods', own: '10+', box: 'boxIcon1', title: '武神层 · 天（' },
    { page: Page.kings, name: 'kings', own: '100+', box: 'boxIcon', title: '排名奖励（' },
    { page: Page.melee, name: 'melee', own: '10+', box: 'boxIcon', title: '排名奖励（' },
  ]
  for (const { page, name, own, box, title } of pages) {
    await openPage(game, page)
    await game.see('天外散仙')
    await game.see(own)
    await game.step(30)
    await game.photograph(name)
    await game.press(box)
    await game.see(title)
    await game.press('closeBtn')
    await game.skip(1)
    await game.press('scrollView__1', 15)
    await game.see('一笛春寒')
    await game.press('OKBtn')
    await game.see('活动尚未开启')
  }
})

play("the event pages show the player's own place, in the war of gods with his layer", async game => {
  const player = await game.enter('云中鹤')
  const { WUSHEN_COPYID, WANGZHE_COPYID, LUANDOU2_COPYID } = gameData.allTemplates.copyTemplateList
  const role = player.role!
  saveRun(game.world, WANGZHE_COPYID, [{ role, rank: 1, score: 33, streak: 11 }])
  saveRun(game.world, WUSHEN_COPYID, [{ role, rank: 4, score: 2, layer: 3 }])
  await openPage(game, Page.kings)
  await game.until('the number of victories', () => game.texts().includes('11'))
  await openPage(game, Page.gods)
  await game.see('4（地层）')
  // The first six rows are the players in heaven, the highest layer of the war of gods.
  await game.press('scrollView__1', 6)
  await game.until('the row of the player', () => ['7', '地'].every(text => game.texts().includes(text)))
  // The ranking of the melee does not contain the careers: the client concludes them from the weapons.
  const careers = [2, 1].map(
    career => [...game.world.roles.values()].find(({ self }) => self.career === career)!,
  )
  saveRun(
    game.world,
    LUANDOU2_COPYID,
    careers.map((each, i) => ({ role: each, rank: i + 1, score: 1 })),
  )
  await openPage(game, Page.melee)
  await game.see(careers[0]!.self.nick)
  const { luanDou2Ranks, luanDou2JoinTimes, wushenJoinTimes } = gameData.rankInfo
  expect(luanDou2Ranks.map(({ playerInfo }) => playerInfo.career)).toEqual([2, 1])
  expect([luanDou2JoinTimes, wushenJoinTimes]).toEqual([15, 5])
})

play(
  'officers can sign their club up for the club war during the sign-up hours, and enter with the same button',
  async game => {
    const player = await game.enter('云中鹤')
    await openPage(game, Page.clubs)
    await game.see('凌霄阁')
    await game.step(30)
    await game.photograph('clubs')
    await game.press('OKBtn')
    await game.see('家族尚未报名')
    // The sign-up hours begin while the page is open.
    const { calendar } = game.world
    calendar.skipTo(calendar.midnight() + 19.5 * 3600 - 5)
    await openPage(game, Page.clubs)
    await game.see('立即参与')
    await game.see('报名参战')
    await game.step(30)
    await game.photograph('clubs-signing')
    const refusals = [
      [SignType.tooWeak, '家族实力不足'],
      [SignType.closed, '活动未开启'],
    ] as const
    for (const [signType, reason] of refusals) {
      player.post(clubWarSigningReply, { signType })
      await game.see(reason)
      await game.until('the end of the tip', () => !game.texts().includes(reason))
      await game.see('报名参战')
      await game.press('OKBtn')
      await game.see(reason)
    }
    player.post(clubWarSigningReply, { signType: SignType.none })
    await game.step(5)
    await game.press('OKBtn')
    await game.see('报名成功')
    await game.see('立即参与')
    await game.press('OKBtn')
    await game.see('活动尚未开启')
    // The tip "报名成功" (signed up) is not shown again when the player comes back from a copy.
    await game.until('the end of the tips', () => !game.texts().includes('报名成功'))
    const { CAILIAO_COPYID } = gameData.allTemplates.copyTemplateList
    facade.copyTester.enterCopy(CAILIAO_COPYID, 0)
    await game.until('the copy', () => gameData.copyInfo.currentId === CAILIAO_COPYID)
    await game.arrive()
    facade.copyTester.exitCopy()
    await game.until('the city', () => gameData.copyInfo.currentId <= 0)
    await game.arrive()
    await openPage(game, Page.clubs)
    await game.step(30)
    expect(game.texts()).not.toContain('报名成功')
    // A logout clears the state, since the next role may be in another club.
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    expect(gameData.warDatas.jiazuWarInfo.signType).toBe(SignType.none)
  },
)

play("a player without a club can't enter the club war, and a tip says why", async game => {
  await game.enter('新人')
  await openPage(game, Page.clubs)
  await game.press('OKBtn')
  await game.see('您还未加入家族')
})
