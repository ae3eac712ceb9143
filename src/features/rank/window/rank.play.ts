import { expect } from 'vitest'
import { clubsOf } from '../../../../sandbox/server/clubs'
import { enrol } from '../../../../sandbox/server/features/clubs/membership'
import { listRanking, rankedBy } from '../../../../sandbox/server/rankings'
import { findCell, findNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import { RankType } from '../rankings'
import { rankKinds } from './rankKinds'

const HOUR = 3600_000

play('a ranking on the screen keeps its rows when the model is cleared at the full hour', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.rank)
  await game.see('天外散仙')
  await game.step(60)
  await game.photograph('rank')
  await game.pressText('坐骑榜')
  await game.step(90)
  await game.photograph('rank-riders')

  // At the full hour `RankInfo` clears its lists, but the rows on the screen stay.
  const shown = game.texts().filter(text => text.endsWith('星')).length
  game.world.calendar.skipTo(game.world.clock.seconds + HOUR / 1000)
  await game.step(60)
  expect([gameData.rankInfo.lengthList.size, shown > 0]).toEqual([0, true])
  expect(game.texts().filter(text => text.endsWith('星')).length).toBe(shown)
  expect(player.role.self.nick).toBe('云中鹤')
})

play('closing a player view returns to the ranking from which it was opened', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.rank)
  await game.pressText('飞羽榜')
  await game.step(90)
  const third = findCell(game.find('scrollView__1'), 2)!
  await game.press(findNode(third, ({ name }) => name === 'iconImg')!)
  await game.see('加为好友')
  await game.photograph('rank-look')
  await game.press('closeBtn')
  await game.see('飞羽战力')
  await game.press('closeBtn')

  // A player view that was opened over the map returns to the map.
  const other = game.world.bots[0]!.role
  facade.accountMessageSender.sendLook(other.id, other.self.serverId)
  await game.see('加为好友')
  await game.press('closeBtn')
  await game.until('the map', () => !facade.layerManager.uiPanelContainer!.parent)
})

play('a new player has no rank in the rankings of mounts and clubs', async game => {
  await game.enter()
  await game.openTab(PanelTabType.rank)
  await game.see('20+')
  for (const title of ['坐骑榜', '家族榜']) {
    await game.pressText(title)
    await game.see('你当前未有排名信息')
  }
})

/** Reads the player's own row below the list: whether it has a medal, and its rank, name and score. */
function readOwnRow(game: Game) {
  const row = game.find('rankLabel')!.parent!
  const flag = findNode(row, ({ name }) => name === 'rankImg')
  const read = (name: string) => row.getChildByName(name) as QVLabel
  return [!!flag, ...['rankLabel', 'playerName', 'fightValue4'].map(name => read(name).text)]
}

play('a stronger player has a higher rank after the next hourly update', async game => {
  const { role } = await game.enter('云中鹤')
  const others = listRanking(game.world, RankType.xianWei).filter(each => each !== role)
  const places = [
    { place: 25, shown: [false, '20+'] },
    { place: 7, shown: [false, '7'] },
    { place: 2, shown: [true, ''] },
  ]
  for (const { place, shown } of places) {
    await game.skip(1)
    await game.step(60)
    // One point less than the player on the rank above.
    const combat = others[place - 2]!.self.combat - 1
    for (const self of [role.self, gameData.selfPlayerInfo!]) self.combat = combat
    await game.openTab(PanelTabType.rank)
    await game.step(60)
    expect(readOwnRow(game)).toEqual([...shown, '云中鹤', String(combat)])
    await game.press('closeBtn')
    await game.step(60)
  }
})

play('an empty ranking shows a text instead of rows', async game => {
  await game.enter()
  const footPrints = rankedBy[RankType.footPrint]!
  rankedBy[RankType.footPrint] = () => 0
  await game.openTab(PanelTabType.rank, RankType.footPrint)
  await game.step(120)
  rankedBy[RankType.footPrint] = footPrints
  expect(game.texts()).toContain('暂无排行榜数据')
})

play('the club ranking offers to apply to clubs with room, until the player is in one', async game => {
  const { role } = await game.enter()
  await game.openTab(PanelTabType.rank)
  await game.pressText('家族榜')
  const offers = () => game.texts().filter(text => text === '申请').length
  await game.until('the clubs', () => offers() > 1)
  await game.step(60)
  await game.photograph('rank-clubs')
  const sizes = game.texts().filter(text => text.endsWith('/20'))
  expect([sizes.includes('20/20'), offers()]).toEqual([true, sizes.filter(size => size !== '20/20').length])
  // The first club is full.
  const second = findCell(game.find('scrollView__1'), 1)!
  await game.press(findNode(second, ({ name }) => name === 'upBtn_Copy0')!)
  await game.see('已申请')
  enrol(role, clubsOf(game.world).list().at(-1)!)
  await game.step(5)
  expect(game.texts().filter(text => text.endsWith('申请'))).toEqual([])
})

play('a player can apply again to a club that has refused him', async game => {
  const { role } = await game.enter()
  await game.openTab(PanelTabType.rank)
  await game.pressText('家族榜')
  const clubs = clubsOf(game.world).list()
  const place = clubs.findIndex(({ acceptsApplicants }) => acceptsApplicants === false)
  const proud = clubs[place]!
  const row = await game.until('its row', () => findCell(game.find('scrollView__1'), place))
  await game.press(findNode(row, ({ name }) => name === 'upBtn_Copy0')!)
  await game.see('已申请')
  await game.see(`${proud.name}未通过你的申请`)
  await game.step(5)
  expect(proud.applicants.has(role)).toBe(false)
  expect(game.texts()).not.toContain('已申请')
})

play('the player’s row in every ranking has the same values as his own panels', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(PanelTabType.rank)
  const beyond: string[] = []
  for (const [i, { type, title, getColumns, getOwnColumns }] of rankKinds.entries()) {
    facade.dispatcher.tell(EventNames.common_changeTabIndex, i)
    const rows = () => [...gameData.rankInfo.getRankList(type).values()]
    await game.until(title, () => rows().length > 0)
    await game.photograph(`rank-${i}`)
    const ownId = type === RankType.club ? role.self.clubId : role.id
    const own = rows().find(({ userId }) => userId === ownId)
    if (own) expect(getColumns(own), title).toEqual(getOwnColumns())
    else beyond.push(title)
  }
  expect(beyond).toEqual(['足迹榜'])
})
