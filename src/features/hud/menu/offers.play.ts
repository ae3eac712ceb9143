import { expect, vi } from 'vitest'
import { countLiveObjects, listLeaks } from '../../../../tests/support/countLiveObjects'
import type { Game } from '../../../../tests/support/Game'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ClubBossState } from '../../club/clubRecords'

async function leave(game: Game) {
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.step(10)
}

const HOUR = 3600
const DAY = 24 * HOUR

play('the icons of gifts and offers are there only while something can be claimed', async game => {
  await game.enter('云中鹤')
  const { icons } = new MenuDriver(game).menu
  const { statInfo, serverTime, selfPlayerInfo, clubInfo, dailyFirstRechargeInfo, allTemplates } = gameData
  const now = serverTime.getSystemTimeSec()

  const award = (time: number) => {
    statInfo.onlineAward_time = time
    statInfo.tell(EventNames.stat_online_update)
    const icon = icons.get('online')
    return icon && [icon.getLabel(), icon.hasEffect]
  }
  expect(award(now + 2)).toEqual(['00:02', false])
  await game.step(130)
  expect(award(0)).toEqual(['a', true])
  expect(award(-1)).toBeUndefined()

  const hasReturned = (hours: number, since: number, left = 0, right = 0) => {
    const backTime = now - since
    Object.assign(statInfo.returnGiftInfo, {
      backTime,
      lastTimeOnLine: backTime - hours * HOUR,
      isLeftGetAward: left,
      isRightGetAward: right,
    })
    statInfo.tell(EventNames.returnGiftInfo)
    return icons.get('returnGift') !== undefined
  }
  expect([
    hasReturned(48, HOUR),
    hasReturned(47.9, HOUR),
    hasReturned(48, DAY),
    hasReturned(48, HOUR, 1, 0),
    hasReturned(48, HOUR, 1, 1),
  ]).toEqual([true, false, false, true, false])
  selfPlayerInfo!.xianwei = 1
  expect(hasReturned(48, HOUR)).toBe(false)

  // The icon stays until the awards for recharging 10 and 50 are both claimed. Awards for other sums do not count.
  vi.spyOn(allTemplates.dailyFirstRechargeTemplateList, 'getConditionList').mockReturnValue([10, 50])
  const hasRecharge = (...claimed: number[]) => {
    dailyFirstRechargeInfo.todayRecord = claimed
    dailyFirstRechargeInfo.tell(EventNames.dailyRechargeInfoUpdate)
    return icons.get('dailyRecharge') !== undefined
  }
  expect([hasRecharge(98, 200), hasRecharge(10, 50), hasRecharge(10)]).toEqual([true, false, true])

  const clubBoss = (state: number, time = 0) => {
    clubInfo.clubBossState = state
    clubInfo.clubBossTime = time
    clubInfo.sendChangeBossState()
    return icons.get('clubBoss')?.getLabel()
  }
  const { starting, running, over } = ClubBossState
  const clock = serverTime.getSystemTimeSec()
  expect([clubBoss(starting), clubBoss(running, clock - 60), clubBoss(over)]).toEqual([
    '60s',
    '14:00',
    undefined,
  ])
})

play(
  'the icon of the appearance rush glows when it is new, and while an award can be claimed',
  async game => {
    game.world.calendar.setServerDay(1)
    await game.enter('云中鹤')
    const { icons } = new MenuDriver(game).menu
    const { openInfo } = gameData
    const rush = openInfo.waiXingChongJieInfo
    await game.until('the rush', () => icons.get('waiXingChongjie'))
    const { tempId } = rush
    const judge = (id: number, state: number) => {
      Object.assign(rush, { tempId: id, state })
      openInfo.tell(EventNames.playerInfo_waiXingChongJie)
      const icon = icons.get('waiXingChongjie')
      return icon && [icon.hasEffect, icon.hasRedDot]
    }
    expect(judge(-1, -1)).toBeUndefined()
    expect([judge(tempId, -1), judge(tempId, -1), judge(tempId, 0)]).toEqual([
      [true, false],
      [false, false],
      [true, true],
    ])
  },
)

play('a login after the first week does not show the icons of that week', async game => {
  const { calendar } = game.world
  // The device's clock, which the client reads before it knows the server's, stays behind.
  calendar.skipTo(calendar.midnight() + 30 * DAY)
  await game.enter('云中鹤')
  const { icons } = new MenuDriver(game).menu
  expect([icons.get('loginGift'), icons.get('feiXian')]).toEqual([undefined, undefined])
})

play('the icons are updated at midnight without a new login', async game => {
  await game.enter('云中鹤')
  const { icons } = new MenuDriver(game).menu
  game.world.calendar.setServerDay(7)
  gameData.openServerTime = game.world.openTime
  await game.step(210)
  expect([icons.get('open'), icons.get('loginGift')]).not.toContain(undefined)
  const { calendar } = game.world
  calendar.skipTo(calendar.midnight() + DAY + 2)
  await game.step(210)
  expect([icons.get('open'), icons.get('loginGift')]).toEqual([undefined, undefined])
})

play('twenty logins on one phone use the same menu and leave no listeners behind', async game => {
  const enter = async (name: string) => {
    await game.enter(name)
    await game.step(210)
  }
  await enter('云中鹤')
  await leave(game)
  await enter('云中鹤')
  const { menu } = new MenuDriver(game)
  await leave(game)
  const before = countLiveObjects()
  for (let i = 0; i < 18; i++) {
    await enter(i % 2 ? '云中鹤' : '听雪楼主')
    await leave(game)
  }
  // A few icons keep their countdown until the next login
  expect(listLeaks(before).filter(leak => !/nodes|^[1-4] ticks/.test(leak))).toEqual([])
  await enter('云中鹤')
  expect(new MenuDriver(game).menu).toBe(menu)
})
