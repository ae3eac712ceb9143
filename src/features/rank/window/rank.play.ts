import { expect } from 'vitest'
import { clubsOf } from '../../../../sandbox/server/clubs'
import { enrol } from '../../../../sandbox/server/features/clubs/membership'
import { rank, rankedBy } from '../../../../sandbox/server/rankings'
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

play('a player finds himself in the rankings, looks at others and comes back', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.rank)
  await game.see('天外散仙')
  await game.step(60)
  await game.photograph('rank')
  await game.pressText('坐骑榜')
  await game.step(90)
  await game.photograph('rank-riders')

  // Nobody vanishes at the full hour, when the model forgets its lists.
  const shown = game.texts().filter(text => text.endsWith('星')).length
  game.world.calendar.skipTo(game.world.clock.seconds + HOUR / 1000)
  await game.step(60)
  expect([gameData.rankInfo.lengthList.size, shown > 0]).toEqual([0, true])
  expect(game.texts().filter(text => text.endsWith('星')).length).toBe(shown)
  expect(player.role.self.nick).toBe('云中鹤')
})

play('who closes a look is back in the ranking from which it began', async game => {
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

  // From the map he comes back to the map.
  const other = game.world.wayfarers[0]!.role
  facade.accountMessageSender.sendLook(other.id, other.self.serverId)
  await game.see('加为好友')
  await game.press('closeBtn')
  await game.until('the map', () => !facade.layerManager.uiPanelContainer!.parent)
})

play('a newcomer has no place, no mount and no club there', async game => {
  await game.enter()
  await game.openTab(PanelTabType.rank)
  await game.see('20+')
  for (const title of ['坐骑榜', '家族榜']) {
    await game.pressText(title)
    await game.see('你当前未有排名信息')
  }
})

/** The row at the foot of the list: its flag or number, and what follows. */
function readOwnRow(game: Game) {
  const row = game.find('rankLabel')!.parent!
  const flag = findNode(row, ({ name }) => name === 'rankImg')
  const read = (name: string) => row.getChildByName(name) as QVLabel
  return [!!flag, ...['rankLabel', 'playerName', 'fightValue4'].map(name => read(name).text)]
}

play('who has grown stronger stands higher when the list is drawn up anew', async game => {
  const { role } = await game.enter('云中鹤')
  const others = rank(game.world, RankType.xianWei).filter(each => each !== role)
  const places = [
    { place: 25, shown: [false, '20+'] },
    { place: 7, shown: [false, '7'] },
    { place: 2, shown: [true, ''] },
  ]
  for (const { place, shown } of places) {
    await game.skip(1)
    await game.step(60)
    // Just behind the one before him.
    const combat = others[place - 2]!.self.combat - 1
    for (const self of [role.self, gameData.selfPlayerInfo!]) self.combat = combat
    await game.openTab(PanelTabType.rank)
    await game.step(60)
    expect(readOwnRow(game)).toEqual([...shown, '云中鹤', String(combat)])
    await game.press('closeBtn')
    await game.step(60)
  }
})

play('a ranking without anybody says so', async game => {
  await game.enter()
  const footPrints = rankedBy[RankType.footPrint]!
  rankedBy[RankType.footPrint] = () => 0
  await game.openTab(PanelTabType.rank, RankType.footPrint)
  await game.step(120)
  rankedBy[RankType.footPrint] = footPrints
  expect(game.texts()).toContain('暂无排行榜数据')
})

play('clubs with room can be asked, and none any more by who is let in meanwhile', async game => {
  const { role } = await game.enter()
  await game.openTab(PanelTabType.rank)
  await game.pressText('家族榜')
  const offers = () => game.texts().filter(text => text === '申请').length
  await game.until('the clubs', () => offers() > 1)
  await game.step(60)
  await game.photograph('rank-clubs')
  const sizes = game.texts().filter(text => text.endsWith('/20'))
  expect([sizes.includes('20/20'), offers()]).toEqual([true, sizes.filter(size => size !== '20/20').length])
  // The first one is full.
  const second = findCell(game.find('scrollView__1'), 1)!
  await game.press(findNode(second, ({ name }) => name === 'upBtn_Copy0')!)
  await game.see('已申请')
  enrol(role, clubsOf(game.world).list().at(-1)!)
  await game.step(5)
  expect(game.texts().filter(text => text.endsWith('申请'))).toEqual([])
})

play('a club that has refused him can be asked again', async game => {
  const { role } = await game.enter()
  await game.openTab(PanelTabType.rank)
  await game.pressText('家族榜')
  const clubs = clubsOf(game.world).list()
  const place = clubs.findIndex(({ isKind }) => isKind === false)
  const proud = clubs[place]!
  const row = await game.until('its row', () => findCell(game.find('scrollView__1'), place))
  await game.press(findNode(row, ({ name }) => name === 'upBtn_Copy0')!)
  await game.see('已申请')
  await game.see(`${proud.name}未通过你的申请`)
  await game.step(5)
  expect(proud.applicants.has(role)).toBe(false)
  expect(game.texts()).not.toContain('已申请')
})

play('every ranking has him with the numbers of his own windows', async game => {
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
